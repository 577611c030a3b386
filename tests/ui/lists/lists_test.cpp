// Lists: whatever happens to the entries, what is seen is what a naive full list would show.
#include <cmath>
#include <map>
#include <random>

#include "runtime/runtime.h"
#include "ui/element/displays.h"
#include "ui/element/livesequence.h"
#include "ui/element/views.h"
#include "ui/lists/appearing/activation.h"
#include "ui/lists/appearing/tweens.h"
#include "ui/lists/keyedlist.h"
#include "ui/lists/paging.h"
#include "ui/lists/pools.h"
#include "ui/lists/window/gridlist.h"
#include "ui/lists/window/linelist.h"
#include "ui/lists/window/scrollbinders.h"

using namespace Tavik;
using namespace Tavik::test;
using namespace Tavik::UI;
using runtime::ScrollView;

namespace {

using Entries = VoSeq<Ptr<TextElement>>;

// Base of the list tests. A test changes entries, which the sequence named "list" holds, and reads
// the outcome from the copies under the object of the same name that open() builds. screen is
// declared before list because list is built with it.
class Lists : public WithViews {
protected:
    Lists() { list.setSequence(entries); }

    static Ptr<TextElement> entry(const std::string& text) {
        auto made = makePtr<TextElement>();
        made->setText(text);
        return made;
    }
    // An entry is named after the size of the list at that moment: add(3) on an empty list gives
    // 0, 1, 2, but after an insert the names no longer follow the index.
    void add(int count) {
        for (int i = 0; i < count; ++i) entries->add(entry(toText(entries->size())));
    }

    static constexpr auto ITEM = R"({"name": "item", "box": [0, 0, 100, 100], "ZephScope": {}, "Probe": {},
                                     "GroupAlpha": {}, "CanvasGroupAlphaTween": {}})";
    // A view of 400 by 500 on a list with those components. Its first child is the template.
    void open(const std::string& components, const std::string& kids = ITEM,
              const std::string& box = "wide top") {
        // components and kids are pasted into the JSON as they are, so each must be a run of whole
        // fields or objects without a comma at its end. Scrolling sideways is allowed because the
        // Row kind needs it.
        view = show(screen, R"({"box": [0, 0, 400, 500], "ZephScope": {}, "kids": [
            {"name": "list", "box": "fill", "ZephNamespaceScope": {},
             "ScrollView": {"content": "@all", "horizontal": true}, "kids": [
                {"name": "all", "box": [")" +
                                box + R"("], )" + components + R"(, "kids": [)" + kids + "]}]}]}");
        all = view->find("list/all");
        scroll = view->find("list")->get<ScrollView>();
        steps(10);
    }

    std::vector<SceneObject*> items() const {
        auto active = all->children();
        std::erase_if(active,
                      [](auto* child) { return !child->activeSelf() || !child->template get<Probe>(); });
        return active;
    }
    // Their texts in the order of the children; with "name:" in front when asked.
    std::string texts(bool withNames = false) const {
        std::string line;
        for (auto* item : items()) line += (withNames ? item->name + ":" : "") + probe(*item).text + " ";
        return line;
    }
    // A disabled group has no say, so its item counts as fully visible whatever alpha it still
    // holds.
    static float alphaOf(const SceneObject& item) {
        auto group = item.get<runtime::GroupAlpha>();
        return group->enabled() ? group->alpha : 1;
    }
    // From the upper left corner of the list.
    Vec2 cornerOf(const SceneObject& item) const {
        // Rects count y upwards and the expected corners count it downwards, hence the difference
        // of the upper edges: a box whose top is 30 below that of the list gives 30. Rounding
        // removes small float errors, so that corners can be compared exactly.
        Rect box = runtime::rectIn(all->transform(), item.rectTransform()),
             whole = all->rectTransform().rect();
        return {std::round(box.x - whole.x), std::round(whole.max().y - box.max().y)};
    }
    static int pooled() { return UIResourceManager::instance().object().childCount(); }

    UIElement screen;
    Ptr<Entries> entries = makePtr<Entries>();
    UISequence<TextElement> list{screen, "list"};
    Ref<SceneObject> view, all;
    Ref<ScrollView> scroll;
};

// ---- a thousand random steps for every kind

