#pragma once
// Small reactions that files describe: send out a projectile, show an effect, play a sound.
//
//   "onExpireEvents": [{"eventType": "PlaySound", "stringData": "bomb"},
//                      {"eventType": "SpawnInstance", "template": "Templates/Projectile/Shard"}]
//
// A holder is such a description, an ActionEvent is what it spawns, and the handler (actioneventhandler.h)
// does it.
#include "battle/combat/strictrecyclable.h"
#include "battle/combat/targetingstats.h"
#include "core/scenetools/templatepool.h"
#include "runtime/assets/reference.h"

namespace Tavik {

class ActionEvent;

NAMED_ENUM(ActionEventType, std::int32_t, SpawnInstance, SpawnEffect, SpawnTargetEffect, PlaySound);

struct ActionEventHolder {
    ActionEventType eventType{};
    Asset<ActionEvent> template_;  // for SpawnInstance
    Vec2 offset;
    float rotation = 0;      // degrees on top of the owner's; for an effect, a negative angle stands alone
    std::string stringData;  // the path of an effect's template, or the name of a sound
    std::uint8_t id = 0;     // for designers only
    void fields(FieldList& f);
};

struct ActionEventHolderDelayed : ActionEventHolder {
    float delay = 0;
    void fields(FieldList& f);
};

// Comes inactive from its pool, is armed by `setParameters`, and goes back by itself.
class ActionEvent : public StrictRecyclable {
public:
    void recycle() override { returnToPool("ActionEvent"); }
    void start() override = 0;

    // Without a valid target it aims at `fallbackPos`.
    virtual void setParameters(Vec2 spawnPos, Vec2 offset, float rotation,
                               const TargetingStats& targetingStats, Ref<ITarget> target,
                               Vec2 fallbackPos) = 0;
    // Appends all that it may run itself.
    virtual void getChildActionEvents(std::vector<const ActionEventHolder*>& buffer) const = 0;
};

// A component below a projectile that wants to know what the shot carries.
class IStatsConsumer {
public:
    virtual ~IStatsConsumer() = default;
    virtual void setStats(const TargetingStats& stats) = 0;
};

// The root of an effect that a holder shows. It goes back when its particles are gone, or the battle ends.
class ActionEventVisual : public ZephEngineBridge::ParticleSystemCallbackRecyclable, public IStatsConsumer {
public:
    void onCreated() override;
    void onDestroyed() override;
    void recycle() override;
    void setStats(const TargetingStats&) override {}

private:
    std::vector<Ref<ParticleSystem>> _particles;
};

// A pool for each template, made at its first use.
class ActionEventPool {
public:
    static ActionEventPool& instance();
    TemplatePoolCollection<std::int32_t> pools;  // by the id of the template

    Ptr<TemplatePool<ActionEvent>> initialize(const Ptr<ActionEvent>& template_);
    Ref<ActionEvent> getTemplateInstance(const Ptr<ActionEvent>& template_);
};

}
