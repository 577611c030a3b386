/*
 * Starts a run before each test and gives it the panel names, the states and a count of levels to
 * compare before and after an event. The game is declared ahead of the runner, which is built on
 * it.
 */
#pragma once
// The real game, in the fight of its first stage.
#include <gmock/gmock.h>

#include "battle/clock/dungeontime.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "players/battle/runner.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"

namespace Tavik {

struct InARun : testing::Test {
    static constexpr auto HUD = Runner::HUD, PAUSE = Runner::PAUSE, RESULT = Runner::RESULT,
                          CHEST = Runner::CHEST, ANVIL = Runner::ANVIL;
    using State = DungeonStateID;

    Game game;
    Runner run{game};

    void SetUp() override { run.start(); }

    // Of all weapons and supplies that the team holds.
    int sumOfLevels() const {
        // A main weapon counts for at most 6, while supplies count in full: a weapon at 8 and
        // boots at 2 make 8.
        int sum = 0;
        for (auto& hero : run.team().activeCharacters())
            sum += std::min(6, hero.entity.getRef<CharacterEquipmentComponentData>().getMainWeapon()->level);
        for (auto& supply : run.team().teamEquipment->supplySlots.states()) sum += supply->level;
        return sum;
    }
};

}
