#pragma once
// The battle holds its breath for a second, while the lead's ultimate is announced.
#include "core/names.h"
#include "run/states/statebase.h"

namespace Tavik {

class UltimateCastState : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::UltimateCast;
    const DungeonStateID& state() const override { return Id; }

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
    void _onExit(const DungeonStateID* nextState) override;

private:
    TaskCancelAction _resume;
};

}
