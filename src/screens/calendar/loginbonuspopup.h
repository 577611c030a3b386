#pragma once
// The calendars of login rewards: a card for each day. They only show; the service has granted today's
// before.
//
//   showMenuPopup<LoginBonusPopup>().show(*box, day, true, 30);
#include "data/config/gameconfig.h"
#include "data/rewards/rewardboxinfo.h"
#include "gameui/icons/rewardicons.h"
#include "ui/panel/panel.h"

namespace Tavik {

NAMED_ENUM(DailyLoginRewardState, int, normal, claimable, claimed);

class DailyLoginCardUIElement final : public StateControlElement<DailyLoginRewardState> {
public:
    explicit DailyLoginCardUIElement(int index);

    void setDailyReward(const RewardInfo& reward);
    void setHighlight(bool on) { _glow.setEnabled(on); }

private:
    void setIcon(const RewardInfo& reward);
    void onChangeState(DailyLoginRewardState state) override {
        _black.setEnabled(state == DailyLoginRewardState::claimed);
    }

    int _index;  // 0 is the first day
    SpriteElement _itemIcon{*this, "itemIcon"};
    SquareIconElementNew _squareIcon{*this, "squareIcon"};  // for heroes
    UIElement _black{*this, "black"}, _glow{*this, "glow"};
};

class LoginBonusPopupBase : public PopupPanelElement {
public:
    ~LoginBonusPopupBase() override {
        _reveal.dispatch();
        _close.dispatch();
    }

    // `progress` is today's number, from 1. With `isClaimingReward` its reward is still to be announced.
    void show(const RewardBoxInfo& rewardBoxInfo, std::uint32_t progress, bool isClaimingReward,
              int totalRewardCount);
    int rewardsItemAmount() const { return _cards.size(); }

protected:
    explicit LoginBonusPopupBase(int days);

private:
    void revealCards(bool fromTop);
    void onConfirm();
    void closeSoon();

    StaticUISequence<DailyLoginCardUIElement> _cards{*this, "dailyLoginCardList"};
    ScrollRectElement _scroll{_cards, ""};
    ButtonElement _skipButton{*this, "skipButton"}, _blocking{*this, "blocking"};
    ButtonElement _confirmButton{*this, "confirmButton"};
    DailyLoginCardUIElement* _today = nullptr;  // none where the calendar is over
    Info<RewardInfo> _todaysReward;
    TaskCancelAction _reveal, _close;
    Registration _seen;
};

struct LoginBonusPopup final : LoginBonusPopupBase {
    static constexpr auto CALENDAR = GameConfig::Login::DAILY;
    LoginBonusPopup() : LoginBonusPopupBase(CALENDAR.days) {}
};

struct NewbieLoginBonusPopup final : LoginBonusPopupBase {
    static constexpr auto CALENDAR = GameConfig::Login::NEWBIE;
    NewbieLoginBonusPopup() : LoginBonusPopupBase(CALENDAR.days) {}
};

}
