#pragma once
// The scrolling list of the player's characters; its view is UI/MainBase/Lists/CharacterList. It has no rules
// of its own about order or marks. Sorting moves the cards about, so they are told apart by their `index`.
//
//   list.setCharacterListAsync(roster, true, false).onSuccess([&](bool) {
//       list.setSortedOrder([&](CharacterListCardUI& card) { return -roster[card.index].level; });
//   });
#include <functional>

#include "runtime/time/routine.h"
#include "screens/lists/charactercard.h"
#include "ui/element/livesequence.h"

namespace Tavik {

extern template class UISequence<CharacterListCardUI>;

class CharacterListElement : public UISequence<CharacterListCardUI> {
public:
    using Card = CharacterListCardUI;
    static constexpr int CARDS_PER_FRAME = 500;

    CharacterListElement(Parent parent = {}, std::string_view path = {}, int capacity = 0);
    ~CharacterListElement() override { _push.stop(); }
    void initialize() { setSequence(_characterSeq); }

    IVoEvent<Card&, bool>& characterSelectedEvent() {
        return _onCharacterSelectClicked;
    }                                                                         // true: a long press
    IVoEvent<std::string>& characterSeenEvent() { return _onCharacterSeen; }  // the record's key

    // More than a frame's worth are filled in over the next frames, behind the sign of waiting if that is
    // asked for; until then it answers false to every call, and changes nothing. No list removes all cards.
    Future<bool> setCharacterListAsync(std::optional<List<CharacterRecord>> list, bool showLoading = false,
                                       bool isTutorialList = false);
    static void setDisplay(Card& card, const CharacterRecord& record);

    // By the number that each card is given, the lowest first; then by name; then as they lay.
    void setSortedOrder(const std::function<int(Card&)>& orderFn);
    void setSortedOrder(const std::function<int(Card&, int position)>& orderFn);

    void setInTeamCharIndices(const List<int>& indices);
    void setCardState(const std::function<std::string(Card&)>& selectStateFn);  // of team members only
    void setSelectedIndex(int index);                                           // -1: none

    Card* findCard(int index) const;  // the first with that index, or none

private:
    Card& addCard(int index);
    void setCardView(int index, const CharacterRecord& record);
    void pushAtOnce(const List<CharacterRecord>& list);
    Future<bool> pushOverFrames(List<CharacterRecord> list, bool showLoading);
    void reorderCharacterList();

    Ptr<VoSeq<Ptr<Card>>> _characterSeq;
    VoEvent<Card&, bool> _onCharacterSelectClicked;
    VoEvent<std::string> _onCharacterSeen;
    RoutineHandle _push;
    bool _isPushing = false, _isTutorialList = false;
};

}