struct Kind {
    const char* name;
    const char* components;
    const char* box = "wide top";
    Vec2 (*corner)(int index, int count) = nullptr;  // of a list that holds only its window
    int mostCopies = 0;
};
void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }

// The corners follow from items of 100 by 100 in a view of 400 by 500. Column: 100 and a spacing
// of 10 make steps of 110, after a padding of 5 at the left and 30 at the top. Upwards: entry 0
// lies lowest, so of 4 entries it starts at 300 and entry 3 at 0. Grid: 110 + 10 make steps of
// 120, three fit into 400, and 20 is half of the 40 left over; entry 4 is at (140, 250).
const Kind KINDS[] = {
    {"Copies", R"("Column": {}, "ViewListBinder": {"subUITemplate": "@item"})"},
    {"Released", R"("ViewListBinder": {"subUITemplate": "@item", "releaseOnDeactivate": true})"},
    {"Fading", R"("ViewAlphaTweenedActivation": {"interval": 0.01, "activateOnSeqChange": true},
                  "ViewListBinder": {"subUITemplate": "@item", "activation": "@."})"},
    {"Fallback", R"("ViewAlphaTweenedActivation": {"activateOnSeqChange": true},
                    "ViewDynamicFallbackStaticListBinder": {"subUITemplate": "@item", "activation": "@."})"},
    {"Column",
     R"("ViewInfiniteListBinder": {"subUITemplate": "@item", "spacing": 10, "padding": [5, 30, 9, 200]})",
     "wide top", [](int i, int) { return Vec2(5, 30 + 110.0f * i); }, 6},
    {"Upwards", R"("ViewInfiniteListBinder": {"subUITemplate": "@item", "reverseLayoutDir": true,
                                              "releaseOnDeactivate": true})",
     "wide bottom", [](int i, int count) { return Vec2(0, 100.0f * (count - 1 - i)); }, 10},
    {"Row",
     R"("ViewInfiniteListBinder": {"subUITemplate": "@item", "axis": "Horizontal", "padding": [20, 7, 0, 0]})",
     "left high", [](int i, int) { return Vec2(20 + 100.0f * i, 7); }, 8},
    {"Grid", R"("ViewAlphaTweenedActivation": {"interval": 0.01},
                "ViewInfiniteGridListBinder": {"subUITemplate": "@item", "cellSize": [110, 240], "spacing": [10, 10],
                                               "activation": "@."})",
     "wide top", [](int i, int) { return Vec2(20 + 120.0f * (i % 3), 250.0f * (i / 3)); }, 12},
};

// Runs the same random changes against each Kind. The dice have a fixed seed, so a failing step
// comes again at the same number; one more or one less draw alters the whole course after it.
class AnyList : public Lists, public testing::WithParamInterface<Kind> {
protected:
    // count must be above 0, since a remainder by 0 is undefined.
    int below(int count) { return int(_dice() % count); }
    // No number is given out twice, which lets expectTheWindow() find a copy by its text.
    Ptr<TextElement> fresh() { return entry(toText(_made++)); }

    void change() {
        // One roll of 0 to 99 picks the change: 35 in 100 insert one to four entries, 20 remove
        // one, 7 replace one, 6 switch one on or off, 2 clear, 4 bring a new list, 6 switch the
        // screen and the last 20 scroll. An empty list gets an insert whatever the roll, because
        // the branches after it call below(count). A screen that is off is turned on for sure, one
        // that is on goes off half of the time.
        int count = entries->size(), roll = below(100);
        if (roll < 35 || count == 0)
            for (int n = 1 + below(4); n > 0; --n) entries->insert(below(entries->size() + 1), fresh());
        else if (roll < 55)
            entries->removeAt(below(count));
        else if (roll < 62)
            entries->set(below(count), fresh());
        else if (roll < 68)
            (*entries)[below(count)]->setEnabled(below(2));
        else if (roll < 70)
            entries->clear();
        else if (roll < 74)
            replaceList(below(40));
        else if (roll < 80)
            screen.setEnabled(!screen.enabled() || below(2));
        else
            scroll->setNormalizedPosition(Vec2(1, 1) * float(below(101)) / 100);
    }
    // About half of the old entries keep their index and the rest are fresh, so a binder meets
    // known entries among unknown ones. With 10 old entries and a count of 25, indices 10 to 24
    // are fresh for sure.
    void replaceList(int count) {
        auto old = std::exchange(entries, makePtr<Entries>());
        for (int i = 0; i < count; ++i) entries->add(i < old->size() && below(2) ? (*old)[i] : fresh());
        list.setSequence(entries);
    }

