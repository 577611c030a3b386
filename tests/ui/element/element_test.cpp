// The tree of elements, and what each kind of element sets.
#include "ui/element/displays.h"
#include "ui/element/livesequence.h"
#include "ui/element/propertymap.h"
#include "ui/element/sequence.h"
#include "ui/element/states.h"
#include "ui/element/views.h"
#include "ui/older/attach.h"

using namespace Tavik;
using namespace Tavik::test;
using testing::StrEq, testing::ThrowsMessage;

TEST(Routes, JoinedAndSteppedPathsAreTheSame) {
    auto step = [](std::uint16_t from, std::string_view name) { return UIRouter::getRouteCode(from, name); };
    auto a = step(0, "a"), bc = step(step(0, "b"), "c");
    // Joining the code of "a" with that of "b/c" must give what stepping through a, b and c gives,
    // as whole branches are moved by joining while names are looked up by stepping.
    EXPECT_EQ(UIRouter::joinRoutes(a, bc), step(step(a, "b"), "c"));
    EXPECT_NE(UIRouter::joinRoutes(a, bc), UIRouter::joinRoutes(bc, a));
    // Code 0 is the root and changes nothing on either side of a join, just as an empty name adds
    // no step.
    EXPECT_EQ(UIRouter::joinRoutes(0, bc), bc);
    EXPECT_EQ(UIRouter::joinRoutes(bc, 0), bc);
    EXPECT_EQ(step(a, ""), a);
    EXPECT_EQ(
        UIRouter::internalGetRouteCode({UIRouter::Route(UIRouter::tokenize("b")), UIRouter::tokenize("c")}),
        bc);
    // The first number fills the upper 16 bits: 1 * 65536 + 2 = 65538.
    EXPECT_EQ((RouteKey{1, 2}.hash()), 65538);
}

TEST(Elements, AttachLateAndSpliceIntoTwoScreens) {
    UIElement first, second, group, card;
    MapLog firstLog(first), secondLog(second), groupLog(group), cardLog(card);
    TextElement title{card, "title"};
    title.setText("Gift");
    EXPECT_EQ(cardLog.take(), "title.enable=on title.text=Gift");

    // Attaching replays what the card already holds into the new root's map, each path now with
    // "card" in front. Values may therefore be set before or after attaching.
    card.attachTo(group, "card");
    EXPECT_EQ(groupLog.take(), "card.enable=on card/title.enable=on card/title.text=Gift");
    EXPECT_EQ(&title.root(), &group);

    UIElement shelf{second, "shelf"};
    // Spliced under an empty name the group's paths stay as they are; under "offer" on the shelf
    // they get both names in front. One element thus feeds two screens.
    group.spliceInto(first, "");
    group.spliceInto(shelf, "offer");
    EXPECT_EQ(firstLog.take(), ".enable=on card.enable=on card/title.enable=on card/title.text=Gift");
    EXPECT_EQ(secondLog.take(),
              "shelf.enable=on shelf/offer.enable=on shelf/offer.enable=on shelf/offer/card.enable=on "
              "shelf/offer/card/title.enable=on shelf/offer/card/title.text=Gift");

    // A target that moves takes the splice along.
    UIElement top;
    second.attachTo(top, "page");
    // This log begins after the move, so it misses the replay and notes only what changes from
    // here on.
    MapLog topLog(top);
    title.setText("Sold");
    card.setCallback("tap", [] {});
    EXPECT_EQ(groupLog.take(), "card/title.text=Sold card.tap=()");
    EXPECT_EQ(firstLog.take(), "card/title.text=Sold card.tap=()");
    EXPECT_EQ(topLog.take(), "page/shelf/offer/card/title.text=Sold page/shelf/offer/card.tap=()");
    // The card and the second screen now have a root above them. Changes go to that root's map,
    // and the maps they had as roots stay quiet.
    EXPECT_EQ(cardLog.take() + secondLog.take(), "");

    // What a target sets in that place stays its own.
    first.setEnabled(false);
    EXPECT_TRUE(group.enabled());
}

TEST(Elements, RefuseWhatBreaksTheTree) {
    UIElement screen, spliced, attached{screen, "a"};
    spliced.spliceInto(screen, "s");
    // Compares the whole message, so a refusal for another reason does not pass.
    auto refusal = [](const char* message) {
        return ThrowsMessage<InvalidOperationException>(StrEq(message));
    };
    // An element has one parent at most, and the message names the place that was refused.
    EXPECT_THAT([&] { attached.attachTo(screen, "b"); }, refusal("Element is already attached: b"));
    EXPECT_THAT([&] { spliced.attachTo(screen, "b"); }, refusal("Cannot attach to a spliced element"));
    EXPECT_THAT([&] { attached.spliceInto(spliced, "b"); }, refusal("ALREADY IN ATTACH MODE"));
    // Only a root owns the map, so a raw write through an attached element is refused.
    EXPECT_THAT([&] { attached.internalSet(RouteKey(), 1); }, refusal("Only root element can set property"));
    // The screen would become its own ancestor, and a walk up to the root would never end.
    EXPECT_THROW(screen.attachTo(attached, "loop"), InvalidOperationException);
}

