// Tabs and carousels.
#include "ui/choice/carousel.h"
#include "ui/choice/tabs.h"
#include "ui/element/views.h"

using namespace Tavik;
using namespace Tavik::test;

// Checks tab groups, the toggler below them and carousels mostly through their elements, with
// clicks and the view's callbacks sent by hand. A tab group builds its tabs from a sequence of
// keys and follows later changes to it, and a carousel keeps its present and previous index in one
// property that a view can read. The last test covers the search for the card to snap to, which
// works on transforms alone.
TEST(Tabs, StandInTheOrderOfTheirKeysWithOneSelected) {
    runtime::LogCapture log;
    TabsGroupElement<int> tabs;
    std::string told;
    tabs.setOnTabClick([&](int key) { told += toText(key); });
    auto states = [&] {
        std::string letters;
        // One letter for each tab, from left to right: i for inactive, a for active.
        for (auto& tab : tabs.seq) letters += tab->getProperty<std::string>("state")[0];
        return letters;
    };
    tabs.select(1);
    // Selecting before there is a sequence is logged and does not throw, unlike an unknown key
    // later on.
    EXPECT_TRUE(log.has("Seq not set"));

    auto keys = makePtr<VoSeq<int>>(List<int>{4, 0, 1});
    tabs.setSequence(keys);
    EXPECT_EQ(states(), "iii");
    for (int i = 0; i < 2; ++i) tabs.select(1);
    for (int index : {1, 2, 2}) click(*tabs.tryGetElement(index));
    // The tabs stand as 0, 1, 4, whatever the order of the list. Both calls of select(1) tell 1,
    // the click on the selected 1 tells nothing, the first click on 4 tells 4 and the second
    // nothing.
    EXPECT_EQ(told, "114");
    EXPECT_FALSE(tabs.tryGetElement(3));
    EXPECT_THROW(tabs.select(9), KeyNotFoundException);

    keys->add(2);
    // The new key 2 goes in before 4, and 4 stays selected although its index moves from 2 to 3.
    EXPECT_EQ(states(), "iiia");
    keys->remove(4);
    tabs.select(0);
    EXPECT_EQ(states(), "aii");
    tabs.setSequence({7, 8});
    tabs.select(8);
    EXPECT_EQ(states(), "ia");
}

TEST(Tabs, ATogglerMayLeaveNoneSelected) {
    TabButtonElement tab;
    SelectionToggler<TabButtonElement> toggler(true);
    // The second call on the same tab switches it off again, and counts as a success too.
    EXPECT_TRUE(toggler.select(&tab) && toggler.select(&tab));
    EXPECT_FALSE(toggler.current());
    EXPECT_EQ(tab.currentState(), ActiveInactiveState::inactive);
}

TEST(Carousels, TellTheViewToScrollOnlyWhereItHasNot) {
    using Change = ElementSelectionChangesParam;
    CarouselElement<UIElement> carousel(true);
    auto change = [&] { return carousel.getProperty<Change>("carouselSelectionIndex"); };
    int focused = 0;
    carousel.setSelectionFocusedCallback(
        [&](const Ptr<UIElement>& entry) { focused += entry == carousel[1]; });
    for (int i = 0; i < 3; ++i) carousel.sequence->add(makePtr<UIElement>());
    EXPECT_EQ(change(), (Change{0, 0, true}));

    for (int index : {2, 3, -1}) carousel.setSelectionToIndex(index);
    // 3 and -1 lie outside the three entries and change nothing. The flag is true because the view
    // has yet to scroll there.
    EXPECT_EQ(change(), (Change{2, 0, true}));
    act(carousel, "carouselItemSelectedCallback", 1);
    // Here the view itself reports the card it stopped at, so the flag is false.
    EXPECT_EQ(change(), (Change{1, 2, false}));
    act(carousel, "carouselItemSelectedCallback", 1);
    EXPECT_EQ(focused, 2);
    // The repeated report calls the focus callback again, but does not make entry 1 its own
    // predecessor.
    EXPECT_EQ(carousel.previousSelectedElement, carousel[2]);
}

TEST(Carousels, SnapToTheFirstOfTheNearest) {
    std::vector<Ref<Transform>> cards;
    EXPECT_EQ(findClosestToSnapTarget(0, cards), 0);
    for (float x : {-5.0f, 3.0f, -3.0f})
        cards.emplace_back(runtime::createObject("card").transform())->setAt({x, 0});
    // The distances are 5, 3 and 3; of the two equal ones the earlier index wins.
    EXPECT_EQ(findClosestToSnapTarget(0, cards), 1);
}