    void expectAllEntries() {
        std::string wanted;
        for (auto& each : *entries)
            if (each->enabled()) wanted += each->getProperty<std::string>("text") + " ";
        ASSERT_EQ(texts(), wanted);
    }
    // Checks both directions: an enabled entry in the window has a copy, and a copy belongs to an
    // enabled entry. Copies outside the window are allowed up to mostCopies, but they too must lie
    // at the corner of their entry.
    void expectTheWindow() {
        // The template is a child too, hence the 1 taken off. Copies that are switched off still
        // count.
        ASSERT_LE(all->childCount() - 1, GetParam().mostCopies);
        std::map<std::string, SceneObject*> shown;
        // emplace() refuses a text that is there already, so two copies of one entry fail here.
        for (auto* item : items()) ASSERT_TRUE(shown.emplace(probe(*item).text, item).second);
        Rect window = runtime::rectIn(all->transform(), scroll->view()), whole = all->rectTransform().rect();
        Vec2 from{window.x - whole.x, whole.max().y - window.max().y}, to = from + window.size();
        // With no copy to measure, the size of ITEM is used, so that an empty window over existing
        // entries is still noticed.
        Vec2 size = shown.empty() ? Vec2(100, 100) : shown.begin()->second->rectTransform().size();

        for (int i = 0; i < entries->size(); ++i) {
            // A disabled entry is skipped but i goes on: it keeps its empty place and those after
            // it do not close up. Were it shown, its text would be left in the map for the last
            // check.
            if (!(*entries)[i]->enabled()) continue;
            Vec2 at = GetParam().corner(i, entries->size());
            // An overlap of one unit or less is not demanded, as rounding may decide it either
            // way. In Column entry 0 reaches from 30 to 130: scrolled to 128 it must be there,
            // scrolled to 129 it may be missing.
            bool isSeen = at.x + size.x > from.x + 1 && at.x < to.x - 1 && at.y + size.y > from.y + 1 &&
                          at.y < to.y - 1;
            auto copy = shown.extract((*entries)[i]->getProperty<std::string>("text"));
            ASSERT_TRUE(copy || !isSeen) << "entry " << i << " of " << entries->size();
            if (copy) {
                ASSERT_EQ(cornerOf(*copy.mapped()), at);
            }
        }
        ASSERT_TRUE(shown.empty()) << "an entry that is gone is shown";
    }

private:
    std::mt19937 _dice{7};
    int _made = 0;
};

TEST_P(AnyList, ShowsItsEntriesWhateverHappens) {
    open(GetParam().components, ITEM, GetParam().box);
    for (int step = 0; step < 1000; ++step) {
        SCOPED_TRACE(step);
        change();
        if (below(3) == 0) continue;  // several changes in one frame
        steps(2);
        if (screen.enabled()) {
            // An ASSERT in a helper returns from the helper alone. This wrapper ends the test as
            // well, so that the first wrong step is the last one.
            ASSERT_NO_FATAL_FAILURE(GetParam().corner ? expectTheWindow() : expectAllEntries());
        }
    }
    screen.setEnabled(true);
    // Long enough for waiting and running fades to end, after which no item may be left half
    // transparent.
    steps(120);
    for (auto* item : items()) EXPECT_EQ(alphaOf(*item), 1);

    runtime::destroy(view);
    steps(1);
    EXPECT_EQ(pooled(), 0);
}

TEST_P(AnyList, KeepsUpWithAnItemThatChangesTheListWhileItIsBound) {
    add(4);
    open(GetParam().components, ITEM, GetParam().box);
    for (bool isNewList : {true, false}) {
        auto meddler = entry("meddler" + toText(int(isNewList)));
        // The flag lives in the mutable lambda and lets the meddler act once. Its own change may
        // bind it again, and then it must not change the list a second time.
        meddler->setCallback<std::string>("heardCallback", [&, done = false](const std::string&) mutable {
            if (std::exchange(done, true)) return;
            entries->removeAt(0);
            entries->add(entry("late" + toText(int(isNewList))));
        });
        // entries is assigned before the call starts, so a callback that runs during the binding
        // changes the very list being bound: [a, meddler, b] becomes [meddler, b, late1].
        if (isNewList)
            list.setSequence(entries =
                                 makePtr<Entries>(List<Ptr<TextElement>>{entry("a"), meddler, entry("b")}));
        else
            entries->insert(1, meddler);
        steps(3);
        EXPECT_EQ((*entries)[0], meddler);
        GetParam().corner ? expectTheWindow() : expectAllEntries();
    }
}

