#pragma once
// A monster who acts by a behaviour tree. The manager gives him no turns, nothing pushes him back, and he
// stays however long he is out of view. His tree finds him in the variable "boss".
#include "battle/monsters/monsterunit.h"
#include "battle/units/followers.h"

namespace Tavik {

class BossUnitSkeletonAnimationController;
class MonsterSkillControlComponent;

class BossUnit final : public MonsterUnit, public ILeaderUnit {
public:
    MonsterSkillControlComponent* skillControlComp = nullptr;

    // Whom he hurts by touching; nobody until his tree says so.
    void setTarget(Ref<ITarget> target) { _chasingtarget = target; }
    bool checkIsCollidingCharacter(Ref<ITarget> target);

    // One step, at his own speed or at one in table units, and never beyond the place. True when he stands
    // still instead because he touches the player. Without a player he does not move.
    bool moveTowardsPos(float deltaTime, Vec2 targetPos, Ref<DamageableUnit> targetPlayer,
                        std::optional<float> speed, bool isPassThrough);
    void moveToPos(Vec2 targetPos) { setPosition(targetPos); }
    // The step that a plain monster would take.
    void behaviourUpdate(float deltaTime, DamageableUnit* targetPlayer) {
        MonsterUnit::updateMovement(deltaTime, targetPlayer);
    }
    void updateMovement(float, DamageableUnit*) override {}
    void applyKnockBack(float, Vec2) override {}

    void onCreated() override;
    void onLateFrame() override;
    void onEffectTaken(const TakeEffectResult& result) override;
    void onDying(const DieEventData& dyingEv) override;
    void onDead(const DieEventData& dieEv) override;  // the bus tells BossDisappear
    void clear() override;

    Unit& unit() override { return *this; }
    int addFollower(Ref<IFollowerUnit> follower) override { return _leaderImp.addFollower(follower); }
    void removeFollower(Ref<IFollowerUnit> follower) override { _leaderImp.removeFollower(follower); }
    Vec3 getMovementPathPositionByIdx(int idx) override { return _leaderImp.getFollowerQueuePos(idx, *this); }
    int nextGroupIdx() { return _leaderImp.nextGroupIdx(); }
    const std::vector<Ref<IFollowerUnit>>& followers() const { return _leaderImp.followers; }

private:
    Ref<BossUnitSkeletonAnimationController> _bossAnimCtrl;
    Ref<ITarget> _chasingtarget;
    LeaderUnitImplementation _leaderImp;
};

}
