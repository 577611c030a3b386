#pragma once
// One place in a team: the card of who holds it, with his attack, or the look of an empty or a locked place.
#include "gameui/cards/characterdisplay.h"

namespace Tavik {

class TeamMemberCardUI : public UIElement {
public:
    using OnSelectClicked = Callback<int>;

    explicit TeamMemberCardUI(int index) : TeamMemberCardUI({}, {}, index) {}
    TeamMemberCardUI(Parent parent, std::string_view path, int index);

    const int index;
    UIElement selectedMark{*this, "selectedMark"};
    ButtonElement selectButton{*this, "selectButton"};
    UIElement lockState{*this, "lockState"};
    CharacterDisplayUIElement characterDisplay{*this, "characterDisplay"};
    TextElement characterAttackText{*this, "teamAttack"};
    StateControlElement<std::string> editState{*this, "editState"}, mergeState{*this, "mergeState"};
    UIElement newTag{*this, "newTag"}, upgradeTag{*this, "upgradeTag"}, noticeTag{*this, "noticeTag"};

    Ref<RectTransform> rectHandle;    // of the portrait, once a view shows it: tutorials point there
    OnSelectClicked onSelectClicked;  // is told the index

    bool blocked() const { return !mergeState.currentState().empty(); }
    void onClick();  // nothing while it is blocked

    void setEmpty();
    void setAsLocked();
    void setLock(bool isLocked) { lockState.setEnabled(isLocked); }
    void setSelect(bool isSelected) { selectedMark.setEnabled(isSelected); }
    void setBlock(bool isBlocked) { mergeState.setCurrentState(isBlocked ? "blackBlock" : ""); }
    void setAtk(float attack);

    void setAlpha(float alpha) { characterDisplay.setAlpha(alpha); }
    void clearIcon();
    void setIcon(const std::string& spriteName) { characterDisplay.setIcon(spriteName); }
    void setIcon(const Ptr<Sprite>& sprite) { characterDisplay.setIcon(sprite); }
    void setName(const std::string& name) { characterDisplay.setName(name); }
    void setType(CharacterCardType cardType, CharacterUltimateType ultType) {
        characterDisplay.setType(cardType, ultType);
    }
    void setRare(const std::string& state) { characterDisplay.setRarity(state); }
    void setCharacterRecord(const CharacterRecord& record) { characterDisplay.setRecord(record); }
};

}