INSTANTIATE_TEST_SUITE_P(Kinds, AnyList, testing::ValuesIn(KINDS),
                         [](auto& info) { return info.param.name; });

// ---- copies

TEST_F(Lists, ReuseCopiesAndGiveThemBackWhenHiddenForAFrame) {
    add(3);
    open(
        R"("ViewListBinder": {"subUITemplate": "@item", "releaseOnDeactivate": true, "reverseSiblingOrder": true})");
    EXPECT_EQ(texts(), "2 1 0 ");
    // Pointers are compared, not texts: setting the same sequence again, or going off and on
    // within one frame, must leave the same objects in the same order.
    auto before = items();
    list.setSequence(entries);
    for (bool enabled : {false, true}) screen.setEnabled(enabled);
    steps(2);
    EXPECT_EQ(items(), before);

    screen.setEnabled(false);
    steps(2);
    EXPECT_EQ(pooled(), 3);
    // Changed while hidden: when the screen is back, two of the three idle copies are in use
    // before any step is made, and one stays in the pool.
    entries->removeAt(1);
    screen.setEnabled(true);
    EXPECT_EQ(texts(), "2 0 ");
    EXPECT_EQ(pooled(), 1);
}

TEST_F(Lists, ShareThePoolOfATemplateUntilTheLastHasGone) {
    auto& pools = UIResourceManager::instance();
    Ref<SceneObject> source = runtime::createObject("card");
    source->useRect().setSizeDelta({30, 40});
    auto &first = canvas->transform(), &second = source->transform();
    // A user counts once however often it registers. The first does so twice here, and a single
    // unregister below is enough to let it go.
    for (int i = 0; i < 2; ++i) pools.register_(source, first);
    pools.register_(source, second);

    auto copy = pools.getInstance(source), kept = pools.getInstance(source);
    copy->rectTransform().setSizeDelta({1, 1});
    pools.returnInstance(source, copy);
    EXPECT_EQ(copy->rectTransform().size(), Vec2(30, 40));
    // Three is the wanted number of idle copies, not an addition: one has just come back, so two
    // are made.
    pools.preloadInstance(source, 3);
    EXPECT_EQ(pooled(), 3);

    pools.unregister(source, first);
    EXPECT_TRUE(pools.isRegistered(source));
    pools.unregister(source, second);
    // The last unregister destroys the idle copies and no new ones are handed out. The copy that
    // is still out survives, and giving it back late leaves it active.
    EXPECT_FALSE(copy || pools.getInstance(source));
    pools.returnInstance(source, kept);
    EXPECT_TRUE(kept->isActive());
}

// ---- keys and children

class KeyedLists : public Lists {
protected:
    KeyedLists() { list.setProperty("list", KeyedListSeq(keyed)); }
    static KeyedEntry of(const std::string& key, const std::string& text) {
        return {key, entry(text)->map()};
    }
    Ptr<VoSeq<KeyedEntry>> keyed = makePtr<VoSeq<KeyedEntry>>();
};

TEST_F(KeyedLists, PickTheTemplateOfEachKey) {
    // Two keys share the coin template, one has the gear, and "nothing" matches neither: its entry
    // is left out and logged with its index 2, while the others are shown.
    for (auto key : {"gems", "sword", "nothing"}) keyed->add(of(key, key));
    open(R"("ViewKeyedListBinder": {"subUITemplates": [{"key": "gold, gems", "template": "@coin"},
                                                       {"key": "sword", "template": "@gear"}]})",
         R"({"name": "coin", "active": false, "Probe": {}}, {"name": "gear", "active": false, "Probe": {}})");
    EXPECT_EQ(texts(true), "coin:gems gear:sword ");
    EXPECT_EQ(log.count("has no template for its entry 2"), 1);
    // Entry 1 changes from gear to coin and entry 2 gets a template for the first time. Two
    // templates and three copies make the five children.
    keyed->set(1, of("gold", "1"));
    keyed->set(2, of("sword", "2"));
    steps(1);
    EXPECT_EQ(texts(true), "coin:gems coin:1 gear:2 ");
    EXPECT_EQ(all->childCount(), 5);
}

