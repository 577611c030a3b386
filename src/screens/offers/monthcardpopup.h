/*
 * Declares the data of the page, the element that draws one card, and the popup that holds two
 * such elements. The data is a snapshot, so a card's time left and state change on screen only
 * when a new description is drawn. The element knows nothing of purchases: the action of its
 * button is handed in through setPurchaseCallback.
 */
#pragma once
// The two month cards. Each has one button, which buys the card or claims today's reward.
//
//   SubscriptionService::UI::showMonthCardPopUp();
#include "gameui/icons/rewardicons.h"
#include "mainbase/offers/subscriptionservice.h"
#include "screens/offers/offerbutton.h"
#include "ui/panel/panel.h"

namespace Tavik {

struct MonthCardPageDisplayDesc {
    struct MonthCard {
        using ButtonState = OfferButtonState;

        // The productId ties the card to its table rows and its subscription record. An empty
        // priceIcon marks a price in money.
        std::string title, productId, price, priceIcon;
        TimeSpan remainTime;  // none while it is not in effect
        // Lines from the subscription table; setRewardDesc adds one more when rewards_adsFree is
        // set.
        List<std::string> rewardDesc;
        bool rewards_adsFree = false, showStackWithOtherDisclaimer = false;
        // Starts as Purchase, the first enumerator, which is what a card not in effect needs.
        ButtonState buttonState{};
        SquareIconDisplayInfo_Item purchaseRewardIconDisplay, dailyRewardIconDisplay;
    };
    // An empty optional means that the card could not be described, and its element is disabled.
    std::optional<MonthCard> normalCard, superCard;
};

class MonthCardElement final : public UIElement {
public:
    using MonthCard = MonthCardPageDisplayDesc::MonthCard;
    using UIElement::UIElement;

    // Empty until the first setDisplay, which must therefore come before a click is handled.
    std::string productId;

    void setDisplay(const MonthCard& card);
    void setButtonState(MonthCard::ButtonState state, const std::string& priceIcon,
                        const std::string& price) {
        showOfferButton(UIE_Button_Purchase, state, priceIcon, price);
    }
    void setRewardDesc(const MonthCard& card);
    // Replaces the click action; the callback gets this element, so one function can serve both
    // cards.
    void setPurchaseCallback(Callback<MonthCardElement&> callback);
    static std::string getRemainDayText(TimeSpan timeSpan);  // a day that has begun counts

private:
    TextElement UIE_Text_Title{*this, "UIE_Text_Title"}, UIE_Text_RemainDays{*this, "UIE_Text_RemainDays"};
    TextElement UIE_Text_Disclaimer{*this, "UIE_Text_Disclaimer"};
    PriceButtonElement UIE_Button_Purchase{*this, "UIE_Button_Purchase"};
    SquareIconElementNew UIE_SquareIcon_RewardPurchase{*this, "UIE_SquareIcon_RewardPurchase"};
    SquareIconElementNew UIE_SquareIcon_RewardDaily{*this, "UIE_SquareIcon_RewardDaily"};
    StaticUISequence<TextElement> UIE_List_RewardDesc{*this, "UIE_List_RewardDesc"};
};

class MonthCardFSPopUpUI final : public PopupPanelElement {
public:
    static constexpr auto PATH = "UI/MainBase/Popup/MonthCardFSPopup";
    // Set once, as its action stays the same, unlike the card buttons, whose action follows their
    // state.
    MonthCardFSPopUpUI() { UIE_Button_Back.setLeftClick({this, &MonthCardFSPopUpUI::goBack}); }

    static MonthCardFSPopUpUI& show(const std::string& groupName, const StateID& stateId);
    void setDisplay(const MonthCardPageDisplayDesc& desc);
    void goBack() { hidePanel(); }
    PanelType panelType() const override { return PanelType::FullScreen; }

private:
    ButtonElement UIE_Button_Back{*this, "UIE_Button_Back"};
    MonthCardElement UIE_MonthCard_Super{*this, "UIE_MonthCard_Super"};
    MonthCardElement UIE_MonthCard_Normal{*this, "UIE_MonthCard_Normal"};
};

// The service class only declares this struct; its definition here keeps the popup types out of
// what the service itself needs.
struct SubscriptionService::UI {
    static MonthCardFSPopUpUI& showMonthCardPopUp();
    // None, with an error in the log, for a card that the tables lack.
    static std::optional<MonthCardPageDisplayDesc::MonthCard> getMonthCardDesc(const std::string& productId);
};

}
