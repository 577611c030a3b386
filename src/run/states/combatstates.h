#pragma once
// The fight against the waves, and the fight against a boss.
#include "run/states/battlestate.h"

namespace Tavik {

class CombatState : public BattleState {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::Playing;
    const DungeonStateID& state() const override { return Id; }

    // From here on it hears of the victory and of the lead's death, whichever state is current: either may
    // come in the very frame in which the fight is interrupted.
    void initialize(IDungeonContext& battle) override;
    void clear() override;

    static void enterBossFight(BossEvent* bossEvent);

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;

private:
    RegistrationGroup _endings;
};

// The fight against a boss whom the stage has announced. Mini-bosses are fought in Playing. Without any boss
// it leads on there.
class BossState final : public BattleState {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::BossFight;
    const DungeonStateID& state() const override { return Id; }

    void onExitBossFight(const DungeonEvent& event);

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

}
