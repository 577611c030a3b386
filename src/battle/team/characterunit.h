#pragma once
// The hero whom the player steers. He walks where his controller says, leads the others in single file, and
// reports his death. All else is done by his sub-components: weapons, targets, bars, picking up.
#include "battle/battlerow.h"
#include "battle/input/dungeonplayercontroller.h"
#include "battle/team/charactercomponent.h"
#include "battle/units/damageableunit.h"
#include "battle/units/followers.h"
#include "battle/units/movement.h"

namespace Tavik {

class CharacterSkeletonAnimationController;
class UltimateControlComponent;
class WeaponControlComponent;

class CharacterUnit final : public DamageableUnit,
                            public IMainWeaponCastCallBack,
                            public IUltimateCastCallBack,
                            public ILeaderUnit,
                            public IControllableUnit,
                            public ICanAutoTarget {
public:
    static constexpr auto FRAME_ROW = BattleRow::Characters;
    class TargetComponent;  // targetcomponent.h

    // For every life, before he gets his entity.
    void initialize();
    void clear() override;
    void recycle() override;
    void setRendererActive(bool enable) override;

    // There from the first `initialize` on.
    WeaponControlComponent* weaponControlComp = nullptr;
    UltimateControlComponent* ultimateControlComp = nullptr;

    // He does nothing while the battle's clock stands.
    void onFrame() override;
    void onLateFrame() override;
    void onPhysicsStep() override;

    void onEffectTaken(const TakeEffectResult& result) override;
    void onDying(const DieEventData& eventData) override;
    void onDead(const DieEventData& eventData) override;
    void onMainWeaponCast(DungeonWeaponInstance& weapon) override;
    void onUltimateCast() override;

    Unit& unit() override { return *this; }
    int addFollower(Ref<IFollowerUnit> follower) override { return _leaderImp.addFollower(follower); }
    void removeFollower(Ref<IFollowerUnit> follower) override { _leaderImp.removeFollower(follower); }
    Vec3 getMovementPathPositionByIdx(int idx) override { return _leaderImp.getFollowerQueuePos(idx, *this); }
    int nextGroupIdx() { return _leaderImp.nextGroupIdx(); }
    int currentFollowerIdx() const { return _leaderImp.currentFollowerIdx; }
    const std::vector<Ref<IFollowerUnit>>& followers() const { return _leaderImp.followers; }

    // Without one he stands still.
    IUnitInputController* controller() const { return _controller; }
    DungeonPlayerController* dungeonPlayerController() const;
    void controllerPossess(IUnitInputController& newController) override { _controller = &newController; }
    void controllerUnPossess(IUnitInputController&) override { _controller = nullptr; }

    Ref<ITargetSceneObject> getClosestTarget(Vec3 atPosition, Ref<ITargetSceneObject> excludeTarget) override;
    Ref<ITargetSceneObject> getRandomTarget(Ref<ITargetSceneObject> excludeTarget) override;

private:
    void walk(float deltaTime);

    IUnitInputController* _controller = nullptr;
    MovementInputReceiver _inputReceiver;
    Movement _movement;
    LeaderUnitImplementation _leaderImp;
    TargetComponent* _targetComp = nullptr;
    Ref<Renderer> _renderer;
    Ref<CharacterSkeletonAnimationController> _animController;
    bool _isInitialized = false;
};

// Through it the ultimate's system lets the hero show his cast.
class UltimateControlComponent : public CharacterComponent<CharacterUnit> {
public:
    void castUltimate() {
        if (IUltimateCastCallBack* hero = character()) hero->onUltimateCast();
    }
};

}
