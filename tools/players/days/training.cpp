/*
 * Spends a player's heroes, gear and gold on a stronger team, in small steps that are repeated
 * until none is left to take. Each step reads the services afresh, makes one promotion, merge or
 * purchase, and says whether it did, because every change makes the lists behind it stale. Hero
 * promotions are worked out on copies in a Plan first and carried out only when the whole chain of
 * merges can be paid. Gold goes to offers from heroes, gear and talents, compared by gold for each
 * point of worth.
 */
#include "players/days/training.h"

#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/gearrules.h"
#include "data/roster/talentinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

namespace {

using Heroes = List<CharacterRecord>;

PlayerTeamService& team() { return MainBaseServices::playerTeam(); }
auto& heroUpgrades() { return MainBaseServices::characterUpgrade(); }
auto& gearUpgrades() { return MainBaseServices::gearUpgrade(); }

// ---- heroes

struct Roster {
    Heroes keepers;  // one of each hero: the leader, then the others from the highest grade down
    Heroes spares;
};

// The first record of a card in sorted order is its keeper, and later ones are spares. The leader
// comes first and team members next, so a hero in the team stays the keeper even if a copy outside
// it has a higher grade. The spares keep this order, on which Plan::obtain relies.
Roster takeRoster() {
    Heroes all;
    for (auto& hero : MainBaseServices::dormitory().getAllDormmates()) all.push_back(hero);
    auto leader = team().getMainCharacter();
    std::ranges::stable_sort(all, std::greater(), [&](auto& hero) {
        return std::tuple(hero == leader, hero.inTeam(), hero.grade, hero.level);
    });
    Roster roster;
    for (auto& hero : all) {
        bool isCopy = std::ranges::count(roster.keepers, hero.cardId, &CharacterRecord::cardId) > 0;
        (isCopy ? roster.spares : roster.keepers).push_back(hero);
    }
    return roster;
}

// Merges, thought through to their end before the first is made: copies that are merged for nothing are lost.
struct Plan {
    struct Merge {
        CharacterRecord core;
        Heroes materials;
    };
    Heroes spares;
    std::string savedCard;  // whose copies are kept for the steps that take nothing else
    List<Merge> merges = {};

    // Works on records only, and calls itself through obtain when a material must first be
    // promoted. Those inner merges are added to the list before this one, so the list can be
    // carried out from front to back. On failure the hero keeps his grade, but spares may already
    // be used up and merges noted, so the plan must then be thrown away.
    bool promote(CharacterRecord& hero) {
        auto step = CharacterGradeConfigInfo::getNextGradeConfig(hero.grade);
        Merge merge{hero, {}};
        for (int i = 0; i < step.costCount; ++i) {
            auto material =
                step.needSameCard ? obtain(hero.cardId, step.costGrade) : obtainAny(step.costGrade);
            if (!material) return false;
            merge.materials.push_back(*material);
        }
        merges.push_back(merge);
        hero.grade = step.grade;
        return true;
    }

    // The best copy that is not better than needed, promoted as far as it has to be.
    std::optional<CharacterRecord> obtain(const std::string& cardId, int grade) {
        // The first match passes for the best because of the order of the spares. If grade 30 is
        // needed and copies of 40, 20 and 10 are there, the 20 is taken and promoted. Each call
        // removes a spare, so the recursion cannot go on for ever.
        auto best = std::ranges::find_if(
            spares, [&](auto& spare) { return spare.cardId == cardId && spare.grade <= grade; });
        if (best == spares.end()) return {};
        CharacterRecord hero = *best;
        spares.erase(best);
        while (hero.grade < grade)
            if (!promote(hero)) return {};
        return hero;
    }

