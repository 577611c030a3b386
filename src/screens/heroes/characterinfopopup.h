#pragma once
// A look at heroes that the player need not own, with all the skills that they can learn.
//
//   showMenuPopup<CharacterInfoPopup>().show(banner.pickupsId);
#include "gameui/cards/chibicard.h"
#include "gameui/icons/squareuiiconelement.h"
#include "gameui/roster/mainskill.h"
#include "gameui/roster/skillblock.h"
#include "ui/panel/panel.h"

namespace Tavik {

class CharacterInfoPopup final : public PopupPanelElement {
public:
    using Cards = List<Info<CharacterCardInfo>>;

    CharacterInfoPopup();
    void hidePanel() override;
    void onClickClose() { hidePanel(); }

    // Each shows the first, and of several a row of icons to choose from. Unknown ids are left out.
    void show(const Info<CharacterCardInfo>& info) { setCharacterSelectionList({info}); }
    void show(const List<std::string>& characterIds);
    void show(const Cards& characterInfos) { setCharacterSelectionList(characterInfos); }
    void setCharacterSelectionList(Cards characterInfos);

    void setInfo(const Info<CharacterCardInfo>& info);
    void setInfo(SquareUIIconElement& icon);

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void addChoice(const Info<CharacterCardInfo>& info);

    ButtonElement _closeButton{*this, "closeButton"}, _blocking{*this, "blocking"};
    MainSkillUIElement _weapon{*this, "mainSkillContainer"};
    SkillInfoListUIElement _skills{*this, "skillInfosContainer"};
    ChibiCardElement _chibi{*this, "chibi"};
    StaticUISequence<SquareUIIconElement> _choices{*this, "characterSelectionList"};
    RegistrationGroup _registrations;
};

}
