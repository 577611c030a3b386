// Once its pools are warm, a fight needs no memory.
#include <gtest/gtest.h>

#include "players/battle/melee.h"

using namespace Tavik;

// The address sanitizer owns the heap, and tells who asks. Without it there is no such function.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(
    void (*onAllocation)(const volatile void*, std::size_t), void (*onFree)(const volatile void*));

static thread_local long allocations = 0;

// A pool still grows whenever more is in the air than ever before. So this waits for a quiet stretch, long
// enough for every weapon to fire and for the wolf to dash.
TEST(SteadyFrames, AllocateNothingForMonstersShotsHitsAndEvents) {
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "needs the address sanitizer";
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; },
                                              [](const volatile void*) {});
    constexpr int FRAMES_A_SECOND = 16, QUIET_SECONDS = 8, MOST_SECONDS = 180;
    Melee melee({.monsters = 50, .health = 1'000'000});
    melee.halt();
    ASSERT_GT(allocations, 0);

    float healthBefore = 0;
    for (int second = 0, quietSeconds = 0; quietSeconds < QUIET_SECONDS; ++second) {
        ASSERT_LT(second, MOST_SECONDS) << "the fight allocates again and again";
        if (quietSeconds == 0) healthBefore = melee.horde.health();
        allocations = 0;
        for (int frame = 0; frame < FRAMES_A_SECOND; ++frame) melee.frame(1.0 / FRAMES_A_SECOND);
        quietSeconds = allocations == 0 ? quietSeconds + 1 : 0;
    }
    EXPECT_LT(melee.horde.health(), healthBefore - 1000);
}
