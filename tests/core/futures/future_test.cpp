#include <gtest/gtest.h>

#include "basics/log.h"
#include "core/names.h"

using namespace Tavik;

TEST(Future, Quick) {
    Promise<int> p;
    int got = 0;
    auto doubled = p.future().map([](int n) { return n * 2; });
    doubled.onSuccess([&](int n) { got = n; });
    p.resolve(21);
    EXPECT_EQ(got, 42);
    EXPECT_EQ(futures::sequence(List<Future<int>>{p.future(), doubled}).value(), (List<int>{21, 42}));
    auto c = p.future().combine(doubled, [](int a, int b) { return a + b; });
    EXPECT_EQ(c.value(), 63);
    EXPECT_EQ(futures::recoverWith(c, [](auto&) { return futures::success(1); }).value(), 63);
    EXPECT_EQ(futures::tryMap(c, [](int) { throw Exception("x"); }).isFailure(), true);
    EXPECT_EQ(c.flatmap([](int) { return futures::sTrue(); }).as<int>().value(), 1);
    EXPECT_EQ(futures::map(c, [](int) {}).andThen([](auto&) {}).value(), 63);
    EXPECT_TRUE(futures::asAny(c).isSuccess());
    futures::logFailureError(c, "x", true);
    FutureControl<int> control;
    control.setFuture(c, [&](int n) { got = n; });
    EXPECT_EQ(got, 63);
}
