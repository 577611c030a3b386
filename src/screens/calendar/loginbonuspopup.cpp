/*
 * Fills the calendar of login rewards and leads through the claim of today's. show() sets up the
 * cards while their list is hidden and reveals them a moment later, scrolled to the half that
 * holds today. A confirm opens the reward popup, marks the card as claimed and waits for that
 * popup to hide; then the calendar closes itself in a later frame.
 */
#include "screens/calendar/loginbonuspopup.h"

#include "core/text/numberextension.h"
#include "core/time/nextframe.h"
#include "flow/gamestateid.h"
#include "gameui/icons/squareiconutil.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using enum DailyLoginRewardState;

// Counted from 1: up to day 16 the list opens at its top, from day 17 at its bottom.
constexpr std::uint32_t FIRST_DAY_OF_LOWER_HALF = 17;

DailyLoginCardUIElement::DailyLoginCardUIElement(int index) : _index(index) { _black.setEnabled(false); }

void DailyLoginCardUIElement::setDailyReward(const RewardInfo& reward) {
    setIcon(reward);
    setProperty("day", formatText(LocalizationKey{"ui_login_day"}.localized(), _index + 1));
    setProperty("count", "X " + NumberExtension::toDisplayString(reward.getQuantity()));
}

void DailyLoginCardUIElement::setIcon(const RewardInfo& reward) {
    bool isHero = reward.rewardType == ProductRewardCommandType::GiveCharacter;
    _itemIcon.setEnabled(!isHero);
    _squareIcon.setEnabled(isHero);
    auto display = SquareIconUtil::getRewardItemDisplay(reward);
    // Without a display the chosen icon is switched on but keeps its former picture.
    if (!display) return;
    isHero ? _squareIcon.setDisplay(*display) : _itemIcon.setSpriteName(display->iconName);
}

LoginBonusPopupBase::LoginBonusPopupBase(int days) {
    for (int day = 0; day < days; ++day) _cards.addElement(day);
    _skipButton.setLeftClick([this] { hidePanel(); });
    _blocking.setLeftClick([this] { hidePanel(); });
    _confirmButton.setLeftClick({this, &LoginBonusPopupBase::onConfirm});
}

void LoginBonusPopupBase::show(const RewardBoxInfo& rewardBoxInfo, std::uint32_t progress,
                               bool isClaimingReward, int totalRewardCount) {
    setProperty("totalLoginDays",
                formatText(LocalizationKey{"ui_login_popup_total_days"}.localized(), progress));
    _cards.setEnabled(false);
    _today = nullptr;

    // From the day's number to the index of its card. Both 0 and 1 lead to the first card; without
    // the max, 0 - 1 would wrap around to a huge unsigned number.
    const std::int64_t today = std::max(progress, 1u) - 1;
    for (int day = 0; day < _cards.size(); ++day) {
        DailyLoginCardUIElement& card = _cards[day];
        card.setEnabled(day < totalRewardCount);
        if (day >= totalRewardCount || day >= std::ssize(rewardBoxInfo.rewardInfos)) continue;
        card.setDailyReward(*rewardBoxInfo.rewardInfos[day]);
        card.setHighlight(day == today);
        // With progress 3 and a reward to claim, indexes 0 and 1 are claimed, 2 is claimable and
        // the rest normal. Without a claim, 2 is claimed as well.
        card.setCurrentState(day > today ? normal : day == today && isClaimingReward ? claimable : claimed);
        if (day != today) continue;
        _today = &card;
        _todaysReward = rewardBoxInfo.rewardInfos[day];
    }

    // Drops a reveal still pending from an earlier show(), which would scroll by the old progress.
    _reveal.dispatch();
    _reveal = FrameTimeScheduler::Shared().addTask(
        0.1f, [=, this] { revealCards(progress < FIRST_DAY_OF_LOWER_HALF); });
}

void LoginBonusPopupBase::revealCards(bool fromTop) {
    _cards.setEnabled(true);
    _scroll.setVerticalPosition(fromTop ? 1 : 0);
}

void LoginBonusPopupBase::onConfirm() {
    // With no card for today, or after its claim, the button just closes. A second press therefore
    // cannot open the reward twice.
    if (!_today || _today->currentState() == claimed) return hidePanel();
    auto& reward = RewardsConfirmPopup::show(MAIN_BASE, GameStateID::UI_Main_Home);
    reward.setRewards(Rewards{_todaysReward});
    _today->setCurrentState(claimed);
    _seen = reward.panelHidEvent().registerOnce([this] { closeSoon(); });
}

// Who has taken his reward is through with the calendar. The reward leaves the stack of popups first.
void LoginBonusPopupBase::closeSoon() {
    _close = NextFrame::execute(
        [this] {
            // The player may have closed the calendar himself in the meantime.
            if (enabled()) hidePanel();
        },
        1);
}

}
