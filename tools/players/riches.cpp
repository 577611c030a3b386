/*
 * Gives riches through the services of the running game, so the tables must be loaded and a save
 * present. Single gifts add to what the player has; everything() and ofAVeteran() put them
 * together and hold a OneWrite meanwhile. Heroes and gear are dealt from their tables in turn,
 * while a full team and its gear are added one by one and put in place at once.
 */
#include "players/riches.h"

#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"
#include "data/roster/playerprogressinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/peaks.h"

namespace Tavik::Riches {

void gold(int amount) { MainBaseServices::wallet().addCurrency(Currency::GOLD, amount); }
void gems(int amount) { MainBaseServices::wallet().addCurrency(Currency::GEMS, amount); }
void essence(int amount) { MainBaseServices::wallet().addCurrency(Currency::ESSENCE, amount); }

void items(int ofEach) {
    for (auto& item : ItemInfo::manager().values())
        MainBaseServices::inventory().addItem(item->itemId, ofEach);
    savePlayerData();
}

// Goes round the rows, and each full round raises the grade by 10, up to 30 and then from 10
// again. With 4 rows, i = 9 gives row 1 at grade 30, as 9 / 4 = 2, and i = 12 gives row 0 at grade
// 10.
template <class Row, class Add> static void addInTurn(int count, Add add) {
    OneWrite write;
    auto& rows = Row::manager().values();
    int kinds = int(rows.size());
    for (int i = 0; i < count; ++i) add(rows[i % kinds]->key(), 10 + 10 * (i / kinds % 3));
}

void heroes(int count) {
    addInTurn<CharacterCardInfo>(
        count, [](const std::string& cardId, int grade) { Cheats::addCharacters(cardId, 1, grade, 1); });
    playerSave().dormitory.notifyChanged();
}

void gear(int count) {
    addInTurn<GearInfo>(count, [](const std::string& gearId, int grade) {
        MainBaseServices::armoury().addGear(gearId, 1, grade, true, false);
    });
}

// Posts a victory for each stage in the chapter's order, as if it had been played.
static void win(const ChapterInfo& chapter) {
    for (auto& stage : chapter.stages) {
        DungeonResult victory;
        victory.stageId = stage.stageId;
        victory.chapterId = chapter.chapterId;
        victory.isVictory = true;
        MainBaseServices::adventure().postFromDungeonResult(victory);
    }
}

void everything() {
    OneWrite write;
    playerSave().progress->setPlayerLevel(14);
    gold(1'250'000);
    gems(48'500);
    essence(500'000);
    items(200);
    heroes(72);
    gear(90);
    win(*ChapterInfo::manager().values()[0]);
    MainBaseServices::playerProgress().updatedAnyTalentItemAvailable();
}

// Prefers a hero whom the player already has, and leaves his level and grade alone. Otherwise one
// is added with those of the present leader.
void leader(const std::string& cardId) {
    auto& team = MainBaseServices::playerTeam();
    auto& heroes = MainBaseServices::dormitory().getAllDormmates();
    auto before = team.getMainCharacter();
    auto isHim = [&](const CharacterRecord& hero) { return hero.cardId == cardId; };
    if (std::ranges::none_of(heroes, isHim)) Cheats::addCharacters(cardId, before.level, before.grade, 1);
    // The list is held by reference, so this search relies on it to show a hero added just above.
    // An unknown card ends in the exception.
    for (CharacterRecord hero : heroes)
        if (isHim(hero)) return void(team.changeMainCharacter(hero));
    throw ArgumentException("There is no hero " + cardId);
}

constexpr int CHAPTERS_FOR_A_FULL_TEAM = 20;

// The service refuses those for whom there is no place.
static void makeUpTeam(int level, int grade) {
    // Comes first, as the loop below asks which places are unlocked.
    MainBaseServices::achievement().raiseTo("chapterClearCount", CHAPTERS_FOR_A_FULL_TEAM);
    auto& team = MainBaseServices::playerTeam();
    auto& heroes = MainBaseServices::dormitory().getAllDormmates();
    for (int support = 1; team.isTeamSlotUnlocked(support); ++support)
        if (auto member = team.getCharacter(support); member.isValid()) team.changeCharacter(support, member);
    for (int position = 0; auto& card : CharacterCardInfo::manager().values()) {
        Cheats::addCharacters(card->cardId, level, grade, 1);
        // The newest hero is taken from the end of the list. The position moves on only when he is
        // accepted; a refused one stays in the dormitory, and the next card tries the same
        // position.
        if (team.changeCharacter(position, heroes[heroes.size() - 1])) ++position;
    }
}

void fullTeam(int level, int grade) { makeUpTeam(level, grade); }

static void wearTheBestGear() {
    auto& armoury = MainBaseServices::armoury();
    Peak peak = Peak::ofGear();
    for (auto [kind, gearIds] : GearInfo::manager().gearIdByType) {
        armoury.addGear(gearIds.back(), peak.level - 1, peak.grade, true, false);
        // Equipped right after it was added, while it is still the last in the list.
        MainBaseServices::playerTeam().equipGear(armoury.getAllGears()[armoury.getAllGears().size() - 1]);
    }
}

void ofAVeteran() {
    OneWrite write;
    // The table has a row for each level, so its count serves as the highest.
    playerSave().progress->setPlayerLevel(PlayerProgressInfo::manager().count());
    gold(888'880'000);
    gems(888'880);
    essence(888'880'000);
    items(88'888);
    for (auto& chapter : ChapterInfo::manager().values())
        if (!chapter->isDev() && ChapterInfo::manager().containsKey(chapter->chapterId + 1)) win(*chapter);
    Peak peak = Peak::ofHeroes();
    makeUpTeam(peak.level, peak.grade);
    wearTheBestGear();
    playerSave().dormitory.notifyChanged();
}

}
