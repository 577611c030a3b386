/*
 * Draws the merge screen and turns taps into events, which the interactor listens to. The state of
 * _slotLayout ties the upper part together: setupMaterialSlot sets it to one or two slots,
 * shownSlots picks the cards by it, and an empty state means that there is no core. For a new
 * core, setupMaterialSlot comes first, then applySelectedCharacter, then applyMaterialCharacters,
 * which also decides whether the merge button can be pressed. In the lower part, blocked cards
 * pass on no taps, so the look that the interactor gives a card also decides whether it can be
 * chosen.
 */
#include "screens/heroes/mergepopup.h"

#include "data/config/gamestyle.h"
#include "data/roster/characters/charactercardutil.h"
#include "screens/heroes/mergepreview.h"

namespace Tavik {

using Card = CharacterListCardUI;

// An empty slot shows the shadow of whom it wants: a card of that grade, with his face where only he will do.
static void showWanted(Card& slot, const CharacterRecord& core, const CharacterUpgradeConfig& step) {
    // A record made up for display, with an empty id and level 0; it stands for no hero in the
    // roster.
    CharacterRecord wanted("", core.cardId, /*getTime=*/0, /*level=*/0, step.costGrade);
    wanted.status = CharacterRecord::StatusFlag::Seen;
    slot.resetView();
    slot.characterDisplay.ultPart.setCurrentState(CharacterUltimateType::Unknown);
    if (step.needSameCard && !core.cardId.empty())
        CharacterListCardUIExtension::setCharacterCardInfo(slot,
                                                           CharacterCardInfo::manager().get(core.cardId));
    CharacterListCardUIExtension::setCharacterRecord(slot, wanted, /*skipTag=*/true);
    slot.characterDisplay.setAlpha(1);
    slot.setBlocker(true);
    // A slot that was filled before still has its tap handler, which would go on reporting taps on
    // the empty slot.
    slot.onSelectClicked = {};
    slot.setAlpha(1);
    slot.setEnabled(true);
}

// The cards and click handlers are set up once and last as long as the popup. What hidePanel
// clears are the listeners of the events, not this wiring.
CharacterMergeFsPopup::CharacterMergeFsPopup() {
    _oneSlot.addElement(0, /*isTutorialCard=*/false);
    for (int slot : {0, 1}) _twoSlots.addElement(slot, /*isTutorialCard=*/false);
    _backButton.setLeftClick(_backClicked);
    _sortButton.setLeftClick(_sortClicked);
    _mergeButton.setLeftClick(_mergeClicked);
    _quickMergeButton.setLeftClick(_quickMergeClicked);
    keepRectOf(_mergeButton, mergeButtonRect);
    keepRectOf(_backButton, backButtonRect);
    selectedCharacterCard.onSelectClicked = [this](Card& core) { _coreCardClicked.fire(core.index); };
    _listTaps = characterList.characterSelectedEvent().register_([this](Card& card, bool) {
        if (!card.isBlocked()) _listCardSelected.fire(card.index, card.isEquipping());
    });
    setSortButtonText(RosterSorter::SortType::Grade);
    resetView();
}

void CharacterMergeFsPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    characterListScroll.scrollToTop();
}

void CharacterMergeFsPopup::hidePanel() {
    // A refused hide leaves the listeners in place, so the screen goes on working.
    if (canHidePanelByBlockingArea) return;
    // Separate loops, since events with different arguments are different types and cannot share
    // one braced list. _backClicked is left out and keeps its listeners.
    for (auto* event : {&_sortClicked, &_mergeClicked, &_quickMergeClicked}) event->clear();
    for (auto* event : {&_coreCardClicked, &_coreCardSet, &_materialClicked}) event->clear();
    _listCardSelected.clear();
    PopupPanelElement::hidePanel();
}

// ---- above

void CharacterMergeFsPopup::resetView() {
    // The empty state tells applyMaterialCharacters that there are no slots to fill.
    _slotLayout.setCurrentState("");
    _cardSelectState.setCurrentState("unselected");
    selectedCharacterCard.resetView();
    upgradeToCharacterIcon.resetView();
    upgradeToCharacterIcon.setBlocker(true);
    for (auto* slots : {&_oneSlot, &_twoSlots})
        for (Card& slot : *slots) slot.resetView();
    for (auto* name : {"characterRarityText", "characterNameText"}) setProperty(name, "");
    setMergeButtonInteractable(false);
}

