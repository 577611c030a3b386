#pragma once
// A banner as a card: its picture, buttons for its rates and for what it features, and its first two ways to
// draw. The cards only report taps.
#include "screens/gacha/purchasebutton.h"
#include "ui/element/sequence.h"
#include "ui/widgets/refreshlayout.h"

namespace Tavik {

// When the banner ends, in the device's time: "05/03/2027 (9:07PM)". Empty for one that stays.
std::string endDateOf(const VoGachaInfo& banner);
std::string endDateOf(const ZephGameEngine::DateTimeCondition& period);

// Gives the button one of the banner's ways to draw, or hides it where there are fewer.
void offerDraw(GachaPurchaseButton& button, const VoGachaInfo& banner, int option, bool showAds);

// Two lines that tell in how many draws a banner's guarantees are due.
struct GuaranteeLines : StaticUISequence<UIElement> {
    GuaranteeLines(Parent parent, std::string_view path) : StaticUISequence(parent, path) { initSequence(2); }
    void show(const VoGachaInfo& banner);
};

class GachaItemBase : public UIElement {
public:
    GachaItemBase();

    virtual void setGachaDisplayInfo(const Info<VoGachaInfo>& info);
    void setGachaPurchaseButton(const VoGachaInfo& info);
    void refreshItem() { setGachaDisplayInfo(_gachaInfo); }
    const Info<VoGachaInfo>& gachaInfo() const { return _gachaInfo; }

    // Taps for its rates, for what it features, and for a draw.
    IVoEvent<GachaItemBase&>& onInfoClick() { return _onInfoClicked; }
    IVoEvent<GachaItemBase&>& onGachItemInfoClicked() { return _onGachItemInfoClicked; }
    IVoEvent<GachaPurchaseRequest>& onGachaPurchaseClick() { return _onGachaPurchaseClicked; }

    SpriteElement bannerImage{*this, "bannerImage"};
    ButtonElement infoButton{bannerImage, "infoButton"},
        gachaItemInfoButton{bannerImage, "gachaItemInfoButton"};
    StaticUISequence<GachaPurchaseButton> gachaPruchaseButtons{*this, "gachaPruchaseButtons"};
    RefreshLayoutGroupElement gachaPruchaseLayout{*this, "gachaPruchaseButtons"};

private:
    void onPurchaseClicked(GachaPurchaseRequest request);

    VoEvent<GachaItemBase&> _onInfoClicked, _onGachItemInfoClicked;
    VoEvent<GachaPurchaseRequest> _onGachaPurchaseClicked;
    RegistrationGroup _registrationGroup;
    Info<VoGachaInfo> _gachaInfo;
};

class CharacterGachaItem final : public GachaItemBase {
public:
    void setGachaDisplayInfo(const Info<VoGachaInfo>& info) override;
    void setEndDate(const std::string& desc);

    UIElement gachaEndDate{bannerImage, "gachaEndDate"};
};

class GearGachaItem final : public GachaItemBase {
public:
    void setGachaDisplayInfo(const Info<VoGachaInfo>& info) override;
    void setGachaGuaranteeCount(const VoGachaInfo& info) { gachaGuaranteeCounts.show(info); }

    GuaranteeLines gachaGuaranteeCounts{*this, "gachaGuaranteeCounts"};
};

}
