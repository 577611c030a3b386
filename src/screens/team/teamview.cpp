/*
 * Draws a team on one row of cards whose places shift with the page. Everything turns on
 * positionOfCard: taps go out as positions, supports are picked by position minus one and locks
 * are compared with positions, while selection and blocks go by card number. Turning the page
 * moves only this mapping, so the cards must be filled again afterwards, and locked after that.
 */
#include "screens/team/teamview.h"

#include <cmath>

#include "core/extensions.h"

namespace Tavik {

TeamCharacterViewUI::TeamCharacterViewUI(Parent parent, std::string_view path, int count)
    : StateControlElement(parent, path) {
    for (int index = 0; index < count; ++index) {
        auto& card = _cards.addElement(index);
        // The position is worked out at the tap, so a card answers for the page then open: card 2
        // fires 2 on page 0 and 6 on page 1.
        card.onSelectClicked = [this](int tapped) { _teamMemberClickedEvent.fire(positionOfCard(tapped)); };
        card.setEmpty();
    }
    setPage(0);
}

void TeamCharacterViewUI::setPage(int page) {
    if (page < 0 || page >= PAGES) return;
    setCurrentState(Page::firstpage);
    _curPage = page;
    setProperty("pageText", formatText("{0} / {1}", page + 1, PAGES));
}

int TeamCharacterViewUI::cardOfPosition(int position) const {
    for (int card = 0; card < _cards.size(); ++card)
        if (positionOfCard(card) == position) return card;
    return -1;
}

void TeamCharacterViewUI::changeTeamCharacter(int targetIndex, const CharacterRecord& record,
                                              const UnitTeamStatInfo& teamStat) {
    auto& card = _cards[targetIndex];
    auto info = record.cardId.empty() ? nullptr : CharacterCardInfo::manager().get(record.cardId);
    if (!info) return card.setEmpty();
    card.setLock(false);
    card.setCharacterRecord(record);
    card.clearIcon();
    card.characterDisplay.setCharacterCardInfo(*info);
    card.setAtk(std::nearbyint(teamStat.computeCharacterMultipliedStat(record).attack));
}

void TeamCharacterViewUI::setSupportCharacter(const List<CharacterRecord>& supRecords,
                                              const UnitTeamStatInfo& teamStat) {
    for (int card = 1; card < _cards.size(); ++card) {
        // Card 1 on page 1 is position 5, so support 4. With two supports, page 0 empties cards 3
        // and 4.
        int support = positionOfCard(card) - 1;
        bool isThere = ArrayExtension::isValidIndex(supRecords, support);
        changeTeamCharacter(card, isThere ? supRecords[support] : CharacterRecord(), teamStat);
    }
}

void TeamCharacterViewUI::setLockedCharacterSlot(int currentUnlocked) {
    // The count includes the main character: 3 leaves positions 1 and 2 open.
    for (int card = 1; card < _cards.size(); ++card)
        if (positionOfCard(card) >= currentUnlocked) _cards[card].setAsLocked();
}

void TeamCharacterViewUI::setSelectingPosIndex(int index) {
    selectedTeamPosIndex = index;
    for (auto& card : _cards) card.setSelect(card.index == index);
}

void TeamCharacterViewUI::setCharacterSelectionBlocks(const std::function<bool(int)>& blockFunc) {
    for (auto& card : _cards) card.setBlock(blockFunc(card.index));
}

}
