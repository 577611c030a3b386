#pragma once
// A training ground with a hero in its middle who can be handed skills.
#include <nlohmann/json.hpp>

#include "battle/projectiles/projectiledirectional.h"
#include "battle/skills/deployermanager.h"
#include "battle/skills/tabledeployers.h"
#include "battle/units/trainingground.h"

namespace Tavik {

struct ShootingRange : TrainingGround {
    using Source = HitChannel::SourceType;
    using Deployer = Ptr<UnitAttackSkillDeployer>;

    template <class T = CharacterAttackSkillDeployer>
    static Deployer arm(Dummy& owner, const std::string& skill, int level = 1,
                        Source source = Source::Weapon) {
        auto& manager = AttackSkillDeployerManager::instance();
        Deployer deployer = manager.tryLazyGetClonedSkillDeployer<T>(skill).value();
        manager.tryUpdateDeployer(deployer, skill, level);
        deployer->setOwner(owner, {skill, source});
        return deployer;
    }
    static void cast(const Deployer& deployer) { deployer->castSkill(CastParam::from(*deployer->owner)); }

    // Of those that fly straight, the oldest first, in whole degrees from 0 to 359.
    static std::vector<int> angles() {
        std::vector<int> found;
        for (auto& shot : all<ProjectileDirectional>())
            found.push_back((int(std::lround(shot->direction().angle())) + 360) % 360);
        return found;
    }
    static void clearTheAir() {
        DungeonTime::disable();
        frames();
        DungeonTime::enable();
    }

    Dummy& hero = addHero();
};

// A row of the attack-skill table with one level. It surely casts one slow, small shot that hits once;
// `changes` are cells that make it something else.
inline std::string skillRow(const std::string& id, const std::string& changes = "") {
    auto level = runtime::Json::parse(
        R"row({"level": 1, "damageMultiplier": 1, "castFrequency": 1, "castProbability": 1,
        "emitCount": 1, "hitLimit": 1, "hitCooldown": 9, "hitBox": "Circle(0.6)", "lifetime": 2,
        "projectileSpeed": 12, "orbitType": "Project"})row");
    level.update(runtime::Json::parse("{" + changes + "}"));
    return R"({"skillId": ")" + id + R"(", "levelInfo": [)" + level.dump() + "]}";
}
inline void loadSkills(const std::vector<std::string>& rows) {
    loadTable<AttackSkillInfo>("[" + joinText(rows, ",") + "]");
}

}
