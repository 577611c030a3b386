/*
 * Dresses a single card and passes its taps, long presses and appearances on to the callbacks of
 * its owner. The constructor writes a full set of defaults, after which the extension functions
 * fill in a record and its card row. Where there is no row, the card goes back to its empty look.
 */
#include "screens/lists/charactercard.h"

#include "gameui/cards/characterdisplaybinder.h"

namespace Tavik {

// A view goes from card to card as its list scrolls, so every card sets every name.
CharacterListCardUI::CharacterListCardUI(Parent parent, std::string_view path, int index, bool isTutorialCard)
    : CanvasGroupElement(parent, path) {
    // Named with its class since a constructor cannot reach an override in a derived class anyway.
    CharacterListCardUI::setDefaultProperties();
    setInteractable(true);
    setMessage("");
    resetView();
    // This must follow resetView(), which sets the index to -1.
    setIndex(index);

    // The callbacks are looked up at the time of the tap, so an owner can set them after the card
    // is made, and one left empty is skipped.
    selectButton.setLeftClick([this] {
        if (onSelectClicked) onSelectClicked(*this);
    });
    selectButton.setCallback("leftLongPressCallback", [this] {
        if (onLongPressed) onLongPressed(*this);
    });
    characterDisplay.setCallback("seenCallback", [this](const Sender& sender) { reportSeen(sender); });
    characterDisplay.setCallback<Rect>("rectCallback", [this, isTutorialCard](const Sender& sender, Rect) {
        if (isTutorialCard) rectHandle = sender.as<RectTransform>();
    });
}

void CharacterListCardUI::resetView() {
    index = -1;
    characterDisplay.resetView();
    setState("");
    setSelected(false);
    setMergeState("");
    emptyView.setEnabled(false);
    setSkillId("");
    disableTagIcon();
}

void CharacterListCardUI::setState(const std::string& name) {
    editStateControl.setCurrentState(name);
    editStateControl.setEnabled(!name.empty());
}

// Text literals arrive through the overload for const char*, as they would else turn into true and
// pick the one for bool.
void CharacterListCardUI::setSelected(const std::string& selectType) {
    mergeState.setEnabled(!selectType.empty());
    // An empty type sets this state too, though it is hidden then. A card that was blocked is
    // therefore no longer reported as blocked.
    setMergeState("selected");
    tick.setCurrentState(selectType);
}

void CharacterListCardUI::disableTagIcon() {
    for (auto* tag : {&newTag, &upgradeTag, &noticeTag}) tag->setEnabled(false);
}

void CharacterListCardUI::reportSeen(const Sender& sender) {
    // Only the binder of the portrait counts as a sender here.
    if (!onSeen || !sender.as<CharacterDisplayBinder>()) return;
    // The record is read back from the display, since the card keeps no copy of it. A card without
    // a valid record reports nothing.
    auto shown = characterDisplay.getProperty<CharacterRecord>("setCharacterRecord");
    if (shown.isValid()) onSeen(shown.key);
}

void CharacterListCardUIExtension::setCharacterRecord(CharacterListCardUI& card,
                                                      const CharacterRecord& record, bool skipTag) {
    card.characterDisplay.setRecord(record);
    // The tags keep what they showed before; they are not cleared.
    if (skipTag) return;
    // Either kind of progress is enough for the one tag.
    card.setUpgradable(record.isUpgradable || record.isAbleToLevelUp);
    card.setNew(!record.isSeen());
}

void CharacterListCardUIExtension::setCharacterCardInfo(CharacterListCardUI& card,
                                                        const Info<CharacterCardInfo>& info) {
    if (info)
        card.characterDisplay.setCharacterCardInfo(*info);
    else
        card.resetView();
}

}