void CharacterMergeFsPopup::applySelectedCharacter(const CharacterRecord& character) {
    if (character.cardId.empty()) return resetView();
    auto& info = CharacterCardInfo::manager().get(character.cardId);
    // A cardId without card info is treated like no core at all.
    if (!info) return resetView();
    characterListScroll.scrollToTop();
    _cardSelectState.setCurrentState("selected");
    setProperty("characterRarityText", info->getRarityAsKey());
    setProperty("characterNameText", info->getLocalizedName());

    MergePreview preview(character);
    // Both stages write the same three properties, told apart by the prefix: the present level cap
    // goes to "LV", the one after the merge to "TO_LV".
    auto showStage = [this](const MergePreview::Stage& stage, Card& card, const std::string& prefix) {
        showPlainly(card, stage.record);
        topPartView.setProperty(prefix + "LV", formatText("{0:00}", stage.levelCap));
        topPartView.setProperty(prefix + "ATK", formatText("{0:00}", stage.attack));
        topPartView.setProperty(prefix + "HP", formatText("{0:00}", stage.hp));
    };
    showStage(preview.before, selectedCharacterCard, "");
    showStage(preview.after, upgradeToCharacterIcon, "TO_");

    auto skills = preview.skillChanges("+", "^");
    topPartView.setProperty("characterDescriptionText", skills);
    // The image is shown only if the step changes some skill, in the colour of the grade he rises
    // to.
    _gradeImage.setEnabled(!trimText(skills).empty());
    _gradeImage.setColor(GameStyle::GradeColor::getCharacterColor32(preview.after.record.grade));
}

void CharacterMergeFsPopup::setupMaterialSlot(const CharacterRecord& selected) {
    // The layout is left as it was; the applySelectedCharacter that follows resets it for an empty
    // record.
    if (selected.cardId.empty()) return;
    auto step = CharacterGradeConfigInfo::getNextGradeConfig(selected.grade);
    _requirement.setProperty("mat_require_count", toText(step.costCount));
    _requirement.setProperty("mat_require_grade", CharacterCardUtil::getGradeLocalizedName(step.costGrade));
    _requirement.setProperty("state", toText(CharacterCardUtil::getMainGrade_SingleDigit(step.costGrade)));
    // Must be set before shownSlots is asked, which chooses by this state. A cost of 1 gives
    // "one", any other cost "two".
    _slotLayout.setCurrentState(step.costCount == 1 ? "one" : "two");
    for (Card& slot : shownSlots()) showWanted(slot, selected, step);
}

void CharacterMergeFsPopup::applyMaterialCharacters(const CharacterRecord& selectedCard,
                                                    const List<CharacterRecord>& characters) {
    if (_slotLayout.currentState().empty()) return setMergeButtonInteractable(false);
    auto step = CharacterGradeConfigInfo::getNextGradeConfig(selectedCard.grade);
    bool areAllFilled = true;
    for (int i = 0; i < shownSlots().size(); ++i) {
        Card& slot = shownSlots()[i];
        // The list may be longer than the slots. With {hero, empty}, a step that costs one is
        // complete, while a step that costs two shows the wanted card in slot 1 and keeps the
        // button off.
        if (i < std::ssize(characters) && characters[i].isValid()) {
            showPlainly(slot, characters[i]);
            // The card's index is the slot here, not the place in the dormitory, because the tap
            // reports it as the slot to empty.
            slot.setIndex(i);
            slot.onSelectClicked = [this](Card& tapped) { _materialClicked.fire(int(tapped.index)); };
        } else {
            showWanted(slot, selectedCard, step);
            areAllFilled = false;
        }
    }
    setMergeButtonInteractable(areAllFilled);
}

auto CharacterMergeFsPopup::shownSlots() -> Slots& {
    return _slotLayout.currentState() == "one" ? _oneSlot : _twoSlots;
}

// ---- below

Future<bool> CharacterMergeFsPopup::setCharacterListAsync(List<CharacterRecord> list) {
    // The old selection is a place in the old list, so it is dropped before the new one goes in.
    characterList.setSelectedIndex(-1);
    return characterList.setCharacterListAsync(std::move(list), /*showLoading=*/true);
}

// The state "in" is what the interactor reads when it orders the cards, so this has to come before
// the sorting.
void CharacterMergeFsPopup::updateInTeamCharacter(const List<int>& characterIndices) {
    characterList.setInTeamCharIndices(characterIndices);
    for (auto& card : characterList) card->setState(card->isEquipping() ? "in" : "");
}

void CharacterMergeFsPopup::setMergeButtonInteractable(bool value) {
    _mergeButton.setInteractable(value);
    _mergeButton.setCurrentState(value ? ActiveInactiveState::active : ActiveInactiveState::inactive);
}

}
