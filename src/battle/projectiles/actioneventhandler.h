#pragma once
// Carries out what an ActionEventHolder describes. The battle installs a GloamrunActionEventHandler, through
// which the skills shoot.
#include "battle/projectiles/actionevent.h"

namespace Tavik {

class Projectile;
struct ProjectileParam;

class IActionEventHandler {
public:
    virtual ~IActionEventHandler() = default;
    // A holder that lacks what it needs, a template or a target, is logged and skipped.
    virtual void doAction(const ActionEventHolder& holder, Vec3 ownerPos, float ownerAngle,
                          const TargetingStats& targetingStats, Ref<ITarget> target, float timeScale,
                          Vec2 fallbackPos, bool flipOffset) = 0;
};

class ActionEventHandler {
public:
    class DefaultHandler : public IActionEventHandler {
    public:
        void doAction(const ActionEventHolder& holder, Vec3 ownerPos, float ownerAngle,
                      const TargetingStats& targetingStats, Ref<ITarget> target, float timeScale,
                      Vec2 fallbackPos, bool flipOffset) override;

        virtual void setActionEventParameter(ActionEvent& instance, Vec3 ownerPos, float ownerAngle,
                                             Vec2 offset, float rotation,
                                             const TargetingStats& targetingStats, Ref<ITarget> target,
                                             Vec2 fallbackPos);
        virtual void setEffectParameter(ActionEventVisual& instance, Vec3 ownerPos, float ownerAngle,
                                        Vec2 offset, float rotation, const TargetingStats& targetingStats,
                                        bool useOwnerRotation);
    };

    // A DefaultHandler until another one is set.
    static IActionEventHandler& active() { return *installed(); }
    static void setActiveHandler(Ptr<IActionEventHandler> handler) { installed() = std::move(handler); }

private:
    static Ptr<IActionEventHandler>& installed();
};

namespace Gloamrun::ActionEvents {

class GloamrunActionEventHandler final : public ActionEventHandler::DefaultHandler {
public:
    // None while another kind is installed.
    static GloamrunActionEventHandler* active();

    // The armed and active projectile; none when the holder's template is missing or no projectile.
    Ref<Projectile> spawnProjectile(const ActionEventHolder& holder, const ProjectileParam& param);
};

}

using Gloamrun::ActionEvents::GloamrunActionEventHandler;

}
