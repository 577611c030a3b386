/*
 * Builds a first save in memory and hands it over in one go. The helpers fill its parts from the
 * default lists in GameConfig or, for the first stage, from the chapter table. Characters and team
 * are filled together, since the team refers to characters by key. The gateway gets the save only
 * after every helper has run.
 */
#include "mainbase/save/newplayer.h"

#include "core/datetimeutil.h"
#include "data/config/gameconfig.h"
#include "mainbase/save/newkeys.h"
#include "mainbase/save/playersavedata.h"
#include "mainbase/save/refusedsave.h"

namespace Tavik {

namespace {

// The first character leads the team and is a step ahead; the next two support it.
void addCharacters(DormitoryData& dormitory, TeamData& team) {
    for (auto cardId : GameConfig::defaultCharacterIds) {
        // Taken before addRecord lets the list grow, so the first character has place 0. Places 1
        // and 2 become support slots 0 and 1.
        int place = dormitory.characters().size();
        bool leads = place == 0;
        CharacterRecord character(NewKeys::guid(), std::string(cardId),
                                  DateTimeUtil::nowDateTime().unixSeconds(),
                                  /*level=*/leads ? 2 : 1, /*grade=*/leads ? 20 : 10);
        character.status = CharacterRecord::StatusFlag::Seen | CharacterRecord::StatusFlag::InTeam;
        dormitory.addRecord(character);
        if (leads)
            team.setMainCharacterKey(character.key);
        else if (place <= 2)
            team.setSupportCharacter(place - 1, character.key, /*fireEvent=*/false);
    }
}

void addGear(ArmouryData& armoury) {
    // A random start, then counted up by one for each piece, so no two in this batch share a key.
    auto key = DateTimeUtil::nowDateTime().unixSeconds() + NewKeys::below(INT32_MAX / 3);
    for (auto gearId : GameConfig::defaultGearIds)
        armoury.gears.add({.key = toText(key++), .gearId = std::string(gearId), .level = 1, .grade = 10});
}

void addItems(InventoryData& inventory) {
    for (auto itemId : GameConfig::defaultItemIds) inventory.items.add({std::string(itemId), 99});
}

// The first currencies of a wallet have fixed places.
int currencyToIndex(GameConfig::CurrencyKey::Type currency) {
    using enum GameConfig::CurrencyKey::Type;
    constexpr std::array PLACES = {SoftCurrency, PaidSoftCurrency, HardCurrency, PaidHardCurrency, Essence};
    return ListExtension::indexOf(PLACES, currency);
}

void addCurrencies(WalletData& wallet) {
    // A row is added only when its fixed place is the next free one. In an empty wallet
    // SoftCurrency (0) goes in, then PaidSoftCurrency (1); HardCurrency (2) in second place would
    // be passed over.
    for (auto [currency, amount] : GameConfig::defaultCurrency)
        if (currencyToIndex(currency) == wallet.currencies.size())
            wallet.currencies.add(CurrencyRecord(std::int32_t(currency), amount));
}

void openFirstStage(AdventureData& adventure) {
    // Has to stand before the setters, which save by default, and lasts until the end of the
    // function.
    OneWrite write(/*isWanted=*/false);  // it would store the gateway's save, and this is no part of that yet
    const std::string& stageId = ChapterInfo::manager().get(1)->stages[0].stageId;
    adventure.setChapterRecord(ChapterPlayRecord::firstPlayThrough(1));
    adventure.setSelectedChapter(1);
    adventure.setStageRecord(StagePlayRecord(stageId));
    adventure.setSelectedStage(stageId);
}

}

void PlayerDataHelperFunction::createNewPlayerData() {
    auto& gateway = PlayerDataGateway::getOrCreateInstance();
    PlayerSaveData save("newbie");
    addCharacters(*save.dormitory, *save.selectedTeam);
    addGear(*save.armoury);
    addItems(*save.inventory);
    addCurrencies(*save.wallet);
    openFirstStage(*save.adventure);
    playOnIfRefused([&] { gateway.savePlayerData(save); });
}

}
