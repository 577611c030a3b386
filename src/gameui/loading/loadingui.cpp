/*
 * Progress reports arrive through showProgress and end in updateLoadingBar, which moves the bar
 * and gives the tip a chance to change. There is no timer here, so a tip changes only on a showing
 * or a report. showPanel resets the remembered progress, while hidePanel empties the drawn bar.
 */
#include "gameui/loading/loadingui.h"

#include "core/text/localnumber.h"
#include "data/table/localizationinfo.h"
#include "runtime/device/device.h"
#include "runtime/time/time.h"

namespace Tavik {

constexpr double SECONDS_PER_TIP = 5;
constexpr std::size_t FEW_REQUESTS = 4;

LoadingUI& LoadingUI::instance() {
    static auto& panel = *new LoadingUI;
    return panel;
}

LoadingUI::LoadingUI() {
    _webGLWarning.setEnabled(false);
    setVersion(Device::facts().version);
}

// The bar follows the pending requests only above FEW_REQUESTS: five bring it up even where
// showLoadingBar is false, four do not.
void LoadingUI::showPanel(const std::string& loadingText, bool showLoadingBar) {
    auto requests = pendingRequests ? pendingRequests() : List<Future<std::string>>();
    bool followsRequests = requests.size() > FEW_REQUESTS;
    _loadingBar.setEnabled(showLoadingBar || followsRequests);
    if (followsRequests) monitorProgress(futures::sequence(requests));

    setProperty("loadingText", loadingText);
    setVersion(Device::facts().version);
    _lastProgress = 0;
    refreshTip();
    UIPanelElement::showPanel();
}

void LoadingUI::showPanelLocalized(const std::string& key, bool showLoadingBar) {
    showPanel(LocalizationKey{key}.localized(), showLoadingBar);
}

void LoadingUI::updateLoadingBar(float progress) {
    // A report of 0.4 after 0.6 leaves the bar at 0.6.
    if (progress > _lastProgress) showOnBar(_lastProgress = progress);
    refreshTip();
}

void LoadingUI::hidePanel() {
    showOnBar(0);
    if (_state.currentState() != LoadingUIState::normal) _state.setCurrentState(LoadingUIState::normal);
    UIPanelElement::hidePanel();
}

void LoadingUI::showOnBar(float progress) {
    _loadingBar.setFill(progress);
    _loadingBar.setProperty("percentage", localNumber(formatNumber(progress, "P")));
}

void LoadingUI::refreshTip() {
    // While the tables are not there the list stays empty, so the next call searches again.
    if (_tipKeys.empty())  // they come with the tables
        for (auto& row : LocalizationInfo::manager().values())
            if (row->key.starts_with("tooltips_loadingScreen")) _tipKeys.push_back(row->key);
    // _lastTipTime starts at a hugely negative value, so the first tip never waits.
    if (_tipKeys.empty() || Time::time() - _lastTipTime < SECONDS_PER_TIP) return;

    setProperty("tips", LocalizationKey{ListExtension::random(_tipKeys)}.localized());
    _lastTipTime = Time::time();
}

}
