#pragma once
// Asks the player for one to five stars, once in the life of a save. Five lead to the store's review and to
// a gift of gems; the rating itself is kept nowhere.
#include "ui/element/sequence.h"
#include "ui/panel/animatedpopup.h"

namespace Tavik {

class RatingPopupUIPanel final : public AnimatedPopupPanelElement {
public:
    MEMBER_ENUM(UIState, std::int32_t, normal, thanks);
    static constexpr auto PATH = "UI/MainBase/Popup/ReviewPopupUI";
    static constexpr int STARS = 5;
    RatingPopupUIPanel();

    // None before the third run, and ever after it has been shown, whatever the answer was.
    static RatingPopupUIPanel* tryShow();

    void setRatingStar(int rating);  // lights the stars up to that index
    void clearRating() { setRatingStar(-1); }
    void onSubmit(bool confirm);
    void onClickedOk(const Sender&) { hidePanel(); }
    void hidePanel() override;

    StateControlElement<UIState> state{*this, ""};
    ButtonElement confirmButton{*this, "GoButton"}, laterButton{*this, "CancelButton"};
    ButtonElement okButton{*this, "okButton"};
    StaticUISequence<StateButtonElement<ActiveInactiveState>> starList{*this, "Stars"};

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void onReviewEnded(bool wasShown);

    bool _isReviewing = false;
};

}