TEST(Elements, BelowABakedRootStartWithoutProperties) {
    UIElement card, icon;
    // Below a baked root the attached icon does not announce its enable, unlike the elements in
    // the tests above. The log notes only the property that is set afterwards.
    card.setSubElementFromBaked<UIElement>();
    MapLog log(card);
    icon.attachTo(card, "icon");
    icon.setProperty("count", 2);
    EXPECT_EQ(log.take(), "icon.count=2");
}

TEST(Elements, AreAttachedByTheirNames) {
    runtime::LogCapture log;
    UIElement bar, gold, gems;
    MapLog changes(bar);
    std::vector<UIElement*> attached;
    UIElementUtil::attachSubMapByAttribute(
        &bar, {{"gold", &gold, "coin"}, {"gone", nullptr}, {"gems", &gems}}, &attached);
    EXPECT_EQ(changes.take(), "coin.enable=on gems.enable=on");
    EXPECT_EQ(attached, (std::vector{&gold, &gems}));
    EXPECT_TRUE(log.has(" _attachSubMapByAttr: UIElement gone is null."));
}

TEST(Elements, KeepValuesByTheirExactType) {
    UIElement element;
    MapLog log(element);
    element.setProperty("n", 1);
    // Setting an equal value keeps the entry object, which the pointer shows, but still reports a
    // change: the log has the 1 twice.
    auto* box = entryOf(element, "n");
    element.setProperty("n", 1);
    EXPECT_EQ(entryOf(element, "n"), box);
    // There is no conversion between types: an int of 1 is not found as a float, and a plain get
    // of the wrong type gives 0. A literal is stored as std::string.
    EXPECT_FALSE(element.tryGetProperty<float>("n"));
    element.setProperty("n", "one");
    EXPECT_EQ(log.take(), ".n=1 .n=1 .n=one");
    EXPECT_EQ(element.getProperty<int>("n"), 0);
    EXPECT_EQ(element.getProperty<std::string>("n"), "one");

    // A null pointer counts as no value at all.
    element.setProperty("nothing", Ptr<int>());
    EXPECT_FALSE(element.tryGetProperty<Ptr<int>>("nothing"));
}

TEST(Elements, TakeCallbacksInEveryForm) {
    struct Counter {
        int sum = 0;
        void add(int n) { sum += n; }
    } counter;
    ButtonElement button;
    VoEvent<> clicked;
    auto handle = clicked.register_([&] { counter.add(1); });
    button.setLeftClick(clicked);
    button.setCallback<int>("add", {&counter, &Counter::add});
    button.setCallback<int>("twice", [&](const Sender&, int n) { counter.add(2 * n); });
    // Act answers true only where a command with exactly these argument types is found. The sum is
    // 1 from the event, 10 from the member function and 2 * 100 from the lambda that also takes
    // the sender.
    EXPECT_TRUE(click(button) && act(button, "add", 10) && act(button, "twice", 100));
    EXPECT_EQ(counter.sum, 211);

    // Too few arguments, a float for an int, and a property that is no command: none of them may
    // call anything.
    EXPECT_FALSE(act(button, "add") || act(button, "add", 1.0f) || act(button, "enable"));
    // An empty callback counts as nothing offered, so a caller can ask before it calls.
    button.setRightClick(Callback<>());
    EXPECT_FALSE(act(button, "rightClickCallback"));
    button.resetCallback();
    EXPECT_FALSE(click(button));
}

TEST(Elements, EndOnlyTheirOwnCallbacksAlsoWhereTheyAreSpliced) {
    UIElement screen, place{screen, "close"};
    place.setCallback("own", [] {});
    auto button = std::make_unique<ButtonElement>();
    button->spliceInto(place, "");
    // The callback destroys the button it belongs to while it is running. The call must still come
    // to its end, and the button must take its click out of the place it was spliced into but
    // leave "own", which the place set itself.
    button->setLeftClick([&] { button = nullptr; });
    EXPECT_TRUE(click(place));
    EXPECT_FALSE(click(place));
    EXPECT_TRUE(act(place, "own"));
}

TEST(ControlElements, IgnoreTheEchoOfTheirOwnValue) {
    std::string told;
    ToggleElement toggle;
    toggle.valueChanged = [&](bool on) { told += on ? "on " : "off "; };
    // The first true below merely repeats this and is not told. The first false is told, and the
    // second is an echo again.
    toggle.setCurrentValue(true);
    for (bool value : {true, false, false}) act(toggle, "toggle", value);
    EXPECT_FALSE(toggle.getProperty<bool>("value"));

    DropdownElement dropdown;
    dropdown.onOptionChange = [&](int index) { told += toText(index) + " "; };
    dropdown.setValue(2);
    for (int index : {2, 3}) act(dropdown, "popupListIndexCallback", index);

    SliderElement slider;
    slider.onSliderChanged = [&](float value) { told += toText(value) + " "; };
    slider.setMinMax(0.5f, 2);
    // With false the value is set without telling. The fill is the value over the maximum, 1 / 2;
    // the minimum of 0.5 plays no part in it.
    slider.setSliderValue(1, false);
    EXPECT_EQ(slider.getProperty<float>("fillPercent"), 0.5f);
    act(slider, "sliderCallback", 1.0f);
    // With true the listener is told at once, and the control's report of the same 1.5 must not
    // tell it a second time.
    slider.setSliderValue(1.5f, true);
    act(slider, "sliderCallback", 1.5f);

    ValueInputElement input;
    input.onValueChange = [&](const std::string& text) { told += "[" + text + "]"; };
    // The first text is told even though it is empty, as nothing was known before it. The second
    // "a" repeats and is dropped.
    for (std::string text : {"", "a", "a"}) act(input, "inputCallback", text);
    EXPECT_EQ(told, "off 3 1.5 [][a]");
}

