#pragma once
// A battlefield with all its rules and with monsters. Nothing may be logged there that a test does not
// expect.
#include <gmock/gmock.h>

#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "players/battle/horde.h"

namespace Tavik {

struct LiveField : testing::Test {
    runtime::LogCapture log;
    std::optional<Battlefield> field;
    std::optional<Horde> horde;

    ~LiveField() override {
        close();
        for (auto& line : log.lines()) EXPECT_EQ(line.level, "log") << line.text;
    }

    // Ends the battle before. The weapons are handed out, and hold their fire.
    void open(const Battlefield::Setup& setup = {}) {
        close();
        field.emplace(setup);
        horde.emplace(*field);
        setFiring(false);
        Battlefield::frames(4);
    }
    void close() {
        horde.reset();
        field.reset();
    }
    void setFiring(bool fires) { field->lead().weaponControlComp->enabled = fires; }
    // Fails unless that is in the log, and forgives all that is.
    void expectLogged(std::string_view text) {
        EXPECT_TRUE(log.has(text)) << text;
        log.clear();
    }

    UnitEntity hero() const { return field->lead().entity; }
    CharacterStatComponentData& stats() const { return field->leadStats(); }
    DynamicSkillCondition::Event& events() const { return UnitStat::getConditionOf(hero())->conditionEvent; }
    CharacterUltimateComponentData& ultimate() const {
        return hero().getRef<CharacterUltimateComponentData>();
    }
    static void askForUltimate() {
        DungeonEventSystem::instance()->dispatchCharacterEntityEvent(
            CharacterEntityEvent::Key::CastUltimateRequest);
    }
    void killMonsters(int count, Vec2 place = {0, 8}, int exp = 0) {
        for (int i = 0; i < count; ++i) horde->kill(*horde->spawn({.exp = exp, .speed = 0}, place));
    }
};

}
