#pragma once
// The gear tab of the gacha page: a block for each group of banners, with a card for each that is open.
#include "screens/gacha/banneritem.h"

namespace Tavik {

class GearGachaView : public UIElement {
public:
    // It passes on what is tapped on its cards.
    class GachaGroupElement : public UIElement {
    public:
        // The first of them tells when the group ends, also while it is not open itself.
        void setGachaDisplays(const VoGachaInfo::Manager::Banners& gachaDisplayInfos);
        void setHeaderText(const std::string& header) { setProperty("GachaHeaderText", header); }
        void refreshGachaItems();

        VoEvent<GachaPurchaseRequest> onGachaPurchase;
        VoEvent<GachaItemBase&> onInfoClick, onGachItemInfoClick;

        StaticUISequence<GearGachaItem> UIE_ListView_GachaItem{*this, "UIE_ListView_GachaItem"};
        UIElement UIE_ShopProductGroup_timer{*this, "UIE_ShopProductGroup_timer"};

    private:
        void addCard(const Info<VoGachaInfo>& banner);
        RegistrationGroup _regGp;
    };

    using UIElement::UIElement;

    void show();
    void hide();
    void initGearGachaList();  // with the banners that are open now
    void refreshGachaItems();  // their costs and guarantees, after a draw

    IVoEvent<GachaPurchaseRequest>& onGachaPurchaseClick() { return _onGachaPurchaseClicked; }

    StaticUISequence<GachaGroupElement> gearGachaItemList{*this, "gearGachaItemList"};

private:
    void addGroup(const VoGachaInfo::Manager::Banners& banners);
    void onGachaPurchase(const GachaPurchaseRequest& request) { _onGachaPurchaseClicked.fire(request); }
    static void onInfoClick(GachaItemBase& data);          // opens the rates
    static void onGachItemInfoClick(GachaItemBase& data);  // and the gear that the banner features

    VoEvent<GachaPurchaseRequest> _onGachaPurchaseClicked;
    RegistrationGroup _gachaItemRegistrationGroup;
};

}
