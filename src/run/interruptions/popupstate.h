#pragma once
// The base of the interruptions that show a popup, and end when the player has closed it.
#include "run/states/statebase.h"

namespace Tavik {

class PopupPanelElement;

class PopupState : public StateBase {
public:
    void backToCombat() { request(DungeonStateID::ResumeCombat); }

protected:
    void showUntilClosed(PopupPanelElement& popup, Ptr<StateParam> param = {});
    void _onExit(const DungeonStateID* nextState) override;

private:
    PopupPanelElement* _popup = nullptr;
};

}
