#pragma once
// Draws the team on a screen and follows its changes. In edit mode the player picks a position and a card of
// the roster, in either order, and the second choice puts the character there.
#include "screens/lists/teammemberslot.h"
#include "screens/team/teamselectui.h"

namespace Tavik {

class TeamSelectInteractor {
public:
    // Who holds a position.
    struct CharacterData {
        int index = -1;  // in the roster
        std::string personalId;
        bool operator==(int cardIndex) const { return index == cardIndex; }
    };

    void activate(ITeamSelectUI& view, int selectedIdx, bool editMode);
    void handleViewShown();  // draws the team, and follows it from now on
    void reset();            // ends all listeners, those of its own event too
    void refreshTeamStat();  // draws it again

    // A card of the roster was chosen, or none by -1. One that is in the team selects its own position.
    void handleCharacterSelected(int index, bool data = false);
    CharacterRecord selected() const;  // an empty record for none

    IVoEvent<int>& teamMemberClickedEvent() { return _teamMemberClickedEvent; }  // tells selectedTeamPos
    bool isEditMode = false;
    int selectedTeamPos = -1;

private:
    void readRoster();
    void readTeam();
    void refreshTeamView();
    void setTeamMemberSelected(int pos);
    bool assignSelected();
    void changeTeamPage(int diff);
    void updateTeamCardBlocking();
    bool isCardSelectable(int position) const;

    ITeamSelectUI* _view = nullptr;
    List<CharacterRecord> _characters;  // a card's index is a position in here
    int _selectedCardIdx = -1;
    int _markedTeamPos = -1;  // the last selected one that was not locked
    std::array<CharacterData, TeamMemberSlot::TEAM_SIZE> _teamMembers;
    VoEvent<int> _teamMemberClickedEvent;
    RegistrationGroup _registrations;
};

}
