/*
 * Turns the roster and the team into marked and sorted cards, and taps on them into choices. A
 * change of the roster copies the records, fills the cards, reads the team as indices into that
 * copy, and then marks and orders the cards. Changes of team, slot or sort type join that chain
 * further down, and all end in updateCardState(). activate() has to come before
 * updateWhenViewShown(), and reset() undoes both. The last functions hold the rules for marks,
 * order and who may be chosen.
 */
#include "screens/lists/characterlistinteractor.h"

#include <algorithm>

#include "core/extensions.h"
#include "gameui/notices/compactmessagepopup.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"

namespace Tavik {

PlayerTeamService& CharacterListViewInteractor::getPlayerTeamService() {
    return MainBaseServices::playerTeam();
}
DormitoryService& CharacterListViewInteractor::getDormitoryService() { return MainBaseServices::dormitory(); }

void CharacterListViewInteractor::activate(ICharacterCardListUI& view, bool editMode) {
    _view = &view;
    _isEditMode = editMode;
    _seenNewCharacter = false;
    // The list stays hidden until handleListFilled() has marked and sorted it.
    list().setEnabled(false);

    auto& dormitory = getDormitoryService();
    auto& team = getPlayerTeamService();
    _registrations +=
        dormitory.dormitoryChangedObservable().register_([this](auto&) { handleDormitoryUpdated(); });
    _registrations += dormitory.dormmateChangedEvent()->register_(
        {this, &CharacterListViewInteractor::handleDormmateUpdated});
    _registrations += team.mainCharacterChangedObservable().register_([this](auto&) { handleTeamChanged(); });
    _registrations += team.supportCharacterChangedEvent().register_([this](auto&) { handleTeamChanged(); });
    _registrations += list().characterSelectedEvent().register_(
        {this, &CharacterListViewInteractor::handleCharacterSelected});
    _registrations +=
        list().characterSeenEvent().register_({this, &CharacterListViewInteractor::handleCharacterSeen});
}

void CharacterListViewInteractor::updateWhenViewShown(int selectedTeamPos) {
    if (!_view) return;
    // The label listens before the sorter is reset, so that it does not miss a change which the
    // reset announces.
    _sortLabel =
        _sorter.sortTypeChangedEvent.register_({_view, &ICharacterCardListUI::handleSortTypeChanged});
    _sorter.reset();
    updateInTeamIndices(selectedTeamPos);
}

void CharacterListViewInteractor::reset() {
    // The view goes first: methods that test it do nothing from here on, even if a popup or a
    // button still calls them.
    _view = nullptr;
    _teamMemberSlot.isReadyToSet = false;
    _filling.clear();
    _nextStep.dispatch();
    _characterCardSelectedEvent.clear();
    _sortLabel = {};
    _registrations.unregister();
    // Seen marks were set without saving, so they are written here in one go. The exchange makes a
    // second reset() save nothing.
    savePlayerDataIf(std::exchange(_seenNewCharacter, false));
}

// ---- following the roster

void CharacterListViewInteractor::handleDormitoryUpdated() {
    auto& roster = getDormitoryService().getAllDormmates();
    // The copy fixes what an index means for the cards, the team slots and the sorting until the
    // next change of the roster.
    _characters.assign(roster.begin(), roster.end());
    _nextStep.dispatch();
    // A roster that takes several frames would be seen half filled; one of 500 or fewer is done
    // within the call and needs no hiding.
    if (roster.size() > CharacterListElement::CARDS_PER_FRAME) list().setEnabled(false);
    _filling.setFuture(list().setCharacterListAsync(_characters, /*showLoading=*/true),
                       {this, &CharacterListViewInteractor::handleListFilled});
}

// A list that has refused is still being filled with an older roster, whose indices would name the wrong
// people.
void CharacterListViewInteractor::handleListFilled(bool wasAccepted) {
    // The team is read again because its slots hold indices, and a new roster may have shifted
    // them.
    readTeam();
    handleInTeamCharacterUpdated();
    // An accepted list is shown only after the marks and the order are in place. A refused one
    // starts the whole fill again with the roster of that moment, and does so until the earlier
    // fill has ended.
    _nextStep = NextFrame::execute(
        [this, wasAccepted] { wasAccepted ? list().setEnabled(true) : handleDormitoryUpdated(); }, 1);
}

void CharacterListViewInteractor::handleDormmateUpdated(
    const CollectionReplaceEvent<CharacterRecord>& change) {
    int index = indexOf(change.newItem);  // in the midst of a merge, that of the change is ahead of the cards
    if (index < 0) return;
    // The copy is renewed along with the card, since sorting and blocking read it. The card keeps
    // its place until the next updateCardState().
    _characters[index] = change.newItem;
    if (auto* card = list().findCard(index))
        CharacterListCardUIExtension::setCharacterRecord(*card, change.newItem, /*skipTag=*/false);
}

// Its tag stays until it is tapped or filled again; else it would be gone before it was ever drawn. It is
// stored when the list closes: a long roster would else write for each card that scrolls by.
void CharacterListViewInteractor::handleCharacterSeen(const std::string& recordKey) {
    _seenNewCharacter = true;
    getDormitoryService().setDormmateSeen(recordKey, true, /*save=*/false);
    int index = indexOf(getDormitoryService().getDormmate(recordKey));
    // Storing the mark can come back through handleDormmateUpdated(), which draws the tag from the
    // record that now counts as seen; so the tag is lit after that. The check for a negative index
    // matters because a search for -1 could hit a reset card.
    if (auto* card = list().findCard(index); card && index >= 0) card->setNew(true);
}

int CharacterListViewInteractor::indexOf(const CharacterRecord& character) const {
    // An invalid record, such as that of an empty team slot, is not searched for and gives -1.
    auto found = character.isValid() ? std::ranges::find(_characters, character) : _characters.end();
    return found == _characters.end() ? -1 : int(found - _characters.begin());
}

// ---- following the team

void CharacterListViewInteractor::readTeam() {
    // The flag is down while the slots are rewritten, and handleInTeamCharacterUpdated() raises it
    // once the cards have been marked to match.
    _teamMemberSlot.isReadyToSet = false;
    for (int position = 0; position < TeamMemberSlot::TEAM_SIZE; ++position)
        _teamMemberSlot.setElementIndexToSlot(position,
                                              indexOf(getPlayerTeamService().getCharacter(position)));
    resetSelected();
}

// Who edits the team may have heard of the change before this one, so the marks do not wait for them.
void CharacterListViewInteractor::handleTeamChanged() {
    // This has to be read before readTeam(), which lowers the flag. If the cards had not been
    // marked yet, the pending fill will do it.
    bool wasReady = _teamMemberSlot.isReadyToSet;
    readTeam();
    if (wasReady && _isEditMode) handleInTeamCharacterUpdated();
}

void CharacterListViewInteractor::handleTeamMemberSelected(int selectedTeamPos) {
    // A locked slot leaves the present choice as it was and only brings up a message.
    if (getPlayerTeamService().isTeamSlotUnlocked(selectedTeamPos))
        return updateInTeamIndices(selectedTeamPos);
    CompactMessagePopup::showSystemMessage(VoPurchase::MessageType::TeamSlot_NotUnlocked, "MainBase");
}

void CharacterListViewInteractor::updateInTeamIndices(int pos) {
    // Any negative position becomes -1, for no slot. If slot 1 holds the character with index 7,
    // position 1 gives 7 as the second value; an empty slot gives -1.
    _selectedTeamPos = std::max(pos, -1);
    _selectingTeamIndex = pos < 0 ? -1 : _teamMemberSlot.getIndex(pos);
    handleInTeamCharacterUpdated();
}

void CharacterListViewInteractor::handleInTeamCharacterUpdated() {
    if (!_view) return;
    // The order of these steps matters: setCardState() touches only cards that are already marked
    // as team members, and members are also sorted by that mark.
    list().setInTeamCharIndices(_teamMemberSlot.indices());
    _teamMemberSlot.isReadyToSet = true;
    updateCardState();
}

void CharacterListViewInteractor::updateCardState() {
    if (!_view) return;
    int leader = _teamMemberSlot.getLeaderSlotIndex();
    // One entry for each slot, in the order of the slots and with empty text for an empty one,
    // because checkIfCanBeSelected() compares by position.
    auto persons = ListExtension::map(_teamMemberSlot.indices(), [this](int index) {
        return ArrayExtension::isValidIndex(_characters, index) ? _characters[index].getPersonalId() : "";
    });
    list().setCardState([&](CharacterListCardUI& card) {
        return cardStateSelect(card.index, _selectedTeamPos, _selectingTeamIndex, leader, _isEditMode);
    });
    // Sorting also refreshes the blocking, as orderSelector() sets it on each card with a valid
    // index.
    list().setSortedOrder([&](CharacterListCardUI& card) {
        return orderSelector(card, _characters, persons, _isEditMode, _selectedTeamPos, _selectingTeamIndex,
                             leader, _sorter.sortType);
    });
}

// ---- what the player does

void CharacterListViewInteractor::handleCharacterSelected(CharacterListCardUI& card, bool isLongPress) {
    card.setNew(false);
    int index = card.index;
    // Outside edit mode a plain tap asks for the details, just like a long press.
    if (isLongPress || !_isEditMode) return _characterCardSelectedEvent.fire(index, true);

    if (_selectedTeamPos >= 0) {
        // The leader is already in the leader's slot, so the tap changes nothing and the slot
        // stays chosen.
        if (_selectedTeamPos == 0 && index == _teamMemberSlot.getLeaderSlotIndex()) return;
        _characterCardSelectedEvent.fire(index, false);
        // The choice is used up once the listeners have been told.
        resetSelected();
    } else if (!ArrayExtension::isValidIndex(_characters, index) || !_characters[index].inTeam()) {
        setSelectCard(index);
    } else if (selectingCardIndex == -1) {
        _characterCardSelectedEvent.fire(index, false);
        updateCardState();
    }
}

void CharacterListViewInteractor::setSelectCard(int index) {
    // A second tap on the same card lets it go: with 7 selected, 7 gives -1 and 4 gives 4.
    // Listeners are sent the -1 as well.
    selectingCardIndex = index == selectingCardIndex ? -1 : index;
    if (_view) list().setSelectedIndex(selectingCardIndex);
    // While the team slots are not ready, the selection is shown but not passed on.
    if (!_teamMemberSlot.isReadyToSet) return;
    _characterCardSelectedEvent.fire(selectingCardIndex, false);
    updateCardState();
}

void CharacterListViewInteractor::nextSortType() {
    _sorter.next();
    // Without a view this does nothing, yet the new sort type is kept.
    updateCardState();
}

void CharacterListViewInteractor::resetSortType() {
    _sorter.reset();
    updateCardState();
}

// ---- the rules

std::string CharacterListViewInteractor::cardStateSelect(int index, int selectedTeamPos, int teamIndex,
                                                         int leaderIndex, bool isEditMode) {
    bool isLeader = index == leaderIndex, isAtPosition = index == teamIndex;
    // With leader 3 and no slot chosen, card 3 is "main" and the other members are "in". With slot
    // 1 chosen and card 7 in it, 7 is "kick" and 3 is "swap". If slot 1 is empty, the index is -1
    // and 3 is "main" again.
    if (!isEditMode || (selectedTeamPos < 0 && !isLeader)) return "in";
    if ((teamIndex == -1 && isLeader) || (selectedTeamPos == 0 && isAtPosition)) return "main";
    return isAtPosition || selectedTeamPos < 0 ? "kick" : "swap";
}

int CharacterListViewInteractor::orderSelector(CharacterListCardUI& card, const Characters& characters,
                                               const PersonIds& teamPersons, bool isEditMode,
                                               int selectedTeamPos, int teamIndex, int leaderIndex,
                                               RosterSorter::SortType sortType) {
    constexpr int FIRST = 0, MEMBERS = 1, OTHERS = 10, LAST = std::numeric_limits<std::int32_t>::max();
    if (!ArrayExtension::isValidIndex(characters, card.index)) return LAST;
    auto& character = characters[card.index];
    // Blocking is limited to people outside the team while a slot is being filled. It is set here,
    // ahead of the order, because blocked cards sink below all who can be chosen.
    card.setBlocker(isEditMode && selectedTeamPos >= 0 && !character.inTeam() &&
                    !checkIfCanBeSelected(characters, teamPersons, selectedTeamPos, card.index));
    if (card.isBlocked()) return LAST - 1;
    // The card in the chosen slot leads; if no slot is chosen or it is empty, the leader does.
    if (card.index == (teamIndex < 0 ? leaderIndex : teamIndex)) return FIRST;
    // Members share one number and so fall back on their names. Others start at 10: a sort order
    // of 5 gives 15.
    return card.isEquipping() ? MEMBERS : OTHERS + CharacterCardSorter::getSortOrder(character, sortType);
}

bool CharacterListViewInteractor::checkIfCanBeSelected(const Characters& characters,
                                                       const PersonIds& teamPersons, int pos, int cardIndex) {
    auto info = getCardInfoByIndex(characters, cardIndex);
    if (!info || info->personalId.empty()) return false;
    // Somebody who is not in the team in any form fits everywhere.
    if (std::ranges::count(teamPersons, info->personalId) == 0) return true;
    // The length is tested as well, so a short team list counts as having nobody there.
    auto isAt = [&](int position) {
        return position < std::ssize(teamPersons) && teamPersons[position] == info->personalId;
    };
    // Another card of a person in the team may only take that person's own slot. With persons "a",
    // "b" and an empty slot, a second card of "b" fits position 1, but neither 0 nor 2.
    if (pos == 0) return isAt(0) && !isAt(1) && !isAt(2);
    return (pos == 1 || pos == 2) && isAt(pos) && !isAt(0);
}

Info<CharacterCardInfo> CharacterListViewInteractor::getCardInfoByIndex(const Characters& characters,
                                                                        int index) {
    Info<CharacterCardInfo> info;
    // An index outside the list is logged; a card id without a row is not. Both give an empty
    // result, which the caller has to test.
    if (ArrayExtension::isValidIndex(characters, index))
        CharacterCardInfo::manager().tryGetValue(characters[index].cardId, info);
    else
        LogUtil::logError(
            formatText("CharacterListViewInteractor.getCardInfoByIndex: index out of range | {0} / {1}",
                       index, characters.size()));
    return info;
}

}
