#pragma once
// A player in the main menu, who begins with Wren, Ember and Bramble and has one more place in his team.
#include <gmock/gmock.h>

#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/team/playerteamservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "screens/lists/characterlist.h"

namespace Tavik {

struct TeamPlayer : testing::Test {
    static constexpr auto PAGE = "UITeamPage", EDITOR = "TeamCharacterFsPopup", BAG = "DormmatePage";
    static constexpr auto GEAR_INFO = "GearInfoPopup", HERO_INFO = "CharacterCardInfoFSPopup";
    static constexpr auto MERGE = "CharacterMergeFSPopup";
    static constexpr auto WREN = "character_22", TOBIN = "character_1", SABLE = "character_2",
                          PIP = "character_5";

    Game game;
    int writes = 0;
    Registration counting = LocalPlayerDataGateway::playerDataSaved().register_([this] { ++writes; });
    TeamPlayer() { game.start(); }

    static PlayerTeamService& team() { return MainBaseServices::playerTeam(); }
    static const ReactiveCollection<CharacterRecord>& roster() {
        return MainBaseServices::dormitory().getAllDormmates();
    }
    static const ReactiveCollection<GearRecord>& gears() { return MainBaseServices::armoury().getAllGears(); }

    static CharacterRecord addHero(const char* cardId, int grade = 10, int level = 1) {
        Cheats::addCharacters(cardId, level, grade, 1);
        return roster()[roster().size() - 1];
    }
    static GearRecord addGear(const char* gearId, int grade, int level = 1) {
        MainBaseServices::armoury().addGear(gearId, level, grade, true, false);
        return gears()[gears().size() - 1];
    }

    // The first positions: "wren ember - tobin".
    static std::string members(int count = 4) {
        List<std::string> persons;
        for (int position = 0; position < count; ++position) {
            auto member = team().getCharacter(position);
            persons.push_back(member.isValid() ? member.getPersonalId() : "-");
        }
        return joinText(persons, " ");
    }
    static CharacterRecord recordOn(const CharacterListCardUI& card) {
        return card.characterDisplay.getProperty<CharacterRecord>("setCharacterRecord");
    }
    // The path of somebody's card in a list that has not been scrolled.
    static std::string cardOf(const CharacterListElement& list, const CharacterRecord& character) {
        int position = 0;
        while (recordOn(*list[position]) != character) ++position;
        return "characterList/content/" + toText(position);
    }

    // Quickly merges all that can be, from a screen with a button for merging, and comes back to it.
    void mergeAllFrom(const char* panel) {
        game.tap(panel, "mergeButton");
        game.tap(MERGE, "quickMergeButton");
        game.tap("CharacterQuickMergePopup", "confirmButton");
        game.pass(1);
        game.tap("RewardsConfirmPopup", "btnConfirm");
        game.tap(MERGE, "backButton");
        game.pass(0.2);
    }
};

}
