/*
 * Runs the merging of heroes on a full-screen popup: one hero becomes the core, others fill up to
 * two material slots, and a confirmed merge is saved and celebrated. Taps and roster changes lead
 * to resetSelected or showMaterials, which redraw the upper part and then put the list in order
 * again. The list itself is filled asynchronously by fillList. Each confirmation popup is held by
 * a pointer while it is open, which also keeps a second one from being opened. Callbacks such as
 * updateQuickMergeButtonDot use _mergeFsPopup untested, so deactivate has to unregister them
 * before it clears that pointer.
 */
#include "screens/heroes/mergeinteractor.h"

#include <algorithm>
#include <climits>

#include "gameui/loading/miniloadingui.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "screens/heroes/cardview.h"
#include "screens/heroes/mergeconfirmpopup.h"
#include "screens/heroes/mergepopup.h"
#include "screens/heroes/quickmergepopup.h"
#include "screens/router/popups.h"

namespace Tavik {

// NOBODY and places past the end give an empty record, so callers can ask isValid() instead of
// testing the index.
CharacterRecord CharacterMergeInteractor::characterAt(int index) const {
    return index >= 0 && index < std::ssize(_characters) ? _characters[index] : CharacterRecord();
}

List<CharacterRecord> CharacterMergeInteractor::selectedMaterials() const {
    return {characterAt(_selectedMaterialIndices[0]), characterAt(_selectedMaterialIndices[1])};
}

CharacterUpgradeConfig CharacterMergeInteractor::nextStep() const {
    return CharacterGradeConfigInfo::getNextGradeConfig(getSelected().grade);
}

// Asked for NOBODY, it finds the first free slot: {-1, 7} gives 0, {5, -1} gives 1, and {5, 7}
// gives -1.
int CharacterMergeInteractor::slotOf(int index) const {
    auto found = std::ranges::find(_selectedMaterialIndices, index);
    return found == _selectedMaterialIndices.end() ? -1 : int(found - _selectedMaterialIndices.begin());
}

// ---- coming and going

Future<bool> CharacterMergeInteractor::openPopupAsync(const CharacterRecord& characterRecord,
                                                      const StateID& currentState,
                                                      CharacterMergeFsPopup*& popup) {
    // Fails a future still open from an earlier call and drops its registrations, so that no event
    // is handled twice.
    deactivate();
    auto left = _left.emplace().future();
    // Only the address is kept, and the popups opened later read it, so the StateID must outlive
    // the screen.
    _currentState = &currentState;
    popup = _mergeFsPopup = &menuPopup<CharacterMergeFsPopup>();

    _sorter.reset();
    popup->setSortButtonText(_sorter.sortType);
    _mergeRegistrations += MainBaseServices::dormitory().dormitoryChangedObservable().register_(
        [this](const Ptr<DormitoryData>& data) { handleDormitoryChanged(*data); });
    // The core is looked up in _characters, which deactivate has emptied. He is found only if the
    // registration above has delivered the roster by now.
    if (characterRecord.isValid()) resetSelected(characterRecord);

    if (!popup->enabled()) popup->showPanel({}, currentState.value);
    listenToPopup();
    return left;
}

// Needed at each opening, since deactivate unregisters all of these and the popup clears events of
// its own when it hides.
void CharacterMergeInteractor::listenToPopup() {
    using Self = CharacterMergeInteractor;
    auto& popup = *_mergeFsPopup;
    auto& handles = _mergeRegistrations;
    handles += MainBaseServices::characterUpgrade().anyCharacterAbleToUpgrade().register_(
        {this, &Self::updateQuickMergeButtonDot});
    handles += _sorter.sortTypeChangedEvent.register_({this, &Self::handleSortChanged});
    handles += popup.sortButtonClickedEvent().register_([this] { _sorter.next(); });
    handles += popup.characterListCardSelectedEvent().register_({this, &Self::onListCardSelected});
    handles += popup.coreCardClickedEvent().register_({this, &Self::onCoreCardClicked});
    handles += popup.materialCardClickedEvent().register_({this, &Self::onMaterialCardClicked});
    handles += popup.mergeButtonClickedEvent().register_({this, &Self::onMergeButtonClicked});
    handles += popup.quickMergeButtonClickedEvent().register_({this, &Self::onQuickMergeButtonClicked});
    handles += popup.backButtonClickedEvent().register_({this, &Self::onBackButtonClicked});
    handles += popup.panelHidEvent().register_({this, &Self::leave});  // by somebody else
}

void CharacterMergeInteractor::onBackButtonClicked() {
    if (getSelected().isValid()) return resetSelected({});
    leave();
}

// The answer comes last, since who hears it may open the screen again.
void CharacterMergeInteractor::leave() {
    // deactivate sets _mergeFsPopup to null, so the popup is kept in a reference for the steps
    // after it.
    auto& popup = *_mergeFsPopup;
    // Taken out first, or deactivate would reject the very future that is resolved below.
    auto left = std::exchange(_left, std::nullopt);
    deactivate();
    // The registrations are gone by now, so this hide does not lead back into leave.
    if (popup.enabled()) popup.hidePanel();
    popup.resetView();
    popup.characterList.setCharacterListAsync(std::nullopt);
    left->resolve(false);
}

// The confirmation popups are let go of here, not hidden. The promise is rejected last, when the
// fields are already reset, so that a listener who opens the screen again does not have his new
// state wiped.
void CharacterMergeInteractor::deactivate() {
    _mergeRegistrations.unregister();
    handleConfirmMergePopupHid();
    handleQuickMergePopupHide();
    _mergeFsPopup = nullptr;
    _characters.clear();
    _selectedIndex = NOBODY;
    if (auto left = std::exchange(_left, std::nullopt)) left->reject("CharacterMergeInteractor reset");
}

// ---- the list

void CharacterMergeInteractor::handleDormitoryChanged(const DormitoryData& data) {
    // gradeAll sets this flag, and sends one notification itself when it has cleared it.
    if (_isQuickMerging) return;
    _characters.assign(data.characters().begin(), data.characters().end());
    // The same place may belong to another hero in the new roster, so the old choice cannot be
    // kept.
    resetSelected({});
    fillList();
}

// A long list takes some frames, in which the screen may be left or the roster change again.
void CharacterMergeInteractor::fillList() {
    if (!_mergeFsPopup) return;
    _mergeFsPopup->setCharacterListAsync(_characters).onSuccess([this](bool wasTaken) {
        // A list that was not taken is offered again later, with what _characters holds by then
        // rather than what was first handed over.
        if (!wasTaken) return void(NextFrame::execute([this] { fillList(); }, 1));
        if (!_mergeFsPopup) return;
        _mergeFsPopup->updateInTeamCharacter(
            ListExtensions::selectIndex(_characters, [](auto& hero) { return hero.inTeam(); }));
        // Puts the core's choice on the new cards and orders them, after the team has been marked.
        // Materials picked while the list was loading are dropped by this.
        resetSelected(getSelected());
    });
}

void CharacterMergeInteractor::handleSortChanged(RosterSorter::SortType sortType) {
    _mergeFsPopup->setSortButtonText(sortType);
    sortingCharacterList();
}

void CharacterMergeInteractor::updateQuickMergeButtonDot(bool value) {
    _mergeFsPopup->setQuickMergeButtonDotVisible(value);
}

// The numbers by which cards are ordered fall into three bands; within each, the sorter decides.
constexpr int BAND = INT_MAX / 3, MIDDLE_BAND = BAND, LAST_BAND = 2 * BAND;

// BAND is 715827882, so the bands start at 0, 715827882 and 1431655764. The sorter's number is
// capped at BAND, which makes the highest sum 2147483646: it cannot overflow, and stays below the
// INT_MAX given to cards without a hero.
void CharacterMergeInteractor::sortingCharacterList() {
    if (!_mergeFsPopup) return;
    auto step = nextStep();
    _mergeFsPopup->characterList.setSortedOrder([&](CharacterListCardUI& card) {
        if (card.index < 0 || card.index >= std::ssize(_characters)) return INT_MAX;
        return _selectedIndex == NOBODY ? arrangeAsCore(card) : arrangeAsMaterial(card, step);
    });
}

// Hands the order back unchanged, so that a caller can block a card and place it in one return.
static int block(CharacterListCardUI& card, int order) {
    card.setBlocker(true);
    card.disableTagIcon();
    return order;
}

// These two give a card its look, and tell its place. The team comes first, those who cannot rise last.
int CharacterMergeInteractor::arrangeAsCore(CharacterListCardUI& card) const {
    auto& hero = _characters[card.index];
    int order = std::min(_sorter.getSortOrder(hero), BAND);
    // Tested before the team, so a team member of the top grade goes to the last band too. With a
    // sorter's number of 500 he gets 1431656264, while a hero outside the team who can still rise
    // gets 715828382.
    if (hero.grade >= TOP_CHARACTER_GRADE) return block(card, LAST_BAND + order);
    card.setBlocker(false);
    card.setUpgradable(hero.isUpgradable);
    // The state "in" is written by updateInTeamCharacter, which therefore has to run before the
    // cards are ordered.
    return card.state() == "in" ? 0 : MIDDLE_BAND + order;
}

// Those who fit come first, then the core, the team, and the rest.
int CharacterMergeInteractor::arrangeAsMaterial(CharacterListCardUI& card,
                                                const CharacterUpgradeConfig& step) const {
    // One less than the team's number puts the core just before the team. A card that fits gets at
    // most 715827882 and so stays ahead of both.
    if (card.index == _selectedIndex) return block(card, LAST_BAND - 1);
    if (card.state() == "in") return block(card, LAST_BAND);
    auto &hero = _characters[card.index], &core = _characters[_selectedIndex];
    int order = std::min(_sorter.getSortOrder(hero), BAND);
    // The grade must match the step's cost exactly; a higher one does not fit either. Where the
    // step needs the same card, the cardId has to match as well.
    bool fits = hero.grade == step.costGrade && (!step.needSameCard || hero.cardId == core.cardId);
    if (!fits) return block(card, LAST_BAND + order);

    card.disableTagIcon();
    if (slotOf(card.index) >= 0)
        card.setSelected("material");
    else
        card.setBlocker(false);
    // The number is the same whether the card is chosen or not, so picking a material does not
    // move it in the list.
    return order;
}

// ---- choosing

void CharacterMergeInteractor::resetSelected(const CharacterRecord& core) {
    // An empty record, a hero not in the roster and one of the top grade all end as NOBODY, which
    // is why resetSelected({}) serves to clear the choice.
    auto found = std::ranges::find(_characters, core);
    bool canRise = found != _characters.end() && found->grade < TOP_CHARACTER_GRADE;
    _selectedIndex = canRise ? int(found - _characters.begin()) : NOBODY;
    _selectedMaterialIndices.fill(NOBODY);
    // The slots come first, because this call returns at once without a core.
    // applySelectedCharacter then empties the slot layout, and showMaterials takes the empty
    // layout as the sign to switch the merge button off.
    _mergeFsPopup->setupMaterialSlot(getSelected());
    _mergeFsPopup->applySelectedCharacter(getSelected());
    showMaterials();
}

void CharacterMergeInteractor::showMaterials() {
    _mergeFsPopup->applyMaterialCharacters(getSelected(), selectedMaterials());
    sortingCharacterList();
}

void CharacterMergeInteractor::onListCardSelected(int cardIndex, bool isEquipping) {
    if (cardIndex == _selectedIndex || !characterAt(cardIndex).isValid()) return;
    // A second tap on a chosen material takes it out again. Otherwise the first tap names the core
    // and later ones add materials, for which team members are passed over.
    if (int slot = slotOf(cardIndex); slot >= 0)
        onMaterialCardClicked(slot);
    else if (_selectedIndex == NOBODY)
        resetSelected(characterAt(cardIndex));
    else if (!isEquipping)
        setMaterial(cardIndex);
}

void CharacterMergeInteractor::setMaterial(int index) {
    auto step = nextStep();
    int slot = slotOf(NOBODY);
    // With a cost of one, {5, -1} has its free slot at 1, which is not below the cost, so a second
    // material is refused. The grade is not tested here: arrangeAsMaterial blocks cards of another
    // grade, and the popup passes on no taps from blocked cards.
    if (slot < 0 || slot >= step.costCount) return;
    if (step.needSameCard && characterAt(index).cardId != getSelected().cardId) return;
    _selectedMaterialIndices[slot] = index;
    showMaterials();
}

void CharacterMergeInteractor::onMaterialCardClicked(int slot) {
    // The other slot keeps its hero: {5, 7} becomes {-1, 7}, and the next pick goes into slot 0. A
    // slot outside the array makes at() throw.
    if (std::exchange(_selectedMaterialIndices.at(slot), NOBODY) != NOBODY) showMaterials();
}

void CharacterMergeInteractor::onCoreCardClicked(int) {
    if (_selectedIndex != NOBODY) resetSelected({});
}

// ---- one merge

void CharacterMergeInteractor::onMergeButtonClicked() {
    auto materials = selectedMaterials();
    auto canBeSpent = [](const CharacterRecord& hero) {
        return hero.isValid() && !hero.inTeam() && !hero.has(CharacterRecord::StatusFlag::Locked);
    };
    if (_mergeConfirmPopup || !getSelected().isValid()) return;
    // Empty slots are not valid and so do not count. A step that costs two needs both heroes to be
    // outside the team and unlocked.
    if (std::ranges::count_if(materials, canBeSpent) < nextStep().costCount) return;

    auto& popup =
        UIPanelElementManager::showPopupPanel<CharacterMergeConfirmPopup>(MAIN_BASE, *_currentState);
    _mergeConfirmPopup = &popup;
    popup.setInfo(getSelected());
    popup.setMaterialInfo(materials);
    _mergeConfirmRegistrations +=
        popup.confirmButtonClickedEvent().register_([this] { handleConfirmMergeButtonClicked(); });
    _mergeConfirmRegistrations +=
        popup.panelHidEvent().registerOnce([this] { handleConfirmMergePopupHid(); });
}

void CharacterMergeInteractor::handleConfirmMergeButtonClicked() {
    auto core = getSelected();
    // If the merge is refused, the popup stays open and the choice stands.
    if (!MainBaseServices::characterUpgrade().tryMergeAndSave(core, selectedMaterials())) return;
    _selectedIndex = MainBaseServices::dormitory().getDormmateIndex(core);  // the new roster has dropped him
    // Draws the risen hero as the next core with empty slots, or clears the choice if he has
    // reached the top grade.
    handlePopupClosed(true);
    _mergeConfirmPopup->hidePanel();
    RewardRecord risen(core.cardId, ProductRewardCommandType::GiveCharacter, /*count=*/1, core.grade,
                       /*level=*/1);
    _mergeFsPopup->celebration.ofMerge(*_currentState, {risen});
}

// Reached from the popup's hide event and from deactivate, so it must also work when no popup is
// open.
void CharacterMergeInteractor::handleConfirmMergePopupHid() {
    _mergeConfirmRegistrations.unregister();
    _mergeConfirmPopup = nullptr;
}

void CharacterMergeInteractor::handlePopupClosed(bool isConfirm) {
    if (isConfirm) resetSelected(getSelected());
}

// ---- many

void CharacterMergeInteractor::onQuickMergeButtonClicked() {
    if (_quickMergePopup) return;
    resetSelected({});
    // Kept in a field because the popup's rows refer to these sets by index until the player
    // confirms.
    _mergeList = MainBaseServices::characterUpgrade().findQuickMergeSet(nullptr, /*checkUsed=*/true);
    if (_mergeList.empty())
        return showMenuMessage(LocalizationKey{"ui_gear_merge_quick_merge_warning"}.localized());

    auto& popup = UIPanelElementManager::showPopupPanel<CharacterQuickMergePopup>(MAIN_BASE, *_currentState);
    _quickMergePopup = &popup;
    // Rows are numbered by the length of the list, so it must be empty for row 0 to stand for
    // _mergeList[0].
    popup.clearItems();
    for (auto& set : _mergeList) popup.addItem(set);
    _mergeQuickRegistrations +=
        popup.confirmButtonClickedEvent().register_([this] { handleConfirmQuickMergeButtonClicked(); });
    _mergeQuickRegistrations += popup.panelHidEvent().registerOnce([this] { handleQuickMergePopupHide(); });
}

// The sign of waiting gets a frame to appear in.
void CharacterMergeInteractor::handleConfirmQuickMergeButtonClicked() {
    MiniLoadingUI::instance().showPanel(false);
    NextFrame::execute(
        [this] {
            MiniLoadingUI::instance().hidePanel();
            gradeAll();
        },
        1);
}

void CharacterMergeInteractor::gradeAll() {
    if (!_quickMergePopup) return;  // closed since the tap, or this is the second of a double one
    List<CharacterMergeSet> sets;
    // The chosen sets are copied before the popup is hidden, because its hidePanel clears the
    // rows.
    for (auto& row : _quickMergePopup->detailListSeq)
        if (row.isToggleOn()) sets.push_back(_mergeList[row.index]);
    _quickMergePopup->hidePanel();
    if (sets.empty()) return;

    List<RewardRecord> risen;
    // Keeps handleDormitoryChanged from rebuilding the list in the middle of the merges. It must
    // be false again before notifyChanged, or this screen would keep the old roster.
    _isQuickMerging = true;
    MainBaseServices::characterUpgrade().tryQuickMergeAndSave(sets, risen);
    _isQuickMerging = false;
    // The service tells nobody, and the lists below this screen too still show those who are gone.
    playerSave().dormitory.notifyChanged();
    _mergeFsPopup->celebration.ofMerge(*_currentState, risen);
}

void CharacterMergeInteractor::handleQuickMergePopupHide() {
    _mergeQuickRegistrations.unregister();
    _quickMergePopup = nullptr;
}

}