TEST_F(KeyedLists, PlayTheClipsOfNewItemsOneAfterTheOther) {
    open(
        R"("ViewAnimationKeyedListBinder": {"fallbackTemplate": "@item", "interval": 0.1})",
        R"({"name": "item", "active": false, "Probe": {}, "GroupAlpha": {}, "ClipPlayer": {"playAutomatically": false,
             "clip": {"tracks": {"GroupAlpha.alpha": [[0, 0], [0.05, 1]]}}}})");
    for (auto key : {"a", "b"}) keyed->add(of(key, key));
    steps(6);
    EXPECT_EQ(alphaOf(*items()[0]), 1);
    EXPECT_EQ(alphaOf(*items()[1]), 0);
    steps(8);
    EXPECT_EQ(alphaOf(*items()[1]), 1);
}

TEST_F(KeyedLists, ShowChildrenByNameAlsoThoseThatComeLate) {
    // gems finds a child of its name, key finds none and is logged. gold is hidden because no
    // entry asks for it, while title stays visible because it is on the ignore list.
    for (auto key : {"gems", "key"}) keyed->add(of(key, key));
    open(R"("ViewAsyncStaticKeyedListBinder": {"includeLocalChildren": true, "ignoreList": ["@title"]})",
         R"({"name": "title", "Probe": {}}, {"name": "gold", "Probe": {}}, {"name": "gems", "Probe": {}})");
    EXPECT_EQ(texts(true), "title: gems:gems ");
    EXPECT_EQ(log.count("Missing Static Child: key"), 1);

    auto& late = runtime::createObject("key");
    late.add<Probe>();
    list.setProperty("listRegisterTemplates", std::vector<Ref<SceneObject>>{late});
    keyed->set(0, of("gold", "rich"));
    steps(1);
    EXPECT_EQ(texts(true), "title: gold:rich key:key ");
    EXPECT_EQ(all->childCount(), 4);
    keyed->clear();
    EXPECT_EQ(texts(true), "title: ");
}

TEST_F(Lists, MoveEntriesThroughTheChildrenOfTheFile) {
    add(2);
    // Reversed, entry 0 goes to the last child: of the children c, b, a, two entries take a and b,
    // and c stays hidden.
    open(R"("ViewStaticListBinder": {"isReverse": true})",
         R"({"name": "c", "Probe": {}}, {"name": "b", "Probe": {}}, {"name": "a", "Probe": {}})");
    EXPECT_EQ(texts(true), "b:1 a:0 ");
    entries->insert(0, entry("new"));
    // Four entries, [new, 0, 1, 3], now face three children, so the last is left out and logged
    // with its index. After the two removals below, [1, 3] remain and it moves into view.
    add(1);
    steps(1);
    EXPECT_EQ(texts(true), "c:1 b:0 a:new ");
    EXPECT_EQ(log.count("StaticListBinder Overflow - ChildCount: 3 ActivateIndex: 3"), 1);
    log.clear();
    for (int i = 0; i < 2; ++i) entries->removeAt(0);
    EXPECT_EQ(texts(true), "b:3 a:1 ");
}

TEST_F(Lists, AMovedEntryMayAnswerByReplacingTheList) {
    add(3);
    open(R"("ViewStaticListBinder": {})",
         R"({"name": "a", "Probe": {}}, {"name": "b", "Probe": {}}, {"name": "c", "Probe": {}})");
    for (bool comes : {true, false}) {
        auto next = makePtr<Entries>();
        for (auto* text : {"x", "y", "z"}) next->add(entry(text));
        (*entries)[1]->setCallback<std::string>("heardCallback", [&](const std::string&) {
            // The answer comes in the middle of moving the old entries. If the rest of that move
            // were still carried out, old texts would cover x, y and z. The condition lets the
            // list be replaced once.
            if (entries != next) list.setSequence(entries = next);
        });
        // Keeps the old list alive while its own insert or removal runs, since the answer puts
        // another into entries.
        auto old = entries;
        comes ? old->insert(0, entry("new")) : old->removeAt(0);
        EXPECT_EQ(texts(true), "a:x b:y c:z ");
    }
}

