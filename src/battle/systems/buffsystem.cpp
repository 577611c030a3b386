/*
 * Applies timed changes to stats and takes them back. A request puts the buff on the battle's list
 * and hands it to the target; update counts the time down and expires the modifier, which the stat
 * then drops at its own next update.
 */
#include "battle/systems/buffsystem.h"

#include "battle/battlescoped.h"
#include "battle/stats/characterstatcomponentdata.h"

namespace Tavik {

static List<UnitStatBuff>& buffsOfTheBattle() {
    static auto& buffs = *new BattleScoped<List<UnitStatBuff>>;
    return *buffs;
}

void BuffSystem::createBuffRequest(UnitStat::PropertyType type, UnitStat::Modifier::ApplyType applyType,
                                   float value, float duration, UnitEntity targetEntity,
                                   UnitEntity senderEntity) {
    if (auto modifier = UnitStat::Modifier::create(type, applyType, value))
        createBuffRequest(std::move(modifier), targetEntity, senderEntity, duration);
}

void BuffSystem::createBuffRequest(Ptr<UnitStat::Modifier> modifier, UnitEntity targetEntity, UnitEntity,
                                   float duration) {
    // The cast of a null pointer is null, so a target without stats ends in the same error as one
    // that takes no buffs.
    auto* target = dynamic_cast<IBuffTarget*>(UnitStat::getStatOf(targetEntity));
    if (!target)
        return LogUtil::logError(
            formatText("[BuffSystem] createBuffRequest: {0} is not a BuffTarget", targetEntity));
    target->applyBuff(buffsOfTheBattle().emplace_back(std::move(modifier), duration));
}

void BuffSystem::updateBuffsLifeTime(List<UnitStatBuff>& activeBuffs, float deltaTime) {
    for (auto& buff : activeBuffs) {
        buff.remainLifeTime -= deltaTime;
        // Has to happen before the buff is erased: the stat shares this modifier and lets go of it
        // only once it has expired.
        if (buff.remainLifeTime <= 0) expireBuff(buff);
    }
    std::erase_if(activeBuffs, [](const UnitStatBuff& buff) { return buff.remainLifeTime <= 0; });
}

void BuffSystem::update(float deltaTime) { updateBuffsLifeTime(buffsOfTheBattle(), deltaTime); }

void BuffSystem::reset() { buffsOfTheBattle().clear(); }

}
