#pragma once
// The base of the battle's states. Each stands on the object of the world's template.
//
//   class PauseState : public StateBase {
//   public:
//       static constexpr const DungeonStateID& Id = DungeonStateID::Paused;
//       const DungeonStateID& state() const override { return Id; }
//   protected:
//       void _onEnter(const DungeonStateID* prevState, const std::any& param) override {
//           _registrationGroup += panel.resume.register_([this] { request(DungeonStateID::ResumeCombat); });
//       }
//   };
//
// A state may be left at any moment: for the end of the battle, or with no next state when the battle is torn
// down. So `_onExit` closes whatever `_onEnter` has opened.
#include "battle/battlerow.h"
#include "core/names.h"
#include "reactive/states/state.h"
#include "run/dungeoncontext.h"
#include "run/states/dungeonstateid.h"

namespace Tavik {

class DungeonStateMachine;
class Stage;

class StateBase : public State<DungeonStateID> {
public:
    // Each time a battle is built.
    virtual void initialize(IDungeonContext& battle) { context = battle; }
    void onExit(const DungeonStateID* nextState) override;

    Ref<IDungeonContext> context;
    DungeonStateMachine& stateMachine() const;

protected:
    void internalUpdate(float) override {}
    // Short for the machine's `tryGoToState`.
    bool request(const DungeonStateID& id, std::any param = {}) const;
    Stage& stage() const;

    RegistrationGroup _registrationGroup;  // ends when the state is left
};

}
