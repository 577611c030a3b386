#pragma once
// A battlefield with scarecrows to aim at, on which the skills that are asked for are written down, not run.
#include <gmock/gmock.h>

#include "battle/combat/targetlookuptable.h"
#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/weapons/weaponinstance.h"
#include "data/battle/dynamicskillinfo.h"
#include "players/battle/battlefield.h"
#include "runtime/physics/collider.h"
#include "runtime/scene.h"

namespace Tavik {

// Takes every hit, and notes whose it was.
struct Scarecrow : TargetableUnit {
    std::map<std::uint32_t, int> hitsByUnitId;
    TargetHitFlag takeEffect(const TargetingStats& hit) override {
        ++hitsByUnitId[hit.senderEntity.unitId()];
        return TargetHitFlag::Damaged;
    }
};

// Lines like "1 gets 2", "1 loses 2": the unit id, and the level of the skill.
struct SkillDiary : ITeamSkills {
    std::vector<std::string> lines;
    std::vector<std::string> take() { return std::exchange(lines, {}); }

    static std::string nameOf(UnitEntity owner) {
        return owner.tag == UnitEntity::Tag::Team ? "team" : toText(owner.unitId());
    }
    void addSkill(IDynamicSkillHolder& holder, UnitEntity owner, const DynamicSkillLevelInfo& info) override {
        lines.push_back(formatText("{0} gets {1}", nameOf(owner), info.level));
        // To the team a deployer is only something to hand back.
        holder.addDynamicSkillDeployer(
            std::reinterpret_pointer_cast<DynamicSkill::Deployer>(makePtr<int>(info.level)));
    }
    void unbindSkills(const Ptr<DynamicSkill::Deployer>& deployer, UnitEntity owner) override {
        lines.push_back(
            formatText("{0} loses {1}", nameOf(owner), *std::reinterpret_pointer_cast<int>(deployer)));
    }
    void addCharacterSkills(UnitEntity character, int grade, const List<std::string>& skillIds) override {
        lines.push_back(formatText("{0} gets {1} at grade {2}", nameOf(character), skillIds[0], grade));
    }
    void addUltimate(UnitEntity character, int, const std::string& skillId) override {
        lines.push_back(formatText("{0} gets {1}", nameOf(character), skillId));
    }
};

struct TeamField : testing::Test {
    Ptr<SkillDiary> skills = makePtr<SkillDiary>();
    std::optional<Battlefield> field;
    runtime::LogCapture log;

    TeamField() {
        Battlefield::loadGame();
        ITeamSkills::current() = skills;
        log.clear();
    }
    ~TeamField() override {
        field.reset();
        for (auto& line : log.lines()) EXPECT_EQ(line.level, "log") << line.text;
    }
    // Fails unless that is in the log, and forgives all that is.
    void expectLogged(std::string_view text) {
        EXPECT_TRUE(log.has(text)) << text;
        log.clear();
    }

    static CharacterRecord hero(const std::string& cardId) { return Battlefield::hero(cardId); }
    static WeaponControlComponent& weaponsOf(Unit& hero) {
        return *hero.getUnitComponent<WeaponControlComponent>();
    }

    static Scarecrow& addScarecrow(Vec2 at, std::string_view layer = "Monster") {
        SceneObject& object = runtime::createObject("scarecrow");
        object.layer = runtime::layerOf(layer);
        object.transform().setAt(at);
        if (layer == "Wall")
            object.add<runtime::CircleCollider>();
        else
            object.add<CrowdBody>().setFixed(true);
        auto& scarecrow = object.add<Scarecrow>();
        TargetLookUpTable::registerTarget(scarecrow, object);
        return scarecrow;
    }
};

}
