/*
 * Finds the skill that follows at a given moment of an attack, and lists the fields of a skill
 * level for whoever passes a FieldList.
 */
#include "data/battle/attackskillinfo.h"

namespace Tavik {

// The result refers to a member of this level, so it must not outlive it.
const SkillLevelPair& AttackSkillLevelInfo::getSubEmitterByType(SubDeployerType type) const {
    switch (type) {
        case SubDeployerType::OnEmit:
            return subEmitter_OnEmit;
        case SubDeployerType::OnExpire:
            return subEmitter_OnExpire;
        case SubDeployerType::OnHit:
            return subEmitter_OnHit;
        // None ends here too, so a caller that may hold it has to test for it first.
        default:
            throw ArgumentOutOfRangeException("type");
    }
}

// Each entry ties a name to a member. The name is a string of its own: renaming the member alone
// leaves it as it was, and a new member stays unknown to the FieldList until it is added here.
void AttackSkillLevelInfo::fields(FieldList& f) {
    f("level", level)("damageMultiplier", damageMultiplier)("castFrequency", castFrequency);
    f("castDelay", castDelay)("castProbability", castProbability);
    f("emitCount", emitCount)("emitDelay", emitDelay)("hitLimit", hitLimit)("hitCooldown", hitCooldown);
    f("hitBox", hitBox)("lifetime", lifetime)("projectileSpeed", projectileSpeed);
    f("travelDistance", travelDistance)("emitRange", emitRange);
    f("coneAngle", coneAngle)("emitRandom", emitRandom)("orbitType", orbitType);
    f("positionSpace", positionSpace)("directionSpace", directionSpace);
    f("emitOrigin", emitOrigin)("emitMode", emitMode)("ricochet", ricochet);
    f("knockBackRange", knockBackRange)("subEmitter_OnEmit", subEmitter_OnEmit);
    f("subEmitter_OnExpire", subEmitter_OnExpire)("subEmitter_OnHit", subEmitter_OnHit);
    f("templatePath", templatePath)("combatEffects", combatEffects)("dismissOnUpgrade", dismissOnUpgrade);
}

}
