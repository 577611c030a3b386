#include "players/riches.h"

#include "data/roster/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik::Riches {

void gold(int amount) { MainBaseServices::wallet().addCurrency(Currency::GOLD, amount, true); }
void gems(int amount) { MainBaseServices::wallet().addCurrency(Currency::GEMS, amount, true); }
void essence(int amount) { MainBaseServices::wallet().addCurrency(Currency::ESSENCE, amount, true); }

void items(int ofEach) {
    for (auto& item : ItemInfo::manager().values())
        MainBaseServices::inventory().addItem(item->itemId, ofEach);
    savePlayerData();
}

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

static void winFirstChapter() {
    auto& chapter = *ChapterInfo::manager().values()[0];
    for (auto& stage : chapter.stages) {
        DungeonResult win;
        win.stageId = stage.stageId;
        win.chapterId = chapter.chapterId;
        win.isVictory = true;
        MainBaseServices::adventure().postFromDungeonResult(win, true);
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
    winFirstChapter();
    MainBaseServices::playerProgress().updatedAnyTalentItemAvailable();
}

}
