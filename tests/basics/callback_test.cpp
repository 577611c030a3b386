/*
 * Covers the corners of Callback and RegistrationGroup: when a callback counts as empty, when two
 * are equal despite different ways of naming the object, and whether a group survives being
 * destroyed by one of its own registrations.
 */
#include "basics/callback.h"

#include <gtest/gtest.h>

#include <functional>

#include "basics/registration.h"

using namespace runtime;

namespace {

struct Clocked {
    void onClock(int) {}
};
struct Named {
    virtual ~Named() = default;
};
// With Named as first base, the Clocked part usually lies at another address than the Arrow
// itself, so equality cannot rest on comparing the raw pointers given.
struct Arrow : Named, Clocked {};

void ring(int) {}
void knock(int) {}

}

TEST(Callback, OfAnAbsentFunctionIsEmpty) {
    void (*noFunction)(int) = nullptr;
    EXPECT_FALSE(Callback<int>(noFunction));
    EXPECT_FALSE(Callback<int>(std::function<void(int)>()));
    EXPECT_FALSE(Callback<int>(Callback<long>()));
    EXPECT_TRUE(Callback<int>(std::function<void(int)>(ring)));
}

TEST(Callback, EqualsTheSameFunctionOnTheSameObject) {
    Arrow arrow, other;
    Callback<int> byBase{static_cast<Clocked*>(&arrow), &Clocked::onClock};
    EXPECT_TRUE(byBase == Callback<int>(&arrow, &Clocked::onClock));
    EXPECT_FALSE(byBase == Callback<int>(&other, &Clocked::onClock));
    EXPECT_TRUE(Callback<int>(ring) == Callback<int>(&ring));
    EXPECT_FALSE(Callback<int>(ring) == Callback<int>(knock));
}

TEST(RegistrationGroup, MayEndItsOwnOwner) {
    struct Holding final : RegistrationBody {
        std::shared_ptr<void> held;
        void unregister() override { held = nullptr; }
    };
    // Not by makePtr, whose memory would last as long as it is watched.
    std::shared_ptr<RegistrationGroup> owner = std::make_unique<RegistrationGroup>();
    auto body = std::make_shared<Holding>();
    // Closes a ring: the group will hold the body, and the body holds the group.
    body->held = owner;
    *owner += Registration();
    *owner += Registration(body);

    std::weak_ptr watched = owner;
    RegistrationGroup& group = *owner;
    owner = nullptr;
    // Only the body still keeps the group alive, so letting go of it destroys the group while its
    // own unregister is running.
    group.unregister();
    EXPECT_TRUE(watched.expired());
}
