/*
 * Pages through a list of rewards held in one of two forms, which std::visit treats alike. Each
 * new list goes through showFirstPage and showNextPage, which hands every icon to onItemSet to be
 * popped in. The tweens count their arrivals in _arrivedIcons, and onConfirmClick reads that count
 * to choose between finishing the page, turning it and closing. Waiting pop-ins are kept in
 * _popIns, and must be cancelled before their icons are reused or destroyed.
 */
#include "gameui/rewards/rewardsconfirmpopup.h"

#include "ui/lists/paging.h"
#include "ui/panel/registry.h"

namespace Tavik {

RewardsConfirmPopup& RewardsConfirmPopup::show(const std::string& groupName, const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<RewardsConfirmPopup>(groupName, stateId);
}

RewardsConfirmPopup& RewardsConfirmPopup::showReward(const std::string& groupName, const StateID& stateId,
                                                     const List<RewardRecord>& rewards) {
    RewardsConfirmPopup& popup = show(groupName, stateId);
    popup.setHeaderType(HeaderType::Reward);
    popup.setRewards(rewards);
    return popup;
}

RewardsConfirmPopup& RewardsConfirmPopup::showResult(const std::string& groupName, const StateID& stateId,
                                                     const AnyRewards& rewards) {
    RewardsConfirmPopup& popup = show(groupName, stateId);
    popup.setHeaderType(HeaderType::Result);
    popup.showFirstPage(rewards);
    return popup;
}

// The taps are connected at each showing because hidePanel takes them away.
void RewardsConfirmPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    blocking.setLeftClick({this, &RewardsConfirmPopup::onConfirmClick});
    btnConfirm.setLeftClick({this, &RewardsConfirmPopup::onConfirmClick});
    PopupPanelElement::onPanelShown(stateParam, prevState);
}

void RewardsConfirmPopup::hidePanel() {
    blocking.resetCallback();
    btnConfirm.resetCallback();
    // An empty list clears the icons and cancels the pop-ins that still wait.
    showFirstPage({});
    setHeaderType(HeaderType::Reward);
    PopupPanelElement::hidePanel();
}

void RewardsConfirmPopup::setHeaderType(HeaderType type) {
    if (type == HeaderType::None) return LogUtil::logError("Invalid header type: " + stateText(type));
    headerElement.setProperty("state", lowerText(stateText(type)));
}

// ---- pages

void RewardsConfirmPopup::setRewards(const List<RewardRecord>& rewards) { showFirstPage(rewards); }
void RewardsConfirmPopup::setRewards(const Rewards& rewards) { showFirstPage(rewards); }

void RewardsConfirmPopup::showFirstPage(AnyRewards rewards) {
    _rewards = std::move(rewards);
    _nextReward = 0;
    showNextPage();
}

void RewardsConfirmPopup::showNextPage() {
    // A task left from the page before would start its tween on an icon that now shows another
    // reward.
    cancelPopIns();
    _arrivedIcons = 0;
    auto showPageOf = [this](const auto& rewards) {
        rewardList.setRewards(getItemInRange(rewards, _nextReward, PAGE_SIZE),
                              [this](SquareIconElementNew& icon) { onItemSet(icon); });
    };
    std::visit(showPageOf, _rewards);
    // Moves by a whole page even when fewer were left: 45 rewards give 20, 40 and 60, and at 60 a
    // tap closes the popup.
    _nextReward += PAGE_SIZE;
}

// The last icon need not have arrived: the player sees what it is.
void RewardsConfirmPopup::onConfirmClick() {
    // On a full page 19 arrivals are enough. A single icon needs none, so the first tap already
    // goes on.
    if (_arrivedIcons < rewardList.size() - 1) return skipPopIns();
    bool hasMore =
        std::visit([this](const auto& rewards) { return _nextReward < std::ssize(rewards); }, _rewards);
    hasMore ? showNextPage() : hidePanel();
}

// ---- popping in

static void setScale(UIElement& icon, float scale) {
    icon.setProperty("scaleX", scale);
    icon.setProperty("scaleY", scale);
}

void RewardsConfirmPopup::onItemSet(SquareIconElementNew& icon) {
    icon.setCallback<std::string>("tweenEndCallback", [this](const std::string&) { ++_arrivedIcons; });
    auto popIn = [&icon] { icon.setProperty("playTween", "show"); };
    // The first icon starts at once; icon 5 waits 1 second, and the last of a full page 3.8
    // seconds.
    if (icon.index < 1) return popIn();
    icon.setProperty("playTweenReset", "show");  // that of the page before may still run
    // Keeps the icon invisible until its turn comes.
    setScale(icon, 0);
    _popIns.push_back(
        UnscaledFrameTimeScheduler::Shared().addTask(float(icon.index) * SECONDS_PER_ICON, popIn));
}

void RewardsConfirmPopup::skipPopIns() {
    // Must come first, or a waiting task would play the tween again on an icon already at full
    // size.
    cancelPopIns();
    for (SquareIconElementNew& icon : rewardList) {
        icon.setProperty("playTweenReset", "show");
        setScale(icon, 1);
    }
    // Counts the whole page as arrived, so the next tap turns it or closes.
    _arrivedIcons = rewardList.size();
}

void RewardsConfirmPopup::cancelPopIns() {
    for (auto& popIn : _popIns) popIn.dispatch();
    _popIns.clear();
}

}
