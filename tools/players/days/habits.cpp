#include "players/days/habits.h"

#include "data/roster/characters/charactercardutil.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/talentinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/team/playerteamservice.h"

namespace Tavik {

namespace {

PlayerTeamService& ownTeam() { return MainBaseServices::playerTeam(); }
auto& merging() { return MainBaseServices::characterUpgrade(); }
auto& smithy() { return MainBaseServices::gearUpgrade(); }

List<CharacterRecord> everyHero() {
    List<CharacterRecord> all;
    for (auto& hero : MainBaseServices::dormitory().getAllDormmates()) all.push_back(hero);
    return all;
}

float attackOf(const CharacterRecord& hero) { return hero.getCharacterHpAndAtk().second; }

// The button that merges all, while it has a dot.
void mergeAllAtOnce() {
    for (;;) {
        auto sets = merging().findQuickMergeSet(nullptr, /*checkUsed=*/true);
        List<RewardRecord> rewards;
        if (!sets.empty()) merging().tryQuickMergeAndSave(sets, rewards);
        if (rewards.empty()) return;
    }
}

bool mergeInto(CharacterRecord core, const List<CharacterRecord>& heroes) {
    auto step = CharacterGradeConfigInfo::getNextGradeConfig(core.grade);
    List<CharacterRecord> materials;
    for (auto& other : heroes)
        if (std::ssize(materials) < step.costCount && other != core && other.level == 1 && !other.inTeam() &&
            other.status <= CharacterRecord::StatusFlag::Seen && other.grade == step.costGrade &&
            (!step.needSameCard || other.cardId == core.cardId))
            materials.push_back(other);
    return std::ssize(materials) == step.costCount && merging().tryMergeAndSave(core, materials);
}

// Those with a mark, the leader first, and then whom his next step wants: the merge page shows that one's
// shadow.
bool mergeOneMarked(bool isBeginner) {
    auto heroes = everyHero();
    auto leader = ownTeam().getMainCharacter();
    auto wanted = CharacterGradeConfigInfo::getNextGradeConfig(leader.grade);
    auto isForLeader = [&](const CharacterRecord& hero) {
        return !isBeginner && wanted.valid() && hero != leader && !hero.inTeam() && hero.level == 1 &&
               hero.grade < wanted.costGrade && (!wanted.needSameCard || hero.cardId == leader.cardId);
    };
    List<CharacterRecord> marked;
    for (int index : merging().findAllAbleToUpgrade())
        if (auto& hero = heroes[index]; isBeginner || hero.inTeam() || hero == leader || isForLeader(hero))
            marked.push_back(hero);
    std::ranges::stable_sort(marked, std::greater(), [&](auto& hero) {
        return std::tuple(hero == leader, isForLeader(hero), hero.inTeam(), hero.grade, hero.level);
    });
    if (!isBeginner)  // his own copies are the last to be given away
        std::ranges::stable_sort(heroes, {}, [&](auto& hero) { return hero.cardId == leader.cardId; });
    return std::ranges::any_of(marked, [&](auto& core) { return mergeInto(core, heroes); });
}

GearRecord bestOfKind(GearType kind) {
    GearRecord best;
    auto rank = [](const GearRecord& piece) { return std::pair(piece.grade, piece.isEquipped()); };
    for (auto& piece : MainBaseServices::armoury().getAllGears())
        if (GearInfo::manager().get(piece.gearId)->type == kind &&
            (!best.isValid() || rank(piece) > rank(best)))
            best = piece;
    return best;
}

bool raise(CharacterRecord hero) {
    int essence = 0, gold = 0;
    return hero.isValid() && !merging().isLevelMax(hero, false) &&
           merging().checkEnoughResources(hero, essence, gold) == std::pair(true, true) &&
           merging().tryLevelUpAndSave(hero);
}

bool raise(GearRecord piece) {
    Info<GearLevelInfo> next;
    return piece.isValid() && GearLevelInfo::manager().tryGetValue(piece.level + 1, next) &&
           smithy().gearLevelUp(piece);
}

// Each once, and again, until none can rise.
template <class Record> void raiseInTurn(const List<Record>& (*all)()) {
    for (bool hasRisen = true; hasRisen;) {
        hasRisen = false;
        for (auto& record : List<Record>(all())) hasRisen |= raise(record);
    }
}

void takeTalents() {
    std::uint32_t node = 0;
    for (auto& row : TalentInfo::manager().values())
        for (std::size_t i = 0; i < row->stat.size(); ++i)
            if (MainBaseServices::playerProgress().checkTalentAvailableToUnlock(*row, ++node))
                MainBaseServices::playerProgress().activatePlayerTalent(node, row->cost);
}

}

void Habits::mergeHeroes() const {
    mergeAllAtOnce();
    while (mergeOneMarked(isBeginner)) continue;
}

void Habits::pickTeam() const {
    constexpr float CLEARLY = 1.3f, SOMEWHAT = 1.1f;
    auto strongest = everyHero();
    std::ranges::stable_sort(strongest, std::greater(), attackOf);
    if (attackOf(strongest[0]) > CLEARLY * attackOf(ownTeam().getMainCharacter()))
        ownTeam().changeMainCharacter(strongest[0]);
    for (int place = 1; ownTeam().isTeamSlotUnlocked(place); ++place)
        for (auto& hero : strongest) {
            auto present = ownTeam().getCharacter(place);
            if (present.isValid() && attackOf(hero) <= attackOf(present) * SOMEWHAT) break;
            // Refused for whoever has a twin in the team.
            if (!MainBaseServices::dormitory().getDormmate(hero.key).inTeam() &&
                ownTeam().changeCharacter(place, hero))
                break;
        }
}

void Habits::wearGear() const {
    smithy().quickMergeAllGear();
    for (auto& name : runtime::enumNames<GearType>()) {
        auto kind = GearType(name.value);
        GearRecord best = bestOfKind(kind), worn = ownTeam().teamGears()[std::size_t(kind)];
        if (best.isValid() && !best.isEquipped()) {
            ownTeam().equipGear(best);
            if (worn.isValid() && worn.level > 1 && !isBeginner) smithy().levelDownGear(worn);
        }
        int grade = 0;
        do worn = ownTeam().teamGears()[std::size_t(kind)];
        while (worn.isValid() && smithy().quickMergeGear(worn, grade));
    }
}

void Habits::spend() const {
    OneWrite write;
    takeTalents();
    while (raise(ownTeam().getMainCharacter())) continue;
    raiseInTurn<CharacterRecord>([]() -> auto& { return ownTeam().getSupportCharacters(); });
    raiseInTurn<GearRecord>([]() -> auto& { return ownTeam().teamGears(); });
}

}
