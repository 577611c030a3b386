/*
 * Joins a panel to the view interface that the interactor works with. Values go down through the
 * setters to the child elements, and presses come up through the events of the level-up area,
 * which the popup hands out as its own. The layout flags given to show decide whether the currency
 * bars and that area are enabled.
 */
#pragma once
// One hero over the whole screen: his picture, his numbers and his skills, and the buttons that raise him.
// It only shows; CharacterCardInfoInteractor opens it for a hero that the player owns.
#include "flow/gamestateid.h"
#include "gameui/cards/chibicard.h"
#include "gameui/roster/mainskill.h"
#include "gameui/roster/skillblock.h"
#include "runtime/transform.h"
#include "screens/heroes/cardview.h"
#include "screens/parts/celebration.h"
#include "ui/panel/panel.h"

namespace Tavik {

// Its state tells which of the buttons are shown.
class LevelUpAreaLayout : public StateControlElement<std::string> {
public:
    LevelUpAreaLayout(Parent parent, std::string_view path);
    // The cost is in gold and exp is in essence, each followed by whether the player has enough.
    // One pair of flags serves both level-up buttons.
    void setLevelUpButtonState(int cost, bool enoughCostToLevelUp, int exp, bool enoughEssenceToLevelUp);

    VoEvent<> levelUpEvent, levelUpToMaxEvent, limitBreakEvent;
    Ref<RectTransform> levelUpButtonRect;  // of the one that goes as far as it can

private:
    // Private on purpose of the events above: presses are heard through those, and the state and
    // the costs are set through this class.
    ButtonElement _levelUpButton{*this, "levelUpButton"}, _levelUpToMaxButton{*this, "levelUpToMaxButton"};
    ButtonElement _limitBreakButton{*this, "limitBreakButton"};
};

// The panel manager deals with it as a PopupPanelElement, the interactor fills it through
// ICharacterCardInfoView.
class CharacterCardInfoFsPopup final : public PopupPanelElement, public ICharacterCardInfoView {
public:
    // Each option is a bit of its own so that they can be combined: 1 | 2 gives 3. A further one
    // would have to be 4.
    enum class LayoutOption : std::uint8_t { None = 0, ShowCurrencies = 1, ShowLevelUpArea = 2 };
    // A scoped enum has no | of its own, hence the casts through int. Being a friend, it is found
    // through its arguments, also outside the class.
    friend constexpr LayoutOption operator|(LayoutOption a, LayoutOption b) {
        return LayoutOption(int(a) | int(b));
    }
    static constexpr bool hasLayoutFlag(LayoutOption option, LayoutOption flag) {
        // Adding a flag that is already in changes nothing: 3 | 2 is 3, so the flag is set, but 1
        // | 2 is 3 and not 1, so it is missing. None counts as set in every option.
        return (option | flag) == option;
    }

    CharacterCardInfoFsPopup();
    static CharacterCardInfoFsPopup& show(LayoutOption layoutOption, const GameStateID& currentState);
    void hidePanel() override;  // not while `canHidePanelByBlockingArea` is set
    PanelType panelType() const override { return PanelType::FullScreen; }

    void setCurrencyBarEnable(bool enable);
    // Switches the area as a whole, while setLevelUpState chooses among the buttons inside it.
    void setLevelUpAreaEnable(bool enable) { _levelUpArea.setEnabled(enable); }

    // These events belong to the level-up area and live as long as the popup, so a listener must
    // let go before the popup is destroyed.
    IVoEvent<>& levelUpEvent() override { return _levelUpArea.levelUpEvent; }
    IVoEvent<>& levelUpToMaxEvent() override { return _levelUpArea.levelUpToMaxEvent; }
    IVoEvent<>& limitBreakEvent() override { return _levelUpArea.limitBreakEvent; }

    void setGoldCoin(std::int64_t amount) override;
    void setEssence(std::int64_t amount) override;
    void setInfo(const CharacterRecord& record) override;
    // The string is passed on as it is, so it has to match a state name of the area exactly.
    void setLevelUpState(const std::string& state) override { _levelUpArea.setCurrentState(state); }
    void setLevelUpButtonState(int cost, bool enoughCost, int exp, bool enoughEssenceToLevelUp) override {
        _levelUpArea.setLevelUpButtonState(cost, enoughCost, exp, enoughEssenceToLevelUp);
    }
    // Plays the same flash as a level-up, but without the celebration.
    void reactToCharacterLimitBreak() override { _flash.skipAndPlayAnimation("LEVEL_UP"); }
    void reactToCharacterLevelUp() override;

    // Where tutorials point.
    const Ref<RectTransform>& levelUpButtonRect() const { return _levelUpArea.levelUpButtonRect; }
    const Ref<RectTransform>& backButtonRect() const { return _backButtonRect; }

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void showPictures(const CharacterCardInfo& info);
    void showGrade(int grade);

    StateControlElement<std::string> _background{*this, ""};
    TextElement _rollingName{*this, "rollingCharacterName"}, _subGrade{*this, "UIE_Text_SubGrade"};
    UIElement _raritySign{*this, "UIE_Image_Rarity_S"};
    SpriteElement _standImage{*this, "characterStandImage"};
    ChibiCardElement _chibi{*this, "chibiContainer"};
    TextElement _gold{*this, "coinBar"}, _essence{*this, "essenceBar"};
    TextElement _hp{*this, "hpInfo_container"}, _attack{*this, "atkInfo_container"};
    MainSkillUIElement _weapon{*this, "mainSkillContainer"};
    SkillInfoListUIElement _skills{*this, "skillInfosContainer"};
    LevelUpAreaLayout _levelUpArea{*this, "UIE_Panel_LevelUp"};
    AnimationElement _flash{*this, "UIE_Anim_LevelUp"};
    Celebration _celebration{*this};
    ButtonElement _backButton{*this, "backButton"}, _squadButton{*this, "squadButton"};
    // Filled by keepRectOf in the constructor and handed out by backButtonRect().
    Ref<RectTransform> _backButtonRect;
};

}
