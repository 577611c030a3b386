/*
 * Compares derived views of an observable list and map with results computed afresh from the
 * sources, after random edits and in small hand-made cases. Deck owns the two sources and a
 * network of views, edits the sources and recomputes what the views should hold. SeqMirror and
 * MapMirror copy a container once and from then on follow its events, so they must be attached
 * before the edits they are to follow. Views are thus checked both by content and by what they
 * told. The later tests cover lifetime, edits from listeners, order of events, equal keys and
 * clearing.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <random>

#include "reactive/observable/indexed.h"
#include "reactive/observable/mapped.h"
#include "reactive/observable/sorted.h"

using namespace Tavik;
using Observable::SortedSeqExtension::sortBy;
using runtime::LogCapture;
using testing::ElementsAre;

namespace {

// A card of a screen, known by its id.
struct Card {
    int id = 0, level = 0;
    bool operator==(const Card&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Card& card) { return out << card.id << ":" << card.level; }

template <class T> std::vector<T> itemsOf(const IObservableSeq<T>& seq) {
    std::vector<T> items;
    for (auto& item : seq) items.push_back(item);
    return items;
}
template <class K, class V> std::map<K, V> entriesOf(const IObservableMap<K, V>& map) {
    std::map<K, V> entries;
    for (auto [key, value] : map) entries[key] = value;
    return entries;
}

// Rebuild a container from its events alone. What does not fit throws, and is found in the log.
template <class T> struct SeqMirror {
    std::vector<T> items;
    RegistrationGroup handles;

    // The handlers hold this, so a mirror has to stay where it was built.
    explicit SeqMirror(IObservableSeq<T>& seq) : items(itemsOf(seq)) {
        handles += seq.onAdded()->register_([this](int i, const T& item) {
            // An index equal to the size is an append and fits: with two items, 2 passes and 3
            // throws.
            if (i > int(items.size())) throw Exception("added outside");
            items.insert(items.begin() + i, item);
        });
        handles += seq.onRemoved()->register_([this](int i, const T& item) {
            // at() throws for an index outside, so a wrong position counts as a misfit just as a
            // wrong value does.
            if (!(items.at(i) == item)) throw Exception("removed another one");
            items.erase(items.begin() + i);
        });
        handles += seq.onUpdated()->register_([this](int i, const T& item, const T& old) {
            if (!(std::exchange(items.at(i), item) == old)) throw Exception("updated another one");
        });
        handles += seq.onCleared()->register_([this] { items.clear(); });
    }
};
template <class K, class V> struct MapMirror {
    std::map<K, V> entries;
    RegistrationGroup handles;

    explicit MapMirror(IObservableMap<K, V>& map) : entries(entriesOf(map)) {
        handles += map.onAdded()->register_([this](const K& key, const V& value) {
            if (!entries.emplace(key, value).second) throw Exception("added twice");
        });
        handles += map.onRemoved()->register_([this](const K& key, const V& value) {
            if (!(entries.at(key) == value)) throw Exception("removed another one");
            entries.erase(key);
        });
        handles += map.onUpdated()->register_([this](const K& key, const V& value, const V& old) {
            if (!(std::exchange(entries.at(key), value) == old)) throw Exception("updated another one");
        });
        // A map is expected to tell the removal of its entries first, so the copy must be empty by
        // now. SeqMirror, in contrast, empties its copy on this very event.
        handles += map.onCleared()->register_([this] {
            if (!entries.empty()) throw Exception("cleared too early");
        });
    }
};

// A list of cards, a map, and every kind of view on them and on each other.
struct Deck {
    Ptr<VoSeq<Card>> cards = makePtr<VoSeq<Card>>();
    Ptr<VoMap<int, int>> prices = makePtr<VoMap<int, int>>();

    // Member initialisers run in the order of declaration, so a source must be declared above the
    // views on it.
    Ptr<IObservableSeq<int>> levels =
        MappedVoSeqExtension::map(*cards, [](const Card& c) { return c.level; });
    Ptr<IObservableSeq<Card>> byId = sortBy(*cards, [](const Card& c) { return c.id; });
    Ptr<IObservableMap<int, Card>> index =
        makePtr<IndexedSeq<int, Card>>(*cards, [](const Card& c) { return c.id; });
    Ptr<IObservableMap<int, int>> doubled =
        makePtr<ValueMappedVoMap<int, Card, int>>(*index, [](const Card& c) { return 2 * c.level; });
    // Pairs of doubled, sorted by key, cut down to their values. The two lists in between are not
    // stored here, so strip itself has to keep them going.
    Ptr<IObservableSeq<int>> strip =
        MappedVoSeqExtension::map(*sortBy(*doubled->pairs(), [](const Pair<int, int>& p) { return p.a; }),
                                  [](const Pair<int, int>& p) { return p.b; });
    Ptr<IObservableSeq<Pair<int, int>>> pricePairs = prices->pairs();
    Ptr<IObservableMap<int, int>> taxed =
        makePtr<ValueMappedVoMap<int, int, int>>(*prices, [](int price) { return price + 1; });

    // The fixed seed repeats the same edits in every run, so a failing step can be found again.
    std::minstd_rand random{7};
    int nextId = 0;
    int roll(int sides) { return int(random() % sides); }

    void edit() {
        // The ids run 0, 37, 74 and wrap at the 2703rd multiple: 100,011 becomes 8. As 37 and
        // 100,003 share no factor, no id repeats within 100,003 calls, and byId and index can
        // count on distinct keys.
        int size = cards->size(), level = roll(100), id = nextId++ * 37 % 100'003;  // in no order
        int at = size ? roll(size) : 0;
        // An empty list leaves nothing to remove or replace, so it gets an add. The roll for a
        // place is skipped too, since roll(0) would divide by zero.
        switch (size ? roll(6) : 0) {
            case 0:
                cards->add({id, level});
                break;
            case 1:
                cards->insert(at, {id, level});
                break;
            case 2:
                cards->removeAt(at);
                break;
            case 3:
                cards->remove((*cards)[at]);
                break;
            case 4:
                cards->set(at, {id, level});
                break;
            case 5:
                // The id stays, so keyed views get a new value under an old key; the case above
                // changes the key as well.
                cards->set(at, {(*cards)[at].id, level});
                break;
        }
        int key = roll(12);
        // Up to eight prices, upsert, add and removal are equally likely. Above that, 37 of 40
        // outcomes remove the key if it is there and one clears the map, so the map stays small
        // and is cleared with at least nine entries in it.
        switch (roll(prices->size() > 8 ? 40 : 3)) {
            case 0:
                prices->upsert(key, level);
                break;
            case 1:
                prices->add(key, level);
                break;
            case 39:
                prices->clear();
                break;
            default:
                if (prices->contains(key)) prices->remove(key);
        }
    }

    // Expectations come from cards and prices alone, so a mistake in one view cannot hide in
    // another that is built on it.
    void check() {
        std::vector<int> expectedLevels, expectedStrip;
        std::map<int, Card> sorted;
        for (auto& card : *cards) {
            expectedLevels.push_back(card.level);
            sorted[card.id] = card;
        }
        std::vector<Card> expectedById;
        std::map<int, int> expectedDoubled;
        // The map walks by ascending id, which gives byId and strip their order in one pass. Cards
        // 5:10 and 2:7 lead to 2:7, 5:10 and the strip 14, 20.
        for (auto& [id, card] : sorted) {
            expectedById.push_back(card);
            expectedStrip.push_back(expectedDoubled[id] = 2 * card.level);
        }
        EXPECT_EQ(itemsOf(*levels), expectedLevels);
        EXPECT_EQ(itemsOf(*byId), expectedById);
        EXPECT_EQ(entriesOf(*index), sorted);
        EXPECT_EQ(index->values(), itemsOf(*cards));
        EXPECT_EQ(entriesOf(*doubled), expectedDoubled);
        EXPECT_EQ(itemsOf(*strip), expectedStrip);

        std::map<int, int> expectedTaxed, paired;
        for (auto [key, price] : *prices) expectedTaxed[key] = price + 1;
        for (auto& pair : *pricePairs) paired[pair.a] = pair.b;
        EXPECT_EQ(entriesOf(*taxed), expectedTaxed);
        EXPECT_EQ(paired, entriesOf(*prices));
        // A key listed twice would collapse into one entry of paired, so the sizes are compared as
        // well.
        EXPECT_EQ(pricePairs->size(), prices->size());
    }
};

}

TEST(DerivedViews, FollowEveryEdit) {
    LogCapture log;
    Deck deck;
    SeqMirror cards(*deck.cards);
    SeqMirror levels(*deck.levels);
    SeqMirror byId(*deck.byId);
    SeqMirror strip(*deck.strip);
    SeqMirror pricePairs(*deck.pricePairs);
    MapMirror index(*deck.index);
    MapMirror doubled(*deck.doubled);
    MapMirror prices(*deck.prices);
    MapMirror taxed(*deck.taxed);
    for (int step = 0; step < 3000 && !HasFailure(); ++step) {
        deck.edit();
        deck.check();
        // check() held the views against the sources; these lines hold the events against the
        // views, which finds a view that has the right contents but told them wrongly.
        EXPECT_EQ(cards.items, itemsOf(*deck.cards));
        EXPECT_EQ(levels.items, itemsOf(*deck.levels));
        EXPECT_EQ(byId.items, itemsOf(*deck.byId));
        EXPECT_EQ(strip.items, itemsOf(*deck.strip));
        EXPECT_EQ(pricePairs.items, itemsOf(*deck.pricePairs));
        EXPECT_EQ(index.entries, entriesOf(*deck.index));
        EXPECT_EQ(doubled.entries, entriesOf(*deck.doubled));
        EXPECT_EQ(prices.entries, entriesOf(*deck.prices));
        EXPECT_EQ(taxed.entries, entriesOf(*deck.taxed));
    }
    // The message is evaluated on failure alone, so lines()[0] is not read from an empty log.
    EXPECT_TRUE(log.lines().empty()) << log.lines()[0].text;
}

// Listeners everywhere that edit the sources again while a change is still being told.
TEST(DerivedViews, StayInStepWhenListenersEdit) {
    LogCapture log;
    Deck deck;
    RegistrationGroup handles;
    int left = 0;
    // Takes whatever arguments an event brings and edits in one of four calls. The edit calls it
    // again from inside, so left is lowered first: at most ten further edits follow an outer one,
    // and the nesting ends.
    auto meddle = [&](auto&&...) {
        if (left == 0 || deck.roll(4)) return;
        --left;
        deck.edit();
    };
    auto meddleWith = [&](auto& source) {
        handles += ObservableEventHandlerExtension::register_(source, meddle, meddle, meddle);
    };
    meddleWith(*deck.cards);
    meddleWith(*deck.levels);
    meddleWith(*deck.byId);
    meddleWith(*deck.index);
    meddleWith(*deck.doubled);
    meddleWith(*deck.strip);
    meddleWith(*deck.prices);
    meddleWith(*deck.pricePairs);
    meddleWith(*deck.taxed);
    for (int step = 0; step < 1000 && !HasFailure(); ++step) {
        left = 10;
        deck.edit();
        deck.check();
    }
    EXPECT_TRUE(log.lines().empty()) << log.lines()[0].text;
}

// Only the last handle of a chain keeps the whole chain, and the chain goes with it.
TEST(DerivedViews, LiveAsLongAsSomebodyListens) {
    // Weak pointers count the objects without keeping them, and void lets one list watch objects
    // of different types.
    std::vector<std::weak_ptr<void>> all;
    auto alive = [&] { return std::ranges::count_if(all, [](auto& object) { return !object.expired(); }); };
    auto count = [&](auto view) {
        all.push_back(view);
        return view;
    };

    std::weak_ptr<VoSeq<int>> source;
    Registration handle;
    std::vector<int> heard;
    {
        auto numbers = count(makePtr<VoSeq<int>>(List<int>{3, 1}));
        source = numbers;
        auto index = count(makePtr<IndexedSeq<int, int>>(*numbers, [](int n) { return n; }));
        auto doubled = count(makePtr<ValueMappedVoMap<int, int, int>>(*index, [](int n) { return 2 * n; }));
        auto sorted = count(sortBy(*count(doubled->pairs()), [](auto& pair) { return pair.a; }));
        auto strip = count(MappedVoSeqExtension::map(*sorted, [](auto& pair) { return pair.b; }));
        handle = strip->onAdded()->register_([&](int, int n) { heard.push_back(n); });
        EXPECT_EQ(alive(), 6);
    }
    EXPECT_EQ(alive(), 6);
    // The 2 enters index as 2:2 and doubled as 2:4, and the strip 2, 6 tells of a 4. The local
    // pointers are gone, so the source is reached through its weak one.
    source.lock()->add(2);
    EXPECT_THAT(heard, ElementsAre(4));
    handle = {};
    EXPECT_EQ(alive(), 0);
}

TEST(DerivedViews, MayComeAndGoWhileTheSourceTells) {
    auto source = makePtr<VoSeq<int>>();
    Ptr<IObservableSeq<int>> first, late;
    Registration drop;
    first = MappedVoSeqExtension::map(*source, [](int n) { return -n; });
    drop = first->onAdded()->register_([&](int, int) {
        late = MappedVoSeqExtension::map(*source, [](int n) { return 10 * n; });
        // The running handler lets go of its view and of its own registration. Clearing drop comes
        // last, so nothing captured is used after it.
        first = {};
        drop = {};
    });
    source->add(1);  // the late view has it already and must not add it again
    source->add(2);
    EXPECT_THAT(*late, ElementsAre(10, 20));

    auto map = std::make_unique<VoMap<int, int>>();
    auto taxed = makePtr<ValueMappedVoMap<int, int, int>>(*map, [](int n) { return n + 1; });
    // The source is destroyed in the middle of its own add, and the view must still answer
    // afterwards with 1 + 1 = 2.
    auto destroy = taxed->onAdded()->register_([&](int, int) { map = {}; });
    map->add(1, 1);
    EXPECT_EQ(taxed->get(1), 2);
}

TEST(DerivedViews, ChangesAreToldInTheirOrder) {
    VoSeq<int> source;
    auto view = MappedVoSeqExtension::map(source, [](int n) { return -n; });
    std::vector<int> heard;
    RegistrationGroup handles;
    // The 2 is added from within the view's event for the 1, and the 3 from within the source's.
    // The source's listener must still hear 1, 2, 3, and each time find the view as long as the
    // source.
    handles += view->onAdded()->register_([&](int, int n) {
        if (n == -1) source.add(2);
    });
    handles += source.onAdded()->register_([&](int, int n) {
        heard.push_back(n);
        EXPECT_EQ(view->size(), source.size());
        if (n == 1) source.add(3);
    });
    source.add(1);
    EXPECT_THAT(heard, ElementsAre(1, 2, 3));
}

TEST(DerivedViews, ElementsWithEqualKeys) {
    LogCapture log;
    auto cards = makePtr<VoSeq<Card>>(List<Card>{{1, 1}});
    auto id = [](const Card& card) { return card.id; };
    auto sorted = sortBy(*cards, id);
    IndexedSeq<int, Card> index(*cards, id);

    cards->add({1, 2});  // takes the place in the sorted list, but not in the index
    EXPECT_THAT(*sorted, ElementsAre(Card{1, 2}));
    EXPECT_EQ(index.get(1), (Card{1, 1}));
    // A sorted view cannot be started on a list with equal keys, although one that exists accepts
    // a later element with a key it has.
    EXPECT_THROW(sortBy(*cards, id), ArgumentException);

    // Card 1:1 goes, but the sorted list holds 1:2 by now: it logs the mismatch and keeps its
    // element. The index goes by the key and drops its entry.
    cards->removeAt(0);
    EXPECT_TRUE(log.has("SortedSeq: attempt to remove a removed value"));
    EXPECT_EQ(sorted->size(), 1);
    EXPECT_TRUE(index.empty());
    // Now the roles are swapped: the sorted list finds its card, while the index has no key 1 left
    // and the log gets that complaint.
    cards->removeAt(0);
    EXPECT_TRUE(log.has("The given key '1' was not present in the dictionary."));
    EXPECT_TRUE(sorted->empty());
}

TEST(DerivedViews, OfAClearedList) {
    auto numbers = makePtr<VoSeq<int>>(List<int>{3, 1, 2});
    auto square = [](int n) { return n * n; };
    auto squares = MappedVoSeqExtension::map(*numbers, square);
    auto sorted = sortBy(*numbers, square);
    IndexedSeq<int, int> index(*numbers, square);
    int cleared = 0;
    RegistrationGroup handles;
    handles += squares->onCleared()->register_([&] { ++cleared; });
    handles += sorted->onCleared()->register_([&] { ++cleared; });
    numbers->clear();
    EXPECT_EQ(cleared, 2);
    EXPECT_TRUE(squares->empty() && sorted->empty());
    EXPECT_EQ(index.size(), 3);  // nobody told it what went
}