// ---- windows

TEST_F(Lists, RebindOnlyTheCopiesThatLeaveTheWindow) {
    add(100);
    open(R"("ViewInfiniteListBinder": {"subUITemplate": "@item"})");
    EXPECT_EQ(all->rectTransform().size().y, 10000);
    // Puts the given entry at the upper edge and returns how many copies were bound anew. Five of
    // the 100 entries fill the view, so the way ends at 95, and position 1 is the top: entry 47.5
    // gives 0.5.
    auto scrollTo = [&](float entry) {
        for (auto* item : items()) probe(*item).hearings = 0;
        scroll->setNormalizedPosition(Axis::Vertical, 1 - entry / 95);
        steps(1);
        return std::ranges::count_if(items(), [](auto* item) { return probe(*item).hearings > 0; });
    };
    EXPECT_EQ(scrollTo(47.5f), 10);
    EXPECT_EQ(texts(), "46 47 48 49 50 51 52 53 54 55 ");
    // Three entries further up, 53 to 55 drop out and 43 to 45 come in. The seven between them
    // must not be bound again.
    EXPECT_EQ(scrollTo(44.5f), 3);
    EXPECT_EQ(texts(), "43 44 45 46 47 48 49 50 51 52 ");
    scrollTo(95);
    EXPECT_EQ(texts(), "90 91 92 93 94 95 96 97 98 99 ");
}

TEST_F(Lists, AGridLoadsOverFramesAndCentresAShortRow) {
    open(
        R"("ViewInfiniteGridListBinder": {"subUITemplate": "@item", "maxBatchSize": 3, "isCenterIfNotEnough": true})");
    add(1);
    steps(1);
    EXPECT_EQ(cornerOf(*items()[0]), Vec2(150, 0));
    // Three new copies may come in a frame, so the one already there becomes four. The other 26 of
    // a full window of 30 need nine more frames, and 20 are given.
    add(5000);
    steps(1);
    EXPECT_EQ(texts(), "0 1 2 3 ");
    EXPECT_EQ(cornerOf(*items()[0]), Vec2(50, 0));
    steps(20);
    EXPECT_EQ(items().size(), 30u);

    scroll->setNormalizedPosition(Axis::Vertical, 0);
    steps(1);
    EXPECT_THAT(texts(), testing::HasSubstr("5000 "));
    for (bool enabled : {false, true}) screen.setEnabled(enabled);
    EXPECT_EQ(scroll->normalizedPosition().y, 1);
}

