#pragma once
// Deployers for trying out attack skills: their numbers are their own, to be changed by hand while they fire.
//
//   deployer->setParamFromInfo(arrow->getLevelInfo(3));
//   deployer->numbers.castProbability = 1;  // the one that is not copied
//   deployer->numbers.emitCount = 12;
#include "battle/skills/deployer.h"

namespace Tavik {

class DebugAttackSkillDeployer : public UnitAttackSkillDeployer {
public:
    class SkillStatProvider : public LevelRowStatProvider {
    public:
        ShapeArea hitBox() const override { return tuned().hitBox; }
        bool dismissOnUpgrade() const override { return false; }

    protected:
        const AttackSkillLevelInfo& row() const override { return tuned().numbers; }
        // Throws InvalidOperationException for a deployer of another kind.
        const DebugAttackSkillDeployer& tuned() const;
    };
    class MainSkillProvider final : public SkillStatProvider {};

    explicit DebugAttackSkillDeployer(std::string identifier = "DebugDeployer");

    std::string testID = "WeaponSlot_0";
    AttackSkillLevelInfo numbers;  // of its texts none is read: the next two stand for them
    ShapeArea hitBox;
    Ptr<SkillTemplateSO> look;

    // Takes on the behaviour that its orbit type asks for.
    virtual void init() { updateBehaviourType(); }
    void updateBehaviourType();
    void ensureStatProvider();
    // To be called after a change by hand.
    virtual void onValidate();
    // All but the cast probability. The look follows when it has loaded.
    virtual void setParamFromInfo(const AttackSkillLevelInfo& info);

    Ptr<SkillTemplateSO> templateSO() const override { return look; }
    LayerMask hitLayerMask() const override;
    // A new one: nothing is copied.
    Shared clone() override { return makePtr<DebugAttackSkillDeployer>(); }

private:
    void loadLook(std::string path);
};

// The same with the three that its projectiles cast.
class MainDebugSkillDeployer final : public DebugAttackSkillDeployer {
public:
    using Sub = Ptr<DebugAttackSkillDeployer>;

    // None before the first row has been copied.
    Sub debugSubDeployerOnEmit() const { return castPtr<DebugAttackSkillDeployer>(subDeployer_OnEmit); }
    Sub debugSubDeployerOnHit() const { return castPtr<DebugAttackSkillDeployer>(subDeployer_OnHit); }
    Sub debugSubDeployerOnExpire() const { return castPtr<DebugAttackSkillDeployer>(subDeployer_OnExpire); }
    List<Sub> debugSubDeployers() const;  // those that there are

    void init() override;
    void onValidate() override;
    void setParamFromInfo(const AttackSkillLevelInfo& info) override;
    // Makes one when there is none. It stays disabled unless the table has the skill.
    void setSubDeployerParam(Sub subDeployer, const SkillLevelPair& emitterID, SubDeployerType type);
};

}
