/*
 * Keeps the choice of a team position and of a roster card, and turns the pair into a change of
 * the team. activate connects a view and handleViewShown starts following the team; reset has to
 * come before another activate. Taps end in setTeamMemberSelected or handleCharacterSelected, and
 * whichever completes the pair calls assignSelected. The change comes back through the team's
 * events to refreshTeamView, which reads the members again, draws them and drops the position.
 * _teamMembers holds indices into _characters, so the two are read together when the roster
 * changes.
 */
#include "screens/team/teamselectinteractor.h"

#include <algorithm>
#include <cmath>

#include "core/extensions.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"

namespace Tavik {

// Adds to _registrations without ending the earlier ones, so a second call without reset would
// leave the former view's listeners in place.
void TeamSelectInteractor::activate(ITeamSelectUI& view, int selectedIdx, bool editMode) {
    _view = &view;
    isEditMode = editMode;
    selectedTeamPos = -1;
    view.teamCharacterView().setPage(0);
    _registrations +=
        view.teamMemberClickedEvent().register_({this, &TeamSelectInteractor::setTeamMemberSelected});
    _registrations +=
        view.changeTeamPageClickedEvent().register_({this, &TeamSelectInteractor::changeTeamPage});
    _registrations +=
        MainBaseServices::dormitory().dormitoryChangedObservable().register_([this](auto&) { readRoster(); });
    // Set last, because readRoster puts it back to -1 should registering above run it at once.
    _selectedCardIdx = selectedIdx;
}

void TeamSelectInteractor::handleViewShown() {
    if (!_view) return;
    auto& team = MainBaseServices::playerTeam();
    _registrations += team.mainCharacterChangedObservable().register_([this](auto&) { refreshTeamView(); });
    _registrations += team.supportCharacterChangedEvent().register_([this](auto&) { refreshTeamView(); });
    updateTeamCardBlocking();
}

void TeamSelectInteractor::reset() {
    _view = nullptr;
    _teamMemberClickedEvent.clear();
    _registrations.unregister();
    _selectedCardIdx = selectedTeamPos = -1;
}

CharacterRecord TeamSelectInteractor::selected() const {
    return ArrayExtension::isValidIndex(_characters, _selectedCardIdx) ? _characters[_selectedCardIdx]
                                                                       : CharacterRecord();
}

// ---- following the save

// A merge takes characters out of the roster, after which an index that was chosen names somebody else.
void TeamSelectInteractor::readRoster() {
    auto& roster = MainBaseServices::dormitory().getAllDormmates();
    _characters.assign(roster.begin(), roster.end());
    _selectedCardIdx = -1;
    // Needs the new _characters, and the blocking below needs the members that this finds.
    readTeam();
    setTeamMemberSelected(-1);
    updateTeamCardBlocking();
}

void TeamSelectInteractor::readTeam() {
    // The position advances whether or not the member is found, so that the array's index stays
    // the position. Somebody who is not in the roster leaves index -1 and an empty id.
    for (int position = 0; auto& member : _teamMembers) {
        auto found = std::ranges::find(_characters, MainBaseServices::playerTeam().getCharacter(position++));
        member = {};
        if (found != _characters.end()) member = {int(found - _characters.begin()), found->getPersonalId()};
    }
}

void TeamSelectInteractor::refreshTeamView() {
    LogUtil::logWarning("Refreshed");
    readTeam();
    refreshTeamStat();
    setTeamMemberSelected(-1);
}

void TeamSelectInteractor::refreshTeamStat() {
    if (!_view) return;
    auto& team = MainBaseServices::playerTeam();
    auto total = team.getTeamHpAndAtk();
    _view->setTotalHp(std::nearbyint(total.health));
    _view->setTotalAttack(std::nearbyint(total.attack));
    auto shared = team.getTeamSharedBaseStatInfo();
    _view->setMainCharacter(team.getMainCharacter(), shared);
    _view->setSupportCharacter(team.getSupportCharacters(), shared);
    _view->teamCharacterView().setLockedCharacterSlot(team.getTeamSlotUnlockCount());
}

void TeamSelectInteractor::changeTeamPage(int diff) {
    auto& team = MainBaseServices::playerTeam();
    auto& cards = _view->teamCharacterView();
    cards.setPage(cards.page() + diff);
    auto shared = team.getTeamSharedBaseStatInfo();
    if (cards.page() == 0) cards.setMainCharacter(team.getMainCharacter(), shared);
    cards.setSupportCharacter(team.getSupportCharacters(), shared);
    cards.setLockedCharacterSlot(team.getTeamSlotUnlockCount());
    // The marked position may lie on another page now, so its card is worked out again after the
    // page has changed.
    if (isEditMode) cards.setSelectingPosIndex(cards.cardOfPosition(_markedTeamPos));
    updateTeamCardBlocking();
}

// ---- choosing

void TeamSelectInteractor::setTeamMemberSelected(int pos) {
    // The same position again drops the choice: with 3 selected, 3 gives -1. Passing -1 always
    // leaves none selected.
    selectedTeamPos = pos == selectedTeamPos ? -1 : pos;
    if (isEditMode && MainBaseServices::playerTeam().isTeamSlotUnlocked(pos)) {
        _markedTeamPos = selectedTeamPos;
        auto& cards = _view->teamCharacterView();
        cards.setSelectingPosIndex(cards.cardOfPosition(_markedTeamPos));
        // This is the order card first, position second. The card is given up afterwards even if
        // the team refuses the change.
        if (selectedTeamPos >= 0 && !selected().cardId.empty()) {
            assignSelected();
            _selectedCardIdx = -1;
            updateTeamCardBlocking();
        }
    }
    // Tells the field and not pos, since an accepted change has already set the field back to -1.
    _teamMemberClickedEvent.fire(selectedTeamPos);
}

void TeamSelectInteractor::handleCharacterSelected(int index, bool) {
    _selectedCardIdx = index;
    // With index -1 the record is empty, so nothing is assigned and just the blocking is worked
    // out again.
    if (isEditMode && selected().isValid()) {
        if (selectedTeamPos < 0) {
            // Compares by roster index, through CharacterData's operator== for int.
            auto member = std::find(_teamMembers.begin(), _teamMembers.end(), index);
            bool isInTeam = member != _teamMembers.end();
            // If card 7 holds position 2, position 2 becomes the selected one. The card has to be
            // dropped first, or setTeamMemberSelected would take the two for a finished pair and
            // assign them.
            if (isInTeam) _selectedCardIdx = -1;
            setTeamMemberSelected(isInTeam ? int(member - _teamMembers.begin()) : -1);
        } else if (assignSelected()) {
            // After a refusal the position stays selected, so that another card can be tried for
            // it.
            setTeamMemberSelected(-1);
        }
    }
    updateTeamCardBlocking();
}

// The team is drawn anew, and no position is selected any more, before a change that is accepted returns.
bool TeamSelectInteractor::assignSelected() {
    // Copied beforehand, because the field changes while changeCharacter is still running.
    int position = selectedTeamPos;
    auto character = selected();
    if (MainBaseServices::playerTeam().changeCharacter(position, character)) return true;
    LogUtil::logError(formatText("Failed to change character at pos {0} to {1}", position, character));
    return false;
}

void TeamSelectInteractor::updateTeamCardBlocking() {
    if (!_view) return LogUtil::logError("_view is null}");
    auto& cards = _view->teamCharacterView();
    // Cards are counted within the page and positions within the team, hence the conversion.
    // Without a chosen card nothing is blocked.
    cards.setCharacterSelectionBlocks(
        [&](int card) { return _selectedCardIdx >= 0 && !isCardSelectable(cards.positionOfCard(card)); });
}

// A person who is in the team already can only take his own place.
bool TeamSelectInteractor::isCardSelectable(int position) const {
    auto person = selected().getPersonalId();
    if (person.empty() || !MainBaseServices::playerTeam().isTeamSlotUnlocked(position)) return false;
    // Goes by the person and not by the card: somebody at position 1 may be replaced there by
    // another card of his, but is refused at position 3. A person outside the team may take any
    // unlocked position.
    return _teamMembers[position].personalId == person ||
           std::ranges::count(_teamMembers, person, &CharacterData::personalId) == 0;
}

}