TEST_F(Lists, AGridBelowAHeaderMeasuresItsOwnPart) {
    add(400);
    view = show(screen,
                R"({"box": [0, 0, 400, 500], "ZephScope": {}, "ScrollView": {"content": "@page"}, "kids": [
        {"name": "page", "box": ["wide top"], "Column": {}, "kids": [
            {"name": "header", "box": [0, 0, 400, 3000]},
            {"name": "list", "box": [0, 0, 400, 0], "ZephNamespaceScope": {},
             "ViewInfiniteGridListBinder": {"subUITemplate": "@item"}, "kids": [)" +
                    std::string(ITEM) + "]}]}]}");
    all = view->find("page/list");
    steps(10);
    // Four items fit side by side, so 400 entries make 100 rows or 10000 units. With the header of
    // 3000, less the visible 500, the way is 12500, and this position puts the start of the list
    // at the upper edge. A window measured from the top of the page would begin 30 rows too late,
    // at entry 120.
    view->get<ScrollView>()->setNormalizedPosition(Axis::Vertical, 1 - 3000 / 12500.0f);
    steps(1);
    EXPECT_THAT(texts(), testing::StartsWith("0 1 2 3 "));
}

TEST_F(Lists, ItemsWithoutASizeMakeNoWindow) {
    add(3);
    open(R"("ViewInfiniteListBinder": {"subUITemplate": "@item"})",
         R"({"name": "item", "box": [0, 0, 0, 0]})");
    // The one child is the template: a size of 0 gives no number of items that fill a window, so
    // no copy is made.
    EXPECT_EQ(all->childCount(), 1);
}

TEST_F(Lists, TellThePageSizeAndWhenTheLastPageComes) {
    add(40);
    std::vector<int> told;
    list.setProperty("scrollGetItemCountCallback", Callback<int>([&](int cells) { told.push_back(cells); }));
    list.setCallback("scrollExpandCallback", [&](const Sender& sender) { told.push_back(-sender.number); });
    open(
        R"("Grid": {"gap": [10, 10]}, "ViewListBinder": {"subUITemplate": "@item"}, "ViewScrollCallbackBinder": {},
            "ViewGridScrollBinder": {"scrollX": true})");
    scroll->horizontal = false;
    for (float position : {0.5f, 0.2f, 0.1f, 0.5f}) scroll->setNormalizedPosition(Axis::Vertical, position);
    // With a gap a step is 110, so three cells fit into the width of 400 and four into the height
    // of 500, which makes 12. The minus marks the call for more, which comes once in four
    // positions.
    EXPECT_EQ(told, (std::vector{12, -12}));
    list.setProperty("scrollValue", 3);
    EXPECT_EQ(all->rectTransform().offset(), Vec2(330, 0));
}

// ---- appearing

TEST_F(Lists, ALongFrameStartsSeveralWaitingItems) {
    open(R"("ViewAlphaTweenedActivation": {"interval": 0.05},
            "ViewListBinder": {"subUITemplate": "@item", "activation": "@."})");
    auto activation = all->get<ViewListActivation>();
    add(6);
    EXPECT_EQ(alphaOf(*items()[0]), 0);
    // One long frame of 0.21 holds four intervals of 0.05, so four of the six items start and two
    // keep waiting.
    runtime::Runtime::step(0.21);
    EXPECT_EQ(activation->pending().size(), 2u);
    // Without the activation nothing would start the waiting items, so they become visible at
    // once, while a fade that has begun goes on.
    runtime::destroy(activation);
    steps(1);
    EXPECT_EQ(alphaOf(*items()[5]), 1);
    EXPECT_LT(alphaOf(*items()[0]), 1);
}

TEST_F(Lists, ItemsFlyToTheirPlacesAlsoWhenTheyAreUsedAgain) {
    open(R"("Column": {}, "ViewPositionTweenedActivation": {"tweenPosition": "@^", "interval": 0.05},
            "ViewListBinder": {"subUITemplate": "@item", "activation": "@."})",
         R"({"name": "item", "box": [0, 0, 100, 100], "Probe": {}, "kids": [{"name": "face", "box": "fill"}],
             "PositionFromTween": {"target": "@face", "lateInit": true}})");
    // The second round gets copies that have flown before. They must start from afar again and not
    // from where they came to rest.
    for (int round = 0; round < 2; ++round) {
        entries->clear();
        add(2);
        steps(3);
        EXPECT_GT(items()[0]->child(0).transform().localPosition().xy().length(), 50);
        steps(30);
        for (auto* item : items()) EXPECT_LT(item->child(0).transform().localPosition().xy().length(), 0.01f);
    }
}

TEST_F(Lists, TweensStayBetweenTheirEndsAndTellOfTheirEnd) {
    auto& tween = runtime::createObject("badge").add<ScaleTween>();
    // The curve overshoots to 3 before it ends at 1, but the scale may not pass its goal of 2 on
    // the way.
    tween.lerpCurve = {{0, 0}, {0.1f, 3}, {0.2f, 1}};
    int ends = 0;
    auto handle = tween.onTweenFinishEvent.register_([&] { ++ends; });
    tween.start({2, 2, 2});
    steps(7);
    EXPECT_EQ(tween.transform().localScale().x, 2);
    // A reset takes the scale back to 1 and is no end, so nothing is told. The next start tells
    // its end once and switches the tween off.
    tween.resetTween();
    steps(20);
    EXPECT_EQ(tween.transform().localScale().x + float(ends), 1);
    tween.start({3, 3, 3});
    steps(20);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(tween.enabled());
}

TEST(Paging, TheLastPageIsShort) {
    std::vector<int> all(45);
    EXPECT_EQ(getItemInRange(all, 0, 20).size(), 20u);
    // A range is cut at the end: from 40 on, 5 of the 20 are left. A start equal to the size is
    // still valid and gives an empty page, one beyond it throws.
    EXPECT_EQ(getItemInRange(all, 40, 20).size(), 5u);
    EXPECT_TRUE(getItemInRange(all, 45, 20).empty());
    EXPECT_THROW(getItemInRange(all, 46, 20), ArgumentOutOfRangeException);
}

}
