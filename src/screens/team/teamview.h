#pragma once
// The team as a row of cards: the main character, and four supports of one of three pages. Its view is
// UI/MainBase/Team/Members. Card 0 is position 0 on every page; card i is position i + 4 * page.
#include <functional>

#include "gameui/roster/teammembercard.h"
#include "mainbase/team/teamstats.h"
#include "ui/element/sequence.h"

namespace Tavik {

NAMED_ENUM(TeamViewPage, std::int32_t, firstpage, nextpage);

class TeamCharacterViewUI final : public StateControlElement<TeamViewPage> {
public:
    using Page = TeamViewPage;
    static constexpr int PAGES = 3, SUPPORTS_PER_PAGE = 4;
    TeamCharacterViewUI(Parent parent = {}, std::string_view path = {}, int count = 1 + SUPPORTS_PER_PAGE);

    IVoEvent<int>& teamMemberClickedEvent() { return _teamMemberClickedEvent; }  // the position
    StaticUISequence<TeamMemberCardUI>& getTeamSeq() { return _cards; }

    int page() const { return _curPage; }
    void setPage(int page);  // ignores one that there is not; it draws nothing anew
    int positionOfCard(int card) const { return card == 0 ? 0 : card + SUPPORTS_PER_PAGE * _curPage; }
    int cardOfPosition(int position) const;  // -1 for one that is not on this page

    // A record without a card leaves the place empty.
    void changeTeamCharacter(int targetIndex, const CharacterRecord& record,
                             const UnitTeamStatInfo& teamStat);
    void setMainCharacter(const CharacterRecord& record, const UnitTeamStatInfo& teamStat) {
        changeTeamCharacter(0, record, teamStat);
    }
    void setSupportCharacter(const List<CharacterRecord>& supRecords, const UnitTeamStatInfo& teamStat);
    void setLockedCharacterSlot(int currentUnlocked);  // the next filling unlocks them

    // Both go by the number of the card.
    void setSelectingPosIndex(int index);
    void setCharacterSelectionBlocks(const std::function<bool(int)>& blockFunc);
    int selectedTeamPosIndex = -1;

private:
    StaticUISequence<TeamMemberCardUI> _cards{*this, "firstPageTeamCharacters"};
    int _curPage = 0;
    VoEvent<int> _teamMemberClickedEvent;
};

}
