// From an element through the scopes to a binder, and back.
#include "core/text/localizationkey.h"
#include "ui/element/displays.h"
#include "ui/element/views.h"
#include "ui/view/registrationholder.h"
#include "ui/view/statetable.h"

using namespace Tavik;
using namespace Tavik::test;

// A weak symbol has a null address when no sanitizer runtime is linked, so the test below can ask
// for it at run time and skip itself.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*,
                                                                                std::size_t),
                                                                       void (*)(const volatile void*));

namespace {

// Three nested elements and a view whose scopes mirror them. "b" and "alias" both lead to title,
// one by its object name and one by its Namespace, while "same" adds no step to the path and stays
// at group. The members must keep their order, as each element is built with the one before it.
struct Scopes : WithViews {
    UIElement screen, group{screen, "a"};
    TextElement title{group, "b"};
    static constexpr auto NESTED = R"({"ZephScope": {}, "Probe": {}, "kids": [
        {"name": "a", "ZephNamespaceScope": {}, "kids": [
            {"name": "b", "ZephNamespaceScope": {}, "Probe": {}},
            {"name": "alias", "ZephNamespaceScope": {"Namespace": "b"}, "ViewBinder": {"canSetActive": false}, "Probe": {"canSetActive": false}},
            {"name": "same", "ZephNamespaceScope": {"useSceneObjectName": false}, "Probe": {}}]}]})";
};

// Values set before the view exists are replayed to the binders and later ones arrive as they are
// set. An int under "text" is not passed to a listener for strings, so "late" stays.
TEST_F(Scopes, ShowEachElementAtItsPath) {
    title.setText("early");
    group.setProperty("text", "group");
    auto& view = show(screen, NESTED);
    EXPECT_EQ(probe(view, "a/b").text, "early");
    title.setText("late");
    title.setProperty("text", 5);
    EXPECT_EQ(probe(view, "a/alias").text, "late");
    EXPECT_EQ(probe(view, "a/same").text, "group");
    EXPECT_EQ(probe(view).hearings, 0);
}

TEST_F(Scopes, FollowEnableAlsoWhileHidden) {
    auto& view = show(screen, NESTED);
    group.setEnabled(false);
    title.setEnabled(false);
    EXPECT_FALSE(view.find("a")->activeSelf());  // which has no binder in its file
    EXPECT_FALSE(view.find("a/b")->activeSelf());
    // The alias shares the disabled element but has canSetActive off, so it must stay active.
    EXPECT_TRUE(view.find("a/alias")->activeSelf());
    // Set while the object is inactive, to prove that the binder goes on listening when hidden.
    title.setText("unseen");
    title.setEnabled(true);
    group.setEnabled(true);
    EXPECT_TRUE(view.find("a/b")->isActive());
    EXPECT_EQ(probe(view, "a/b").text, "unseen");
}

TEST_F(Scopes, ReplayAnotherMapOnceAndLeaveWhatItLacks) {
    title.setText("first");
    auto& view = show(screen, NESTED);
    TextElement other;
    other.setText("root");
    // The second call brings the same map and must replay nothing, hence one hearing. The other
    // map has no "a", so the binders below keep their last text, and they no longer hear the old
    // element either.
    for (int i = 0; i < 2; ++i) view.get<ZephScope>()->setPropertyMap(other.map());
    title.setText("no longer heard");
    EXPECT_EQ(probe(view).hearings, 1);
    EXPECT_EQ(probe(view, "a/b").text, "first");
}

TEST_F(Scopes, GoOnListeningWhenAMonitorThrowsInTheReplay) {
    auto& view = show(screen, NESTED);
    TextElement other;
    other.setText("bad");
    // The probe's callback throws in the middle of the replay. The exception reaches the caller,
    // yet the scope must already be listening to the new map, or "good" would never arrive.
    other.setCallback<std::string>("heardCallback", [](const std::string& text) {
        if (text == "bad") throw Exception("no");
    });
    EXPECT_THROW(view.get<ZephScope>()->setPropertyMap(other.map()), Exception);
    other.setText("good");
    EXPECT_EQ(probe(view).text, "good");
}

