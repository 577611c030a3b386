#pragma once
// The base of the states that show one panel while they are active: the pages of the main menu, and the
// screens of a run.
//
//   class ShopState : public UIGameFlowState<ShopState, ShopPage> {
//       const GameStateID& stateId() const override { return GameStateID::UI_Main_Shop; }
//       std::string panelGroup() const override { return "MainBase"; }
//       void initializeUI() override {}
//       void onPanelShowing(const Ptr<StateParam>&) override {
//           currentStateRegs += panel().bought.register_(...);
//       }
//       void onPanelHiding() override {}
//   };
#include "flow/flowstate.h"
#include "ui/panel/registry.h"

namespace Tavik {

// The panel states that the player has left, the newest last.
struct UIPanelController {
    static UIPanelController& instance();

    List<std::pair<const GameStateID*, Ptr<StateParam>>> uiStacks;
    bool disallowBack = false;  // while tutorials are shown
    void clearUIStacks() { uiStacks.clear(); }
};

// All that does not depend on the class of the panel.
class PanelFlowState : public GameFlowState<GameStateID> {
public:
    virtual std::string panelGroup() const = 0;
    virtual void initializeUI() = 0;  // once, at the start of the game

    // What these throw is logged; the state then stays without its panel.
    void showPanel(const Ptr<StateParam>& param, const GameStateID* prevStateId);
    void hidePanel();

protected:
    explicit PanelFlowState(PanelClass panelClass) : _panelClass(panelClass) {}

    virtual void onPanelShowing(const Ptr<StateParam>& param) = 0;
    virtual void onPanelHiding() = 0;
    // The panel shows, or hides, when these have succeeded.
    virtual Future<std::any> beginShowPanelAsync() { return futures::success(); }
    virtual Future<std::any> beginHidePanelAsync(const GameStateID* /*next*/) { return futures::success(); }
    virtual bool allowBack(const GameStateID* /*next*/) const { return true; }

    void onEnter() override;
    void onExit(const GameStateID* next) override;
    UIPanelElement& anyPanel();

    RegistrationGroup currentStateRegs;  // ends with each visit

private:
    PanelClass _panelClass;
    UIPanelElement* _panel = nullptr;
    FutureControl<std::any> _pendingHide{this};
};

template <class TSelf, class TPanel> class UIGameFlowState : public PanelFlowState,
                                                             public OneInstance<TSelf> {
public:
    TPanel& panel() { return static_cast<TPanel&>(anyPanel()); }

protected:
    UIGameFlowState() : PanelFlowState(PanelClass::of<TPanel>()) {}
};

}
