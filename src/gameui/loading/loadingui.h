#pragma once
// The loading screen: what is being loaded, a bar that only rises, a tip and the version.
//
//   LoadingUI::instance().showPanelLocalized("Loading_InfoLoad", true);
//   LoadingUI::instance().monitorProgress(tables);
#include "ui/panel/progresspanel.h"
#include "ui/panel/registry.h"

namespace Tavik {

NAMED_ENUM(LoadingUIState, int, start, normal);  // the first until it has been hidden once

class LoadingUI final : public ProgressPanel, public ILoadingScreen {
public:
    static LoadingUI& instance();

    void showPanel(const std::string& loadingText, bool showLoadingBar);
    void showPanelLocalized(const std::string& key, bool showLoadingBar) override;
    // Shows it with its bar for as long as the work takes, and hands the work back.
    template <class A> Future<A> showWith(const std::string& key, Future<A> work) {
        showPanelLocalized(key, true);
        monitorProgress(work);
        return work;
    }
    void updateLoadingBar(float progress) override;
    void hidePanel() override;
    void setVersion(const std::string& version) { setProperty("version", version); }

    // The requests that wait for the back end. Where they are many, the bar follows them.
    std::function<List<Future<std::string>>()> pendingRequests;

private:
    LoadingUI();
    void showProgress(float progress) override { updateLoadingBar(progress); }
    void showOnBar(float progress);
    void refreshTip();

    StateControlElement<LoadingUIState> _state{*this, "", LoadingUIState::start};
    SpriteElement _background{*this, "bg"}, _loadingBar{*this, "loadingBar"};
    UIElement _webGLWarning{*this, "webGLWarning"};
    List<std::string> _tipKeys;
    float _lastProgress = 0;
    double _lastTipTime = std::numeric_limits<float>::lowest();
};

}
