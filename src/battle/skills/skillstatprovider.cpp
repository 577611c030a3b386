/*
 * Picks the provider of a deployer's numbers by the source type of its hit channel, and looks up
 * the defaults of the level row. Both lookups go by the deployer's level at the moment of the
 * question, so a new level shows at once.
 */
#include "battle/skills/skillstatprovider.h"

#include "battle/bosses/bossskills.h"
#include "battle/skills/debugdeployer.h"
#include "battle/skills/tabledeployers.h"

namespace Tavik {

const AttackSkillLevelInfo& LevelRowStatProvider::row() const { return dep->currentSkillLevelInfo(); }

// The hit box comes from the preloaded cache and not from the row.
ShapeArea LevelRowStatProvider::hitBox() const {
    return dep->levelPreloadedCache->getHitBox(dep->currentlevel);
}

// The provider comes without a deployer, so init has to follow before the first question. None and
// types without a case are logged and give null.
Ptr<ISkillStatProvider> UnitStat::getSkillStatProvider(HitChannel::SourceType sourceType) {
    using enum HitChannel::SourceType;
    switch (sourceType) {
        case None:
            LogUtil::logWarning("Did you forget to set HitChannel.SourceType?");
            return {};
        case MainWeapon:
            return makePtr<MainWeaponSkillStatProvider>();
        case Weapon:
        case CharacterSkill1:
        case CharacterSkill2:
        case CharacterSkill3:
        case DynamicSkill:
            return makePtr<CharacterAttackSkillDeployer::SkillStatProvider>();
        case UltimateSkill:
            return makePtr<UltimateSkillStatProvider>();
        case Monster:
            return makePtr<MonsterAttackSkillDeployer::SkillStatProvider>();
        case Boss:
            return makePtr<BossAttackSkillDeployer::SkillStatProvider>();
        case DebugWeapon:
            return makePtr<DebugAttackSkillDeployer::SkillStatProvider>();
        case DebugMainWeapon:
            return makePtr<DebugAttackSkillDeployer::MainSkillProvider>();
        default:
            LogUtil::logError(formatText("SkillStatProvider of {0} is not implemented", sourceType));
            return {};
    }
}

}