TEST(ControlElements, ABarShowsItsAmountBetweenItsBounds) {
    struct Case {
        int min, max, amount;
        bool capped, invert;
        const char* shown;
    };
    // Without a cap the amount may show beyond the maximum while the fill stops at 1. In the
    // fourth case the minimum is taken off both numbers, 4 - 2 = 2 and 10 - 2 = 8, and the
    // inverted fill is 1 - 2 / 8 = 0.75. An empty range fills nothing instead of dividing by zero.
    for (auto [min, max, amount, capped, invert, shown] : {
             Case{0, 10, 15, false, false, ".current=15 .max=10 .fillPercent=1"},
             Case{0, 10, 15, true, false, ".current=10 .max=10 .fillPercent=1"},
             Case{0, 10, -3, false, false, ".current=-3 .max=10 .fillPercent=0"},
             Case{2, 10, 4, false, true, ".current=2 .max=8 .fillPercent=0.75"},
             Case{5, 5, 5, false, false, ".current=0 .max=0 .fillPercent=0"},
             Case{-4, 0, -2, false, false, ".current=2 .max=0 .fillPercent=0.5"},
         }) {
        SimpleBar bar;
        bar.updateMinMax(min, max);
        // Starts after the bounds are set, so the line holds only what setCurrent writes.
        MapLog log(bar);
        bar.setCurrent(amount, capped, invert);
        EXPECT_EQ(log.take(), shown);
    }
}

TEST(ControlElements, StatesTravelAsText) {
    UIElement screen;
    MapLog log(screen);
    StateControlElement<ActiveInactiveState> glow{screen, "glow"};
    StateControlElement<std::string> theme{screen, ""};
    StateButtonElement<ActiveInactiveState> button{screen, ""};
    // A number without a name travels as its digits here, but the state button below looks its
    // states up and throws for the same 7.
    glow.setCurrentState(ActiveInactiveState(7));
    theme.setCurrentState("gold");
    button.setCurrentState(ActiveInactiveState::inactive);
    EXPECT_EQ(log.take(), "glow.enable=on glow.state=active glow.state=7 .state=gold .state=inactive");
    EXPECT_THROW(button.setCurrentState(ActiveInactiveState(7)), KeyNotFoundException);
}

TEST(Sequences, AStaticOneKeepsEntriesAndMapsSideBySide) {
    StaticUISequence<ButtonElement> list;
    EXPECT_FALSE(list.getProperty<ListSeq>("list"));
    list.initSequence(3, [](int) { return makePtr<ButtonElement>(); });
    // The list of maps is one object that lives as long as the sequence, so this copy of the
    // pointer sees each later change.
    auto maps = list.getProperty<ListSeq>("list");
    auto kept = makePtr<ButtonElement>();
    kept->setLeftClick([] {});
    list.addElement(kept);
    list.removeElement(list[1]);
    // After three entries, one added and one removed there are three, with the added one at index
    // 2. This fills up to five, and asking for two afterwards takes none away.
    list.ensureSeqSize(list, 5);
    list.ensureSeqSize(list, 2);

    ASSERT_EQ(list.Count(), 5);
    int index = 0;
    for (ButtonElement& entry : list) EXPECT_EQ(entry.map(), (*maps)[index++]);
    EXPECT_EQ(&list[2], kept.get());
    EXPECT_THROW(list.removeElement(ButtonElement()), IndexOutOfRangeException);
    // Clearing also takes the callbacks from the entries, so one that is still held elsewhere no
    // longer answers a click.
    list.clearSequence();
    EXPECT_TRUE(maps->empty());
    EXPECT_FALSE(click(*kept));
}

TEST(Sequences, ALiveOneFollowsItsSource) {
    auto source = makePtr<VoSeq<Ptr<TextElement>>>();
    UISequence<TextElement> list;
    list.setSequence(source);
    auto maps = list.getProperty<ListSeq>("list");
    // Both go in at the front, so the first one ends at index 1, and the maps have to shift along
    // with it.
    for (int i = 0; i < 2; ++i) source->insert(0, makePtr<TextElement>());
    EXPECT_EQ((*maps)[1], list[1]->map());
    source->clear();
    EXPECT_TRUE(maps->empty());
    // Even the same source gives a new list of maps, so whoever holds the old one has to fetch it
    // again.
    list.setSequence(source);
    EXPECT_NE(list.getProperty<ListSeq>("list"), maps);
}
