#pragma once
// Casts one attack skill for one unit. Its provider knows the numbers, its behaviour aims and shoots, and its
// sub-deployers are cast when one of its projectiles is sent out, hits or expires.
//
//   AttackSkillDeployerManager::instance().tryLazyGetClonedSkillDeployer<CharacterAttackSkillDeployer>("arrow")
//   ...
//   deployer->setOwner(hero, {"weapon_bow", HitChannel::SourceType::Weapon});
//   deployer->updateSkill(deltaTime);                    // casts whenever its cooldown has run out
//   deployer->castSkill(CastParam::from(hero));          // or right now
//
// Make deployers by makePtr: a cast that is under way keeps its own alive.
#include "battle/combat/kepttarget.h"
#include "battle/skills/skillstatprovider.h"
#include "battle/units/transformholder2d.h"

namespace Tavik {

class AttackSkillBehaviour;
class Unit;
struct SkillTemplateSO;

// From where a cast goes out.
struct CastParam {
    CastParam() = default;
    CastParam(Ptr<TransformHolder2D> pivot, Vec2 castPosition, Ref<ITargetSceneObject> hitTarget = {});
    static CastParam from(const Unit& caster);

    Ptr<TransformHolder2D> pivot;  // a unit or a projectile; may be none
    Vec2 castPosition;
    int initialPivotGeneration = 0;
    KeptTarget<ITargetSceneObject> hitTarget;  // whom that projectile has hit

    // Where the pivot is now, or where its life ended; the cast position without one.
    Vec2 initialPivotPosition() const;
    // Where the hit target is; the same without one, and when he is dead and gone.
    Vec2 targetPosition() const;
};

class UnitAttackSkillDeployer : public std::enable_shared_from_this<UnitAttackSkillDeployer> {
public:
    using ISkillStatProvider = Tavik::ISkillStatProvider;
    using CombatEffect = Tavik::CombatEffect;
    using SubDeployerType = Tavik::SubDeployerType;
    using Shared = Ptr<UnitAttackSkillDeployer>;

    // What is loaded once for a skill and shared by all its deployers, with an entry for each level. A level
    // that does not exist reads the nearest one.
    struct PreloadedCache {
        Info<AttackSkillInfo> skillInfoRef;
        List<ShapeArea> hitBoxes;
        List<Ptr<SkillTemplateSO>> templates;
        List<Shared> onHit, onEmit, onExpire;  // empty entries where a level has none

        const ShapeArea& getHitBox(int level) const { return levelAt(hitBoxes, level); }
        const Ptr<SkillTemplateSO>& getTemplate(int level) const { return levelAt(templates, level); }
        const Shared& getOnHitSubDeployer(int level) const { return levelAt(onHit, level); }
        const Shared& getOnEmitSubDeployer(int level) const { return levelAt(onEmit, level); }
        const Shared& getOnExpireSubDeployer(int level) const { return levelAt(onExpire, level); }
        void setSubDeployers_OnHit(List<Shared> all) { onHit = std::move(all); }
        void setSubDeployers_OnEmit(List<Shared> all) { onEmit = std::move(all); }
        void setSubDeployers_OnExpire(List<Shared> all) { onExpire = std::move(all); }
    };

    virtual ~UnitAttackSkillDeployer() = default;
    virtual Ptr<SkillTemplateSO> templateSO() const { return {}; }  // without one it never casts
    virtual LayerMask hitLayerMask() const = 0;
    virtual Shared clone() = 0;

    bool Enabled = true;  // a disabled one neither counts down nor casts, and its casts under way end
    Ref<Unit> owner;
    std::string id;
    HitChannel hitChannel;
    Ptr<AttackSkillBehaviour> behaviour;
    Ptr<ISkillStatProvider> skillStat;
    Shared subDeployer_OnHit, subDeployer_OnEmit, subDeployer_OnExpire;
    Ptr<PreloadedCache> levelPreloadedCache;
    int currentlevel = 1;

    void setID(std::string skillId) { id = std::move(skillId); }
    void setPreloadCache(Ptr<PreloadedCache> cache) { levelPreloadedCache = std::move(cache); }
    void setLevel(int level) { currentlevel = level; }
    // For its sub-deployers, too. Each takes the provider that the channel's source type asks for.
    void setOwner(Ref<Unit> newOwner, HitChannel channel);
    void setSkillStatProvider(HitChannel::SourceType sourceType);
    void setSkillBehaviour(Ptr<AttackSkillBehaviour> newBehaviour);
    // Hands on its owner, where it has one. Throws ArgumentOutOfRangeException for the type None.
    void setSubDeployer(Shared deployer, SubDeployerType type);

    const AttackSkillLevelInfo& currentSkillLevelInfo() const;

    // Both answer whether a cast has begun. The second one does not mind the cooldown.
    bool updateSkill(float deltaTime);
    bool castSkill(const CastParam& castParam);
    // Takes the tracked projectiles off the field and ends the casts under way, also those of its
    // sub-deployers.
    void dismissDeployedSkill();
    // From 0 just after a cast to 1 when it is ready.
    float getCurrentCooldownRatio() const;

private:
    template <class Action> void forEachSubDeployer(Action action) const;
};

}
