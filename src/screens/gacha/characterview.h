#pragma once
// The heroes' tab of the gacha page: a button for each group of banners, the banners of the chosen group to
// leaf through, and below them the costs and guarantees of the one in focus.
#include "reactive/clearbag.h"
#include "screens/gacha/adbutton.h"
#include "screens/gacha/background.h"
#include "screens/gacha/banneritem.h"
#include "ui/choice/carousel.h"

namespace Tavik {

class CharacterGachaView : public UIElement {
public:
    // A display group, which is the key of its title too, and the name of its picture.
    using Category = std::pair<std::string, std::string>;

    class CharacterGachaCategoryButtonElement final : public StateButtonElement<ActiveInactiveState> {
    public:
        explicit CharacterGachaCategoryButtonElement(int index);
        void set(const std::string& category, const std::string& gachaTabIconName);
        void setIsSelected(bool value);
        auto operator<=>(const CharacterGachaCategoryButtonElement& other) const {
            return index <=> other.index;
        }

        const int index;
        std::string gachaCategory;
        VoEvent<CharacterGachaCategoryButtonElement&> onSelect;
        SpriteElement inactiveBannerImage{*this, "inactiveBannerImage"},
            activeBannerImage{*this, "activeBannerImage"};
    };
    using CategoryButton = CharacterGachaCategoryButtonElement;

    CharacterGachaView(Parent parent, std::string_view path, GachaBackground& background);

    void show();
    void hide();
    void removeRegisteredEvent();  // when the page is left: all listeners end, its own and those on it
    void unregisterCurrencyDisplay();
    IVoEvent<GachaPurchaseRequest>& onGachaPurchaseClick() { return _onGachaPurchaseClicked; }
    GachaPurchaseButton& firstGachaPurchaseButton() { return gachaPurchaseButton_0; }

    // ---- Which banner

    // Makes the buttons, and chooses the first.
    void getCharacterCategoryList(const List<Category>& categoryList);
    void onGachaCategoryClick(CategoryButton& categoryButton);
    void setCharacterGachaList(const std::string& category);
    int selectedGachaIndex() const { return characterGachaItemList.selectedIndex(); }
    int maxGachaCount() const { return characterGachaItemList.Count(); }
    void changeToGachaIndex(int index);  // it stops at the first and at the last

    // ---- What it tells of that one

    void setGachaInfo(const VoGachaInfo& info);
    void setGachaEndDateLabel(bool show, const ZephGameEngine::DateTimeCondition* dateTimeCondition);
    void setGachaButtons(const VoGachaInfo& info);
    void setGachaGuaranteeCount(const VoGachaInfo& info) { gachaGuaranteeCounts.show(info); }
    void setGachaCurrencyDisplay(const List<GachaCostInfo>& gachaCostInfos);
    void refreshDisplay();  // after a draw

    StaticUISequence<CategoryButton> gachaCategoryList{*this, "gachaCategoryList"};
    CarouselElement<CharacterGachaItem> characterGachaItemList{*this, "characterGachaItemList", true};
    ButtonElement btnNextGacha{*this, "btnNextGacha"}, btnPrevGacha{*this, "btnPrevGacha"};
    UIElement gachaEndDate{*this, "gachaEndDate"};
    GuaranteeLines gachaGuaranteeCounts{*this, "gachaGuaranteeCounts"};
    AdButtonElement adButton{*this, "adButton"};
    UIElement adButtonRedDot{adButton, "dotIconRed"};
    GachaPurchaseButton gachaPurchaseButton_0{*this, "gachaPurchaseButton_0"},
        gachaPurchaseButton_1{*this, "gachaPurchaseButton_1"};
    RefreshLayoutGroupElement gachaPruchaseLayout{*this, "gachaPruchaseLayout"};
    StaticUISequence<ItemAmountUIElement> gachaCurrencyList{*this, "gachaCurrencyList"};

private:
    void addBanner(const Info<VoGachaInfo>& banner);
    void offerNothing();
    void offerAdvert(const VoGachaInfo& info);
    const VoGachaInfo* selectedBanner() const;  // none while no banner is open
    void onPurchaseClicked(GachaPurchaseRequest request);

    GachaBackground& _gachaBackground;
    CategoryButton* _curSelectedCategoryButton = nullptr;
    std::optional<GachaPurchaseRequest> _advertDraw;
    VoClearBag _clearEvents;
    VoEvent<GachaPurchaseRequest>& _onGachaPurchaseClicked =
        *VoEventExtension::createWithBag<GachaPurchaseRequest>(_clearEvents);
    RegistrationGroup _registrationGroup, _gachaDisplayRegistrationGroup, _categoryButtonRegistrationGroup;
};

}
