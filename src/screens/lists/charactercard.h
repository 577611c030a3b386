#pragma once
// A character's card in a list or on a merge screen, with all that can lie over it. Its view is
// UI/MainBase/Lists/CharacterCard. A new one is hidden until somebody enables it.
#include "gameui/cards/characterdisplay.h"
#include "runtime/transform.h"

namespace Tavik {

class CharacterListCardUI : public CanvasGroupElement {
public:
    using OnClick = Callback<CharacterListCardUI&>;
    using OnSeen = Callback<std::string>;

    CharacterListCardUI(Parent parent = {}, std::string_view path = {}, int index = -1,
                        bool isTutorialCard = false);
    CharacterListCardUI(int index, bool isTutorialCard)
        : CharacterListCardUI({}, {}, index, isTutorialCard) {}
    void setDefaultProperties() override { setEnabled(false); }
    void resetView();

    int index = -1;       // of its record in the roster, wherever the card lies; -1 after a reset
    int sortedOrder = 0;  // the lowest comes first
    void setIndex(int value) { index = value; }

    OnClick onSelectClicked, onLongPressed;
    OnSeen onSeen;                  // is told the key of a new character that has come into view
    Ref<RectTransform> rectHandle;  // of the portrait; only tutorial cards keep it

    // ---- The mark of a team member, which says "in", "main", "kick" or "swap"

    void setEquipment(bool isInTeam) { editState.setEnabled(isInTeam); }
    bool isEquipping() const { return editState.enabled(); }
    void setState(const std::string& name);  // an empty one takes the mark away
    const std::string& state() const { return editStateControl.currentState(); }

    // ---- Chosen, or not to be had

    void setSelected(bool isSelected) { selectedMark.setEnabled(isSelected); }
    void setSelected(const std::string& selectType);  // dims and ticks it
    void setSelected(const char* selectType) { setSelected(std::string(selectType)); }
    void setBlocker(bool isBlocked) { setMergeState(isBlocked ? "blackBlock" : ""); }
    bool isBlocked() const { return mergeState.currentState() == "blackBlock"; }
    void setMergeState(const std::string& name) { mergeState.setCurrentState(name); }

    // ---- Tags and texts

    void setNew(bool isNew) { newTag.setEnabled(isNew); }
    void setUpgradable(bool isUpgradable) { upgradeTag.setEnabled(isUpgradable); }
    void disableTagIcon();
    void setMessage(std::string_view text) { setProperty("message", text); }
    void setSkillId(std::string_view id) { setProperty("skillId", id); }

    UIElement selectedMark{*this, "selectedMark"};
    ButtonElement selectButton{*this, "selectButton"};
    UIElement emptyView{*this, "emptyView"};
    CharacterDisplayUIElement characterDisplay{*this, "characterDisplay"};
    StateControlElement<std::string> lockPart{*this, "lockPart"};
    ColorElement lockColor{lockPart, ""};
    SpriteElement editState{*this, "editState"};
    StateControlElement<std::string> editStateControl{editState, ""};
    StateControlElement<std::string> mergeState{*this, "mergeState"}, tick{mergeState, "tick"};
    UIElement newTag{*this, "newTag"}, upgradeTag{*this, "upgradeTag"}, noticeTag{*this, "noticeTag"};

private:
    void reportSeen(const Sender& sender);
};

struct CharacterListCardUIExtension {
    static void setCharacterRecord(CharacterListCardUI& card, const CharacterRecord& record, bool skipTag);
    // Without a row the card is reset.
    static void setCharacterCardInfo(CharacterListCardUI& card, const Info<CharacterCardInfo>& info);
};

}
