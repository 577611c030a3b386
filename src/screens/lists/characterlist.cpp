/*
 * Fills cards from a roster, puts them in order and marks them. A roster of up to 500 is laid into
 * the cards within the call; a longer one is spread over frames by a routine, and further rosters
 * are refused meanwhile. Filling gives a card its roster index, while sorting moves the card
 * pointers within the sequence and leaves that index alone. Lookups and marks therefore go by
 * index, not by position.
 */
#include "screens/lists/characterlist.h"

#include <algorithm>

#include "core/time/routineexecutor.h"
#include "gameui/loading/miniloadingui.h"

namespace Tavik {

// Matches the extern declaration in the header, which keeps other sources from instantiating the
// template themselves.
template class UISequence<CharacterListCardUI>;

CharacterListElement::CharacterListElement(Parent parent, std::string_view path, int capacity)
    : UISequence(parent, path), _characterSeq(makePtr<VoSeq<Ptr<Card>>>()) {
    // Cards made ahead stay hidden, and setCardView() uses them up before it adds new ones.
    for (int index = 0; index < capacity; ++index) addCard(index);
    initialize();
}

CharacterListCardUI& CharacterListElement::addCard(int index) {
    // The tutorial setting is handed over when a card is made; a card that is used again keeps the
    // one it got.
    auto card = makePtr<Card>(index, _isTutorialList);
    card->onSelectClicked = [this](Card& tapped) { _onCharacterSelectClicked.fire(tapped, false); };
    card->onLongPressed = [this](Card& held) { _onCharacterSelectClicked.fire(held, true); };
    card->onSeen = [this](const std::string& key) { _onCharacterSeen.fire(key); };
    _characterSeq->add(card);
    return *card;
}

CharacterListCardUI* CharacterListElement::findCard(int index) const {
    // Sorting breaks the link between position and index, hence the search. Reset cards carry -1,
    // so a caller must not take a hit for -1 as a real character.
    for (auto& card : *this)
        if (card->index == index) return card.get();
    return nullptr;
}

// ---- filling

Future<bool> CharacterListElement::setCharacterListAsync(std::optional<List<CharacterRecord>> list,
                                                         bool showLoading, bool isTutorialList) {
    // Two fills at once would mix two rosters in the same cards. The caller learns of the refusal
    // from the false and can try again.
    if (_isPushing) return futures::success(false);
    _isTutorialList = isTutorialList;
    if (!list)
        _characterSeq->clear();
    else if (std::ssize(*list) > CARDS_PER_FRAME)
        return pushOverFrames(std::move(*list), showLoading);
    else
        pushAtOnce(*list);
    return futures::success(true);
}

void CharacterListElement::pushAtOnce(const List<CharacterRecord>& list) {
    int index = 0;
    for (auto& record : list)
        if (record.isValid()) setCardView(index++, record);
    while (Count() > std::ssize(list)) _characterSeq->removeAt(Count() - 1);
}

Future<bool> CharacterListElement::pushOverFrames(List<CharacterRecord> list, bool showLoading) {
    // Cards that are left over stay at the end. They must be those whose index names nobody any more.
    int count = int(list.size());
    // An earlier sorting may have left the cards in another order, and the routine below fills
    // them by position.
    setSortedOrder([](Card& card) { return card.index; });
    // Surplus cards are hidden here and not removed: with 620 cards and 600 records, positions 600
    // to 619 go dark.
    for (int position = count; position < Count(); ++position) (*this)[position]->setEnabled(false);

    Promise<bool> filled;
    if (showLoading) MiniLoadingUI::instance().showWhileWaiting(filled.future());
    // The routine owns the list and its place in it, because both must outlast this call. The
    // count is captured apart, as the list is moved.
    _push = RoutineExecutor::instance()->execute(
        [this, filled, list = std::move(list), count, next = 0]() mutable {
            if (!std::exchange(_isPushing, true))
                return Wait::nextFrame();  // the sign of waiting gets a frame
            // For 1200 records the steps fill 0 to 499, 500 to 999 and 1000 to 1199.
            for (int end = std::min(next + CARDS_PER_FRAME, count); next < end; ++next)
                setCardView(next, list[next]);
            if (next < count) return Wait::nextFrame();
            // The flag falls before the promise is resolved, so that whoever waits for it can hand
            // in the next roster and have it accepted.
            _isPushing = false;
            filled.resolve(true);
            return Wait::done();
        });
    return filled.future();
}

void CharacterListElement::setCardView(int index, const CharacterRecord& record) {
    // Callers count upwards from 0, so an index beyond the cards is at most the next free one and
    // addCard() puts the new card in that very place.
    Card& card = index < Count() ? *(*this)[index] : addCard(index);
    card.setIndex(index);
    setDisplay(card, record);
}

void CharacterListElement::setDisplay(Card& card, const CharacterRecord& record) {
    CharacterListCardUIExtension::setCharacterRecord(card, record, /*skipTag=*/false);
    // If the card id has no row, this resets the card and undoes the index and record it has just
    // been given. findCard() then no longer finds it.
    CharacterListCardUIExtension::setCharacterCardInfo(card, CharacterCardInfo::manager().get(record.cardId));
    // Marks of the team do not survive a fill; setInTeamCharIndices() has to be called afterwards.
    card.setEquipment(false);
    if (!card.enabled()) card.setEnabled(true);
}

// ---- order

void CharacterListElement::setSortedOrder(const std::function<int(Card&)>& orderFn) {
    // The second parameter of the lambda is what selects the other overload, so this does not call
    // itself.
    setSortedOrder([&](Card& card, int) { return orderFn(card); });
}

void CharacterListElement::setSortedOrder(const std::function<int(Card&, int)>& orderFn) {
    int position = 0;
    // All numbers are given before any card moves, so the position passed in is that of the old
    // order.
    for (auto& card : *this) card->sortedOrder = orderFn(*card, position++);
    reorderCharacterList();
}

void CharacterListElement::reorderCharacterList() {
    struct Entry {
        // Pairs compare the number first and the name second: (1, "bert") comes before (10,
        // "anna"), but after (1, "anna").
        std::pair<int, std::string> key;
        Ptr<Card> card;
    };
    // The entries hold the cards alive while their places in the sequence are overwritten, and let
    // each name be read once and not at every comparison.
    std::vector<Entry> entries;
    entries.reserve(Count());
    for (auto& card : *this) {
        auto name = lowerText(card->characterDisplay.getProperty<std::string>("name"));
        entries.push_back({{card->sortedOrder, std::move(name)}, card});
    }
    std::ranges::stable_sort(entries, {}, &Entry::key);
    for (int position = 0; position < Count(); ++position)
        _characterSeq->set(position, entries[position].card);
}

// ---- marks

void CharacterListElement::setInTeamCharIndices(const List<int>& indices) {
    for (auto& card : *this) card->setEquipment(std::ranges::count(indices, card->index) > 0);
}

void CharacterListElement::setCardState(const std::function<std::string(Card&)>& selectStateFn) {
    for (auto& card : *this)
        if (card->isEquipping()) card->setState(selectStateFn(*card));
}

void CharacterListElement::setSelectedIndex(int index) {
    // The check for a negative index keeps reset cards, which carry -1, from being marked when
    // nothing is selected.
    for (auto& card : *this) card->setSelected(index >= 0 && card->index == index);
}

}
