#pragma once
// The base of the pages of the main menu. The panel shows things and reports taps; its state ties it to the
// services for as long as the player is there.
//
//   class ShopState final : public MainBaseUIFlowState<ShopState, ShopPage> {
//   public:
//       ShopState() : MainBaseUIFlowState(GameStateID::UI_Main_Shop, {.showTopBar = true}) {}
//
//   private:
//       void pageUIOnPanelShowing(ShopPage& page, const Ptr<StateParam>&) override {
//           currentStateRegs += page.bought.register_({this, &ShopState::buy});
//       }
//   };
#include "flow/panelflowstate.h"
#include "screens/router/popups.h"

namespace Tavik {

// Fills a page and announces it: at once, or when the sign of waiting has had its time.
void presentPage(const GameStateID& stateId, const Ptr<StateParam>& param, bool showMiniLoadingUI,
                 const Callback<>& fill);

template <class TSelf, class TPanel> class MainBaseUIFlowState : public UIGameFlowState<TSelf, TPanel>,
                                                                 public IMainBaseUIFlowState {
public:
    const GameStateID& stateId() const final { return _stateId; }
    std::string panelGroup() const final { return MAIN_BASE; }
    void initializeUI() final { MainBaseUIRouter::register_(_stateId, *this); }

    // Around a full-screen popup of the current page. Both put the bars back as the page wants them.
    void enterFullScreenPopup() {
        if (reapplyBars()) onEnterFullScreen();
    }
    void exitFullScreenPopup() {
        if (reapplyBars()) onExitFullScreen();
    }

protected:
    MainBaseUIFlowState(const GameStateID& stateId, IMainBaseUIFlowState presentation)
        : IMainBaseUIFlowState(std::move(presentation)), _stateId(stateId) {}

    // Before the panel shows, and before it hides. After a run has begun, the second finds it without a view.
    virtual void pageUIOnPanelShowing(TPanel&, const Ptr<StateParam>&) {}
    virtual void pageUIOnPanelHiding(TPanel&) {}
    virtual void onEnterFullScreen() {}
    virtual void onExitFullScreen() {}

private:
    void onPanelShowing(const Ptr<StateParam>& param) final {
        presentPage(_stateId, param, showMiniLoadingUI, [&] { pageUIOnPanelShowing(this->panel(), param); });
    }
    void onPanelHiding() final { pageUIOnPanelHiding(this->panel()); }

    bool reapplyBars() {
        if (!this->isCurrentGameState()) return false;
        MainBaseUIRouter::applyBars(_stateId);
        return true;
    }

    const GameStateID& _stateId;
};

}
