#pragma once
// Shows what the player has just received: icons that pop in one after the other, twenty to a page. A tap
// shows all of the page at once; the next one turns it, or closes the popup.
//
//   RewardsConfirmPopup::showReward("MainBase", GameStateID::UI_Main_Shop, result.dispatchedRewards);
#include <variant>

#include "gameui/icons/rewardicons.h"
#include "ui/panel/panel.h"

namespace Tavik {

class RewardsConfirmPopup final : public PopupPanelElement {
public:
    MEMBER_ENUM(HeaderType, std::int32_t, None, Reward, Result);
    static constexpr auto PATH = "UI/MainBase/Popup/RewardsConfirmPopup";
    static constexpr int PAGE_SIZE = 20;
    static constexpr float SECONDS_PER_ICON = 0.2f;

    using AnyRewards = std::variant<List<RewardRecord>, Rewards>;

    ~RewardsConfirmPopup() override { cancelPopIns(); }

    static RewardsConfirmPopup& show(const std::string& groupName, const StateID& stateId);
    static RewardsConfirmPopup& showReward(const std::string& groupName, const StateID& stateId,
                                           const List<RewardRecord>& rewards);
    // The same, but it says "Result" above them.
    static RewardsConfirmPopup& showResult(const std::string& groupName, const StateID& stateId,
                                           const AnyRewards& rewards);

    void setHeaderType(HeaderType type);  // Reward again after each hide
    void setRewards(const List<RewardRecord>& rewards);
    void setRewards(const Rewards& rewards);
    void hidePanel() override;

    ButtonElement blocking{*this, "blocking"}, btnConfirm{*this, "btnConfirm"};
    AnimationElement headerElement{*this, "headerElement"};
    RewardSquareIconElementListNew rewardList{*this, "rewardList"};

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void showFirstPage(AnyRewards rewards);
    void showNextPage();
    void onItemSet(SquareIconElementNew& icon);
    void onConfirmClick();
    void skipPopIns();
    void cancelPopIns();

    AnyRewards _rewards;
    int _nextReward = 0;    // the first of the next page
    int _arrivedIcons = 0;  // of this page
    std::vector<TaskCancelAction> _popIns;
};

}