    std::optional<CharacterRecord> obtainAny(int grade) {
        for (auto& card : CharacterCardInfo::manager().values()) {
            if (card->cardId == savedCard) continue;
            // The try runs on a copy, so that a card that falls short costs this plan nothing.
            Plan attempt = *this;
            if (auto hero = attempt.obtain(card->cardId, grade)) {
                *this = attempt;
                return hero;
            }
        }
        return {};
    }
};

// Grades are not numbered one by one, so the distance is counted along their chain. It is 0 if the
// first is not the lower one.
int stepsBetween(int lowerGrade, int higherGrade) {
    int steps = 0;
    for (; lowerGrade < higherGrade; ++steps) lowerGrade = CharacterCardUtil::getNextGrade(lowerGrade);
    return steps;
}

// The others get copies of themselves at once. What could feed the leader they get only when they lag far
// behind, and the costly grades only when he has all of his.
bool isDue(const CharacterRecord& hero, const CharacterRecord& leader, int topGrade) {
    constexpr int LAG = 4, FED_BY_ITS_OWN = 30, LAST_CHEAP_GRADE = 41;
    if (hero.grade >= topGrade) return false;
    if (hero == leader || hero.grade < FED_BY_ITS_OWN || leader.grade >= topGrade) return true;
    // With the leader below the top, another hero of grade 30 waits until he is four steps behind,
    // and one of grade 41 waits however far behind he is.
    return hero.grade < LAST_CHEAP_GRADE && stepsBetween(hero.grade, leader.grade) >= LAG;
}

bool promoteOneHero(int topGrade) {
    auto [keepers, spares] = takeRoster();
    // A copy, since promote raises the grade of the hero in the list. The others are then tried
    // from the lowest grade up, each with a fresh plan.
    auto leader = keepers.front();
    std::ranges::stable_sort(keepers.begin() + 1, keepers.end(), {}, &CharacterRecord::grade);
    for (auto& hero : keepers) {
        Plan plan{spares, leader.cardId};
        if (!isDue(hero, leader, topGrade) || !plan.promote(hero)) continue;
        // Later merges use up what earlier ones have made, so a refusal must stop the whole chain.
        for (auto& [core, materials] : plan.merges)
            if (!heroUpgrades().tryMergeAndSave(core, materials))
                throw Exception("A merge was refused: " + core.toText());
        return true;
    }
    return false;
}

// ---- gear

List<GearRecord> gearOfKind(GearType kind) {
    List<GearRecord> pieces;
    for (auto& piece : MainBaseServices::armoury().getAllGears())
        if (GearInfo::manager().get(piece.gearId)->type == kind) pieces.push_back(piece);
    std::ranges::stable_sort(pieces, std::greater(), [](auto& piece) {
        return std::tuple(piece.grade, GearInfo::manager().get(piece.gearId)->rarity, piece.level);
    });
    return pieces;
}

// Of the others, only as many rise above grade 30 as the best piece needs for its next step.
bool mergeOnePiece(GearType kind) {
    auto pieces = gearOfKind(kind);
    Info<GearGradeInfo> needed;
    // Once the best piece has no next grade, nothing more of its kind is merged.
    if (pieces.empty() || !GameConfig::Gear::tryGetNextGrade(pieces.front().grade, needed)) return false;
    for (auto& piece : pieces) {
        // If the next step of the best piece needs tier 20, the limit is 30; if it needs 40, the
        // limit is 40. A piece at the limit is left as it is, to serve as material.
        if (piece != pieces.front() && piece.grade >= std::max(needed->costTier, 30)) continue;
        int grade = 0;
        if (!gearUpgrades().quickMergeGear(piece, grade)) continue;
        MainBaseServices::achievement().increment("gearMergeCount", 1);  // as each merge on the screens does
        return true;
    }
    return false;
}

void wearBest(GearType kind) {
    auto pieces = gearOfKind(kind);
    if (pieces.empty() || pieces.front().isEquipped()) return;
    // Has to be read before equipGear puts another piece in its place.
    auto worn = team().teamGears()[std::size_t(kind)];
    team().equipGear(pieces.front());
    if (worn.level > 1) gearUpgrades().levelDownGear(worn);
}

// ---- what gold buys

struct Offer {
    float goldForItsWorth;
    std::function<bool()> buy;
};

// What the team gains, in attack of one hero. Ten points of health count as a third of a point.
constexpr float WORTH_OF_HEALTH = 1.0f / 30, WORTH_OF_LEADER = 3;

void offerHeroLevels(List<Offer>& offers) {
    Heroes heroes = team().getSupportCharacters();
    heroes.push_back(team().getMainCharacter());
    for (auto& hero : heroes) {
        int essence = 0, gold = 0;
        if (!hero.isValid() || heroUpgrades().isLevelMax(hero, false)) continue;
        if (heroUpgrades().checkEnoughResources(hero, essence, gold) != std::pair(true, true)) continue;
        float attack = CharacterCardUtil::getCharacterTotalHpAndAtk(hero.level + 1, hero.grade).second -
                       hero.getCharacterHpAndAtk().second;
        // The leader was added last, so back() is he. A level for 600 gold that adds 20 attack
        // costs 30 a point for another hero and 10 for the leader. Essence must suffice, but does
        // not enter the price.
        float worth = attack * (hero == heroes.back() ? WORTH_OF_LEADER : 1);
        offers.push_back(
            {float(gold) / worth, [hero]() mutable { return heroUpgrades().tryLevelUpAndSave(hero); }});
    }
}

// Gear and talents give to everybody.
float worthForAll(int amount, bool isAttack) {
    // With four places open, 30 more attack is worth 120, and 30 more health is worth 4.
    return float(amount * team().getTeamSlotUnlockCount()) * (isAttack ? 1 : WORTH_OF_HEALTH);
}

void offerGearLevels(List<Offer>& offers) {
    for (auto& piece : team().teamGears()) {
        Info<GearLevelInfo> next;
        if (!piece.isValid() || !GearLevelInfo::manager().tryGetValue(piece.level + 1, next)) continue;
        GearRecord better = piece;
        ++better.level;
        bool isAttack = GearInfo::manager().get(piece.gearId)->type <= GearType::Gloves;
        float worth = worthForAll(better.getGearStatValue() - piece.getGearStatValue(), isAttack);
        // Whether the gold suffices is not asked here: buy reports it, and buyOneThing turns to
        // the next offer. The piece is captured by value because the offer outlives this loop.
        offers.push_back({float(next->costGold) / worth,
                          [piece = piece]() mutable { return gearUpgrades().gearLevelUp(piece); }});
    }
}

void offerTalent(List<Offer>& offers) {
    std::uint32_t node = 0;
    for (auto& row : TalentInfo::manager().values())
        for (auto& stat : row->stat) {
            // Nodes are numbered from 1 across all rows, so the count must go up for every stat,
            // available or not. If the first row has three stats, the second row starts with node
            // 4.
            if (!MainBaseServices::playerProgress().checkTalentAvailableToUnlock(*row, ++node)) continue;
            float worth = worthForAll(stat.statValue, stat.statType == TalentStatType::atk);
            offers.push_back({float(row->cost) / worth, [node, cost = row->cost] {
                                  return MainBaseServices::playerProgress().activatePlayerTalent(node, cost);
                              }});
        }
}

bool buyOneThing() {
    List<Offer> offers;
    offerHeroLevels(offers);
    offerGearLevels(offers);
    offerTalent(offers);
    std::ranges::stable_sort(offers, {}, &Offer::goldForItsWorth);
    // Stops at the first purchase that succeeds, as it changes the gold left and the price of the
    // next level. False means that no offer could be bought, which ends the loop of the caller.
    return std::ranges::any_of(offers, [](auto& offer) { return offer.buy(); });
}

}

void Training::promoteHeroes(int topGrade) {
    while (promoteOneHero(topGrade)) continue;
}

void Training::fillTeam() {
    // Place 0 is left alone, and nobody is replaced. The roster is taken anew for each place,
    // because whoever was just put in now counts as in the team. Keepers hold one record a card,
    // so no hero gets in twice.
    for (int place = 1; team().isTeamSlotUnlocked(place); ++place) {
        auto keepers = takeRoster().keepers;
        auto next = std::ranges::find(keepers, false, &CharacterRecord::inTeam);
        if (next != keepers.end() && !team().getCharacter(place).isValid())
            team().changeCharacter(place, *next);
    }
}

void Training::mergeAndWearGear() {
    for (auto& name : runtime::enumNames<GearType>()) {
        while (mergeOnePiece(GearType(name.value))) continue;
        // Comes after the merges, which may have changed which piece is the best.
        wearBest(GearType(name.value));
    }
}

void Training::buyLevelsAndTalents() {
    OneWrite write;
    while (buyOneThing()) continue;
}

}
