#pragma once
// A hero whom the lead has called in. He walks in the lead's trail and fires his own weapon; nobody aims at
// him, and he cannot die.
#include "battle/team/characterunit.h"

namespace Tavik {

class SupportCharacterSkeletonAnimationController;

class SupportCharacterUnit final : public TargetableUnit,
                                   public IMainWeaponCastCallBack,
                                   public IFollowerUnit,
                                   public ICanAutoTarget {
public:
    static constexpr auto FRAME_ROW = BattleRow::Characters;
    class MovementComponent;

    // For every life, after he has got the figure of his card.
    void initialize();
    void clear() override;
    void setRendererActive(bool enable) override;

    void onFrame() override { updateUnitComponents(getDeltaTime()); }
    void onLateFrame() override { lateUpdateUnitComponents(getDeltaTime()); }
    void onPhysicsStep() override { fixedUpdateUnitComponents(getDeltaTime()); }

    // He takes the next place in the file, unless he follows that leader already.
    void joinLeader(Ref<ILeaderUnit> target);
    void quitLeader() { _followerUnitImp.quitLeader(this); }
    Ref<ILeaderUnit> leader() const { return _followerUnitImp.leader; }
    int groupIdx() const override { return _followerUnitImp.groupIdx; }
    Unit& unit() { return *this; }
    void updateByOrder(float deltaTime, const FollowerPathParam& param) override;

    void onMainWeaponCast(DungeonWeaponInstance& weapon) override;
    Ref<ITargetSceneObject> getClosestTarget(Vec3 atPosition, Ref<ITargetSceneObject> exclude) override;
    Ref<ITargetSceneObject> getRandomTarget(Ref<ITargetSceneObject> exclude) override;

private:
    MovementComponent* _movementComponent = nullptr;
    CharacterUnit::TargetComponent* _targetComponent = nullptr;
    Ref<Renderer> _renderer;
    Ref<SupportCharacterSkeletonAnimationController> _animController;
    FollowerUnitImplementation _followerUnitImp;
    bool _isInited = false;
};

// Keeps him on his place in the trail. The leader drives it.
class SupportCharacterUnit::MovementComponent : public CharacterComponent<SupportCharacterUnit> {
public:
    void updateSnakePos(float deltaTime, const FollowerPathParam& param);
    // A step towards that place, no faster than the leader walks.
    bool getSnakePathAsQueue(Vec3& newPos, float& facingAngle, int idx, ILeaderUnit& leader,
                             const FollowerPathParam& param, float deltaTime) const;
    // Who is lower on the screen stands in front.
    static void setZOrder(Vec3 leaderPos, Vec3& currentPos) {
        currentPos.z = leaderPos.z + (currentPos.y - leaderPos.y) * 0.001f;
    }
};

}