TEST_F(Scopes, SkipNobodyWhenABinderEndsDuringAChange) {
    auto& view = show(screen, NESTED);
    Probe &first = probe(view, "a/b"), &second = probe(view, "a/alias");
    // Both probes on title send this callback, so the sender decides. Ending the first one while
    // the change is still being handed round must not make the loop pass over the second.
    title.setCallback<std::string>("heardCallback", [&](const Sender& sender, const std::string&) {
        if (sender.as<Probe>().orNull() == &first) first.markRestart();
    });
    title.setText("one");
    EXPECT_EQ(second.text, "one");

    runtime::destroy(second.object());
    title.setText("two");
    // Neither hears "two": the first waits for its restart and the second is destroyed. Both are
    // read before the next step, and second is not used after it.
    EXPECT_EQ(first.text + second.text, "oneone");
    steps(1);
    first.restart();
    EXPECT_EQ(first.text, "two");
}

// The binder starts with no scope above it, so its request has to wait. Once the object is put
// under a scope its name "a" leads to group, and the value set in between is delivered.
TEST_F(Scopes, KeepRequestsUntilThereIsAScopeAbove) {
    auto& loose = runtime::createObject("a");
    loose.add<ZephNamespaceScope>();
    auto& binder = loose.add<Probe>();
    steps(1);
    group.setProperty("text", "found");
    loose.setParent(&show(screen, R"({"ZephScope": {}})"));
    steps(1);
    EXPECT_EQ(binder.text, "found");
}

TEST_F(Scopes, ABinderWithoutOneSaysSo) {
    runtime::createObject("lost").add<Probe>();
    steps(1);
    EXPECT_EQ(log.count("Scope not found, lost"), 1);
    EXPECT_EQ(log.count("Scope is null!"), 2);
    log.clear();
}

TEST_F(Scopes, SettingAgainAllocatesNothing) {
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "only the sanitizers count allocations";
    auto& view = show(screen, NESTED);
    UIElement mirror;
    // Puts the screen under a second element as well, so that setting values is also measured with
    // this link in place.
    screen.spliceInto(mirror, "copy");
    // A hundred characters do not fit into the string's own buffer, so a needless copy would show
    // up as an allocation.
    const std::string longText(100, 'x');
    const LocalizationKey key{longText};
    auto setAll = [&](int i) {
        title.setText(i % 2 ? "odd" : "even");
        title.setProperty("long", longText);
        title.setProperty("key", key);
        title.setProperty("part", float(i));
        title.setProperty("color", Color());
        title.setEnabled(true);
    };
    // The first round may allocate, since it creates the properties; only the hundred rounds after
    // it are counted.
    setAll(0);

    // Static, because the hook is a plain function pointer and its lambda can capture nothing.
    static int allocations = 0;
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; },
                                              [](const volatile void*) {});
    for (int i = 1; i <= 100; ++i) setAll(i);
    EXPECT_EQ(int(allocations), 0);
    // One hearing for each of the 101 rounds, as the text alternates and so changes every time.
    EXPECT_EQ(probe(view, "a/b").hearings, 101);
}

TEST_F(Scopes, RegistrationsEndWithTheirObject) {
    VoEvent<> event;
    auto& object = runtime::createObject("holder");
    for (int i = 0; i < 2; ++i) RegistrationExtensions::addTo(event.register_([] {}), object);
    EXPECT_EQ(event.count(), 2);
    // Taken before the object is destroyed, so that the gone object can still be passed on below.
    Ref<SceneObject> gone = object;
    runtime::destroy(object);
    EXPECT_EQ(event.count(), 0);

    RegistrationGroup group;
    Registration kept = event.register_([] {});
    // Adding to an object that is gone neither ends the registration nor fails, so the count stays
    // at one until the group lets go.
    RegistrationExtensions::addTo(kept, gone);
    RegistrationExtensions::addTo(kept, &group);
    EXPECT_EQ(event.count(), 1);
    group.unregister();
    EXPECT_EQ(event.count(), 0);
}

TEST(StateTable, GivesTheEmptyValueForWhatItLacks) {
    StateBinderImpl<int> table;
    std::string told;
    auto handle = table.onStateChangedEvent.register_(
        [&](const std::string& name, int n) { told += name + toText(n); });
    table.changeState("A");
    table.initState({{"A", 1}, {"B", 2}});
    for (auto state : {"C", "B", "B"}) table.changeState(state);
    // "A" is told with 0 because the table is still empty, and filling it later tells nothing by
    // itself. The unknown "C" gives 0 too, and setting "B" twice is told twice.
    EXPECT_EQ(told, "A0C0B2B2");
    EXPECT_EQ(table.getCurrentStateValue(), 2);
    table.clearStates();
    EXPECT_EQ(table.getCurrentStateValue(), 0);
    // A state listed twice is refused instead of letting one value win.
    EXPECT_THROW(table.initState({{"A", 1}, {"A", 2}}), ArgumentException);
}

}
