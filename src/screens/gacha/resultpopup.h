#pragma once
// Shows what a draw has brought: a chest opens, the heroes step out one by one, and at last they stand
// together above a button that draws again.
//
//   GachaCharacterResultPopup::show(MAIN_BASE, stateId).showResult(result, request);
//
// For gear only the chest is played: foretell, setOpenBoxFinishCallback, playOpenGachaAnime.
#include "screens/gacha/purchasebutton.h"
#include "screens/gacha/reveal.h"
#include "ui/panel/panel.h"

namespace Tavik {

class GachaCharacterResultPopup final : public PopupPanelElement {
public:
    GachaCharacterResultPopup();
    static GachaCharacterResultPopup& show(const std::string& groupName, const StateID& stateId);
    PanelType panelType() const override { return PanelType::FullScreen; }
    void hidePanel() override;

    void showResult(const GachaService::GachaResult& result, const GachaPurchaseRequest& request);
    // Offers that way to draw once more. Without it in the banner, there is no such button.
    void setCost(const std::string& gachaInfoId, const std::string& gachaCostId,
                 const ProductCost& productCost);

    void foretell(const Rewards& rewards) { openGachaAnim.foretell(rewards); }
    // For one opening.
    void setOpenBoxFinishCallback(Callback<> cb) { _openBoxFinishCallback = std::move(cb); }
    void playOpenGachaAnime();
    bool isRevealing() const { return enabled() && !gachaCharacterResult.enabled(); }

    // Its listeners end with the next hide.
    IVoEvent<GachaPurchaseRequest>& onGachaPurchaseClick() { return _onGachaPurchaseClicked; }
    IVoEvent<>& cutsceneFinishEvent() { return _cutsceneFinishEvent; }  // the last hero has been seen

    const std::string& gachaInfoId() const { return _purchaseRequest.gachaInfoId; }
    const std::string& gachaCostId() const { return _purchaseRequest.costInfo.id; }
    const ProductCost& productCost() const { return _purchaseRequest.getCostProduct(); }
    Ref<RectTransform> resultCloseBtnTransform() const { return gachaCharacterResult.closeButtonRectHandle; }

    GachaChestElement openGachaAnim{*this, "GachaAnimUI"};
    NewCharacterAnimUIElement newGachaNormalCharacter{*this, "GachaNewNormalCharacter"},
        newGachaSpecialCharacter{*this, "GachaNewSpecialCharacter"};
    GachaCharacterResultElement gachaCharacterResult{*this, "GachaCharacterResult"};
    ItemAmountUIElement productCostItemDisplay{gachaCharacterResult, "gem"};
    GachaPurchaseButton gachaPurchaseButton{gachaCharacterResult, "UI_common_popup_button"};

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void clearStage();
    void passOverAdvert();
    void showCutscene();
    void onNewCharacterCutsceneConfirm();
    void onPurchaseClicked(GachaPurchaseRequest request);

    Rewards _heroes;
    int _characterShowPivot = 0;  // which of them is revealed
    GachaPurchaseRequest _purchaseRequest;
    Callback<> _openBoxFinishCallback;
    VoEvent<> _cutsceneFinishEvent;
    VoEvent<GachaPurchaseRequest> _onGachaPurchaseClicked;
};

}
