// What calls out may find its owner, its argument or itself gone afterwards. The sanitizers are the judges.
#include <gtest/gtest.h>

#include "core/events/relay.h"
#include "core/events/smartevent.h"
#include "core/futures/control.h"
#include "core/lists/freelist.h"
#include "core/lists/listextension.h"
#include "core/names.h"
#include "runtime/scene.h"

using namespace Tavik;

namespace {

// At 100 characters the text lies on the heap rather than inside the string object, so a read
// after its release shows up in the sanitizers.
const std::string LONG_TEXT(100, 'x');

struct Portrait : SceneComponent {
    FutureControl<int> request{this};
    int shown = 0;
    void show(const Future<int>& picture) {
        request.setFuture(picture, [self = Ref(this)](int value) { self->shown = value; });
    }
};

}

TEST(Lifetimes, AComponentsControlEndsWhenItIsDestroyed) {
    Promise<int> picture;
    List<Portrait*> portraits;
    for (int i = 0; i < 3; ++i) {
        portraits.push_back(&runtime::createObject("Portrait").add<Portrait>());
        portraits.back()->show(picture.future());
    }
    // Destroyed while the picture is pending: its control completes at once, and the later 7
    // reaches the other two portraits alone.
    runtime::destroy(portraits[0]->object());
    EXPECT_TRUE(portraits[0]->request.isCompleted());
    picture.resolve(7);
    EXPECT_EQ(portraits[0]->shown, 0);
    EXPECT_EQ(portraits[1]->shown, 7);
    EXPECT_EQ(portraits[2]->shown, 7);
}

TEST(Lifetimes, ADestroyedComponentHearsOfNoFailure) {
    Promise<int> picture;
    auto& portrait = runtime::createObject("Portrait").add<Portrait>();
    // The success handler is left empty. The failure handler must stay silent because the
    // component is gone before the promise is rejected.
    portrait.request.setFuture(picture.future(), {}, [](const std::exception_ptr&) { ADD_FAILURE(); });
    runtime::destroy(portrait.object());
    picture.reject(makeError(Exception("no such picture")));
}

TEST(Lifetimes, ListenersSeeOneCopyOfTheValues) {
    List<std::string> names;
    // Replacing the list destroys the very string that is being passed as the argument.
    auto refill = [&](const std::string&) { names = List<std::string>(50, "other"); };
    int heard = 0;
    auto read = [&](const std::string& name) { heard += name == LONG_TEXT; };

    ZephEngine::SmartEvent<std::string> event;
    // The event gets refill before read and the relay gets them the other way round. heard reaches
    // 2 only if read finds the old text in both.
    auto first = event.register_(refill), second = event.register_(read);
    names = {LONG_TEXT};
    event.fire(names[0]);

    ZephEngine::Relay<std::string> relay;
    relay.AddListener(read);
    relay.AddListener(refill);
    names = {LONG_TEXT};
    relay.Dispatch(names[0]);
    EXPECT_EQ(heard, 2);
}

TEST(Lifetimes, AFunctionMayDropTheFutureThatCallsIt) {
    auto held = futures::success(LONG_TEXT);
    auto next = held.flatmap([&](const std::string& text) {
        // The future that owns text is replaced during its own callback, yet text is still read on
        // the next line.
        held = futures::success(LONG_TEXT);
        return futures::success(text);
    });
    auto both = held.combine(next, [&](const std::string& a, const std::string& b) {
        // Both sources are cleared before a and b are read, so the running call has to keep their
        // values alive.
        held = next = {};
        return a + b;
    });
    EXPECT_EQ(both.value(), LONG_TEXT + LONG_TEXT);
}

TEST(Lifetimes, AListenerMayHoldTheLastPointerToItsRelay) {
    auto owner = makePtr<ZephEngine::Relay<>>();
    auto& relay = *owner;
    relay.AddListener([] {});
    std::weak_ptr watched = owner;
    // The listener now owns the relay that stores it. RemoveAll therefore destroys the relay while
    // its own method is still running, which is why the reference was taken before the move.
    relay.AddListener([owner = std::move(owner)] {});
    relay.RemoveAll();
    EXPECT_TRUE(watched.expired());
}

TEST(Lifetimes, AListMayGrowWhileItIsMapped) {
    List<std::string> names{LONG_TEXT};
    auto copies = ZephEngine::ListExtension::map(names, [&](const std::string& name) {
        // Growing the list can move its elements while name still refers to one of them.
        names.resize(20);
        return name;
    });
    EXPECT_EQ(copies[0], LONG_TEXT);
}

TEST(Lifetimes, AFreedSlotForgetsItsPlainRecord) {
    struct Entry {
        const char* name = nullptr;
        bool alive = false;
    };
    FreeList<Entry> entries;
    int index = entries.add({"bat", true});
    // A plain record has no destructor to clear it, so removal itself must reset the slot; the
    // index stays readable afterwards.
    entries.remove(index, false, false);
    EXPECT_FALSE(entries[index].alive);
}
