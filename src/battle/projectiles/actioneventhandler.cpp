/*
 * Carries out a holder by its eventType: it takes an instance from the ActionEventPool, takes an
 * effect from the pool of its path, or plays a sound. What comes from a pool is armed first and
 * activated afterwards, so that it begins with its new values. The installed handler is one shared
 * pointer that can be replaced. spawnProjectile goes past the switch, since a shot needs a whole
 * ProjectileParam.
 */
#include "battle/projectiles/actioneventhandler.h"

#include "battle/combat/battlesound.h"
#include "battle/projectiles/projectile.h"
#include "battle/units/unit.h"
#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

// Makes the pool where there is none. While its template is still on the way, nothing is shown.
static Ref<ActionEventVisual> takeVisual(const std::string& path) {
    Ref<ActionEventVisual> visual;
    if (Pool::TemplatePoolManager::tryGetTemplateInstance(path, visual)) return visual;
    Pool::TemplatePoolManager::preloadAsset<ActionEventVisual>(path, 1, true, false)
        .onSuccess([path](const auto& pool) {
            if (!pool) LogUtil::logError("There is no ActionEventVisual at " + path);
        });
    // Succeeds if the preload is already done by now; if not, the caller gets none and skips the
    // effect this time.
    Pool::TemplatePoolManager::tryGetTemplateInstance(path, visual);
    return visual;
}

static void logMissingTemplate(const TargetingStats& stats) {
    std::string sender = stats.senderUnit ? stats.senderUnit->object().name + " " : "";
    LogUtil::logError(sender + "holder.template is missing");
}

void ActionEventHandler::DefaultHandler::doAction(const ActionEventHolder& holder, Vec3 ownerPos,
                                                  float ownerAngle, const TargetingStats& targetingStats,
                                                  Ref<ITarget> target, float timeScale, Vec2 fallbackPos,
                                                  bool flipOffset) {
    // Mirrors only x: when flipped, an offset of (2, 1) becomes (-2, 1). The rotation stays as it
    // is.
    Vec2 offset{flipOffset ? -holder.offset.x : holder.offset.x, holder.offset.y};
    auto showEffectAt = [&](Vec3 place) {
        if (auto visual = takeVisual(holder.stringData))
            setEffectParameter(*visual, place, ownerAngle, offset, holder.rotation, targetingStats, true);
    };

    switch (holder.eventType) {
        case ActionEventType::SpawnInstance: {
            if (!holder.template_) return logMissingTemplate(targetingStats);
            auto instance = ActionEventPool::instance().getTemplateInstance(holder.template_);
            setActionEventParameter(*instance, ownerPos, ownerAngle, offset, holder.rotation, targetingStats,
                                    target, fallbackPos);
            return instance->object().setActive(true);
        }
        case ActionEventType::SpawnEffect:
            if (!holder.stringData.empty()) showEffectAt(ownerPos);
            return;
        case ActionEventType::SpawnTargetEffect:
            if (holder.stringData.empty()) return;
            if (!target) return LogUtil::logError("There is no target for the effect " + holder.stringData);
            // Only the place comes from the target; the angle is still built on the owner's.
            return showEffectAt(target->targetingPosition());
        case ActionEventType::PlaySound:
            if (!holder.stringData.empty()) playBattleSound(holder.stringData, timeScale);
            return;
    }
    // Each case returns, so only a value outside the four gets here.
    LogUtil::logError("Unsupported Action Event: " + toText(holder.eventType));
}

void ActionEventHandler::DefaultHandler::setActionEventParameter(ActionEvent& instance, Vec3 ownerPos, float,
                                                                 Vec2 offset, float rotation,
                                                                 const TargetingStats& targetingStats,
                                                                 Ref<ITarget> target, Vec2 fallbackPos) {
    instance.setParameters(ownerPos.xy(), offset, rotation, targetingStats, target, fallbackPos);
}

void ActionEventHandler::DefaultHandler::setEffectParameter(ActionEventVisual& instance, Vec3 ownerPos,
                                                            float ownerAngle, Vec2 offset, float rotation,
                                                            const TargetingStats& targetingStats,
                                                            bool useOwnerRotation) {
    instance.object().setActive(false);  // it begins anew where it is put, not where its last use left it
    instance.setStats(targetingStats);
    instance.transform().setPosition(ownerPos + Vec3(offset));
    // An owner at 90 and a rotation of 30 give 120, and a rotation of 0 gives the owner's 90; a
    // rotation of -45 is taken as it is, whatever the owner's angle.
    instance.transform().setAngle(useOwnerRotation && rotation >= 0 ? ownerAngle + rotation : rotation);
    instance.object().setActive(true);
}

Ptr<IActionEventHandler>& ActionEventHandler::installed() {
    // Returned by reference, so that setActiveHandler swaps the pointer in place. It must not be
    // set to null, as active() dereferences it without a test.
    static auto& handler = *new Ptr<IActionEventHandler>(makePtr<DefaultHandler>());
    return handler;
}

GloamrunActionEventHandler* GloamrunActionEventHandler::active() {
    return dynamic_cast<GloamrunActionEventHandler*>(&ActionEventHandler::active());
}

Ref<Projectile> GloamrunActionEventHandler::spawnProjectile(const ActionEventHolder& holder,
                                                            const ProjectileParam& param) {
    if (!holder.template_) {
        logMissingTemplate(param.targetingStats);
        return {};
    }
    auto instance = ActionEventPool::instance().getTemplateInstance(holder.template_);
    // The pool hands out ActionEvents of different kinds, but only a Projectile takes a
    // ProjectileParam.
    auto* projectile = dynamic_cast<Projectile*>(instance.orNull());
    if (!projectile) {
        // Goes back at once, so that an instance of another kind does not stay out of its pool.
        instance->recycle();
        return {};
    }
    // Comes before the activation, so that its first frame already has the lifetime, target and
    // callbacks of this shot.
    projectile->setParameters(param);
    projectile->object().setActive(true);
    return projectile;
}

}
