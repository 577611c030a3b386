/*
 * Declares the popup together with DisplayDesc, the plain data it draws, so that whoever gathers
 * the data needs to know nothing of the controls. A caller opens the popup with show and fills it
 * with setDisplay. The popup keeps its own copy of the data, the open category and the handle of
 * its timer task between calls.
 */
#pragma once
// The bargains of the day, the week and the month, below the rewards for buying some on many days.
#include "screens/shop/productgroup.h"
#include "ui/controls/busybutton.h"
#include "ui/panel/panel.h"
#include "ui/text/timers/timertext.h"

namespace Tavik {

class DiscountShopFSPopup final : public PopupPanelElement {
public:
    struct DisplayDesc {
        struct ProgressDesc {
            MEMBER_ENUM(ClaimState, std::int32_t, Normal, Claimed, Claimable);

            // The infoIdx is what a claim is made with; the day count is compared with
            // currentShopProgress.
            int infoIdx = 0, requiredPurchaseDayCount = 0;
            // The row draws only the first of these, and an empty icon if there are none.
            Rewards rewards;
            ClaimState claimState{};
        };
        struct ShopDesc {
            // Must be on the same clock as DateTimeUtil::nowDateTime, which is subtracted from it
            // to get the time left.
            DateTime refreshTimeLocal;
            CategorizeProductInfos products;
        };

        std::uint32_t currentShopProgress = 0;  // days of this month with a purchase
        List<ProgressDesc> progressDesc;        // the milestones
        // The tab table in the source file points at these members, so another shop needs a row
        // there and a button in _tabs as well.
        ShopDesc dailyShop, weeklyShop, monthlyShop;
    };

    class ProgressPanelElement final : public UIElement {
    public:
        using UIElement::UIElement;
        // The user data of each icon is its milestone's infoIdx.
        void setPurchaseProgress(const DisplayDesc& desc, SquareIconElementNew::IconCallback onRewardClick);

    private:
        RewardSquareIconElementListNew UIE_ProgressRewardList{*this, "UIE_ProgressRewardList"};
        SimpleBar UIE_Fill_ProgressBar{*this, "UIE_Fill_ProgressBar"};
    };

    static constexpr auto PATH = "UI/MainBase/Popup/DiscountShopFSPopup";
    DiscountShopFSPopup();
    // The repeating task captures this, so it must not outlive the popup.
    ~DiscountShopFSPopup() override { _refreshTask.dispatch(); }

    static DiscountShopFSPopup& show(const std::string& groupName, const StateID& stateId);
    void setDisplay(const DisplayDesc& desc, VoProduct::Category category);
    void refreshDisplay();  // from the shop's service, on the same tab
    void onSaleGroupTabClicked(VoProduct::Category category);
    void goBack() { hidePanel(); }

    void hidePanel() override;
    PanelType panelType() const override { return PanelType::FullScreen; }

private:
    void switchSaleGroup(VoProduct::Category category);
    void setShopRefreshTime(DateTime refreshTime);
    void onProductSelected(ShopProductElement& card);
    void onProgressRewardClicked(SquareIconElementNew& icon);
    void onPreviewItemClicked(SquareIconElementNew& icon) { showRewardPreview(*this, icon); }

    ButtonElement backButton{*this, "backButton"};
    ProgressPanelElement UIE_PurchaseProgress{*this, "UIE_PurchaseProgress"};
    ShopProductGroupElement UIE_SaleGroup{*this, "UIE_SaleGroup", VoProduct::Category::DiscountShop_Daily};
    // The constructor and switchSaleGroup loop over the rows of the tab table, so there must be at
    // least as many buttons as rows.
    BusyButtonElement _tabs[3]{{*this, "UIE_Button_TabDaily", 0, 0},
                               {*this, "UIE_Button_TabWeekly", 1, 0},
                               {*this, "UIE_Button_TabMonthly", 2, 0}};
    TimerTextElement UIE_Timer_Refresh{*this, "UIE_Timer_Refresh"};
    TextElement _gems{*this, "gems"};  // the popup covers the top bar

    DisplayDesc _currentDesc;
    // Written by switchSaleGroup alone, and read by refreshDisplay to stay on the same tab.
    VoProduct::Category _currentCategory = VoProduct::Category::DiscountShop_Daily;
    TaskCancelAction _refreshTask;
};

}
