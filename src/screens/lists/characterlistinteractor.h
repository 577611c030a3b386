#pragma once
// Keeps a list of cards in step with the player's roster and team: who is marked, who may not be picked, and
// in which order they lie. In edit mode a tap picks a card for the team; otherwise it asks for details.
//
//   interactor.activate(page, /*editMode=*/false);
//   interactor.updateWhenViewShown();
//   ...
//   interactor.reset();
#include "data/roster/characters/charactercardsorter.h"
#include "reactive/changes.h"
#include "screens/lists/characterlist.h"
#include "screens/lists/listviews.h"
#include "screens/lists/teammemberslot.h"

namespace Tavik {

class DormitoryService;
class PlayerTeamService;

class CharacterListViewInteractor final {
public:
    using Characters = List<CharacterRecord>;
    using PersonIds = List<std::string>;  // by team position; empty for nobody
    ~CharacterListViewInteractor() { _nextStep.dispatch(); }

    void activate(ICharacterCardListUI& view, bool editMode);
    // Goes back to sorting by grade, and tells the view of that and of every later way.
    void updateWhenViewShown(int selectedTeamPos = -1);
    // Ends all listeners, those of its own event too. Saves if the player has seen new characters.
    void reset();

    // The card's index, or -1 when none is selected any more; and whether the player wants its details.
    IVoEvent<int, bool>& characterCardSelectedEvent() { return _characterCardSelectedEvent; }
    int selectingCardIndex = -1;
    void setSelectCard(int index);  // the same one again deselects it
    void resetSelected() { setSelectCard(-1); }

    // Both select a position in the team, or none by -1. The first tells the player when it is locked.
    void handleTeamMemberSelected(int selectedTeamPos);
    void updateInTeamIndices(int pos);

    void handleInTeamCharacterUpdated();  // marks the members, and then:
    void updateCardState();               // says what a tap on each would do, and sorts
    void nextSortType();
    void resetSortType();

    // ---- The rules. `teamIndex` is the card at the selected position, `leaderIndex` that of the main
    // character.

    static std::string cardStateSelect(int index, int selectedTeamPos, int teamIndex, int leaderIndex,
                                       bool isEditMode);
    // It also blocks the card, or frees it.
    static int orderSelector(CharacterListCardUI& card, const Characters& characters,
                             const PersonIds& teamPersons, bool isEditMode, int selectedTeamPos,
                             int teamIndex, int leaderIndex, RosterSorter::SortType sortType);
    // Another card of a person who is in the team can only take that person's own place, among the first
    // three.
    static bool checkIfCanBeSelected(const Characters& characters, const PersonIds& teamPersons, int pos,
                                     int cardIndex);
    // Logs an index that is outside.
    static Info<CharacterCardInfo> getCardInfoByIndex(const Characters& characters, int index);

    static PlayerTeamService& getPlayerTeamService();
    static DormitoryService& getDormitoryService();

private:
    CharacterListElement& list() { return _view->characterListView(); }
    int indexOf(const CharacterRecord& character) const;

    void handleDormitoryUpdated();
    void handleListFilled(bool wasAccepted);
    void handleDormmateUpdated(const CollectionReplaceEvent<CharacterRecord>& change);
    void handleCharacterSeen(const std::string& recordKey);
    void handleTeamChanged();
    void handleCharacterSelected(CharacterListCardUI& card, bool isLongPress);
    void readTeam();

    CharacterCardSorter _sorter;
    TeamMemberSlot _teamMemberSlot{TeamMemberSlot::TEAM_SIZE};
    ICharacterCardListUI* _view = nullptr;
    Characters _characters;  // a card's index is a position in here
    bool _isEditMode = false, _seenNewCharacter = false;
    int _selectedTeamPos = -1, _selectingTeamIndex = -1;
    VoEvent<int, bool> _characterCardSelectedEvent;

    FutureControl<bool> _filling{this};
    TaskCancelAction _nextStep;
    Registration _sortLabel;
    RegistrationGroup _registrations;
};

}
