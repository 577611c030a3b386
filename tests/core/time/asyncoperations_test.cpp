#include "core/time/asyncoperations.h"

#include <gtest/gtest.h>

#include "runtime/runtime.h"

using namespace ZephEngineBridge;
using runtime::Runtime;

namespace {

struct Request : runtime::Operation {
    float part = 0;
    float progress() const override { return part; }
    void end() { complete(); }
};

}

TEST(AsyncOperation, BecomesAFutureWithItsProgress) {
    auto request = makePtr<Request>();
    auto future = AsyncOperationExtension::future(request);
    auto doubled =
        AsyncOperationExtension::future(request, [](const Ptr<Request>& r) { return r->part * 2; });
    auto failed = AsyncOperationExtension::future(
        request, [](const Ptr<Request>&) -> int { throw FormatException("Asset bundle corrupted"); });
    failed.onFailure([](const std::exception_ptr&) {});
    Runtime::steps(3);
    EXPECT_FALSE(future.isCompleted());
    request->part = 0.25f;
    EXPECT_EQ(future.progress(), 0.25f);
    EXPECT_EQ(doubled.progress(), 0.25f);

    request->end();
    EXPECT_FALSE(future.isCompleted());
    Runtime::step();
    EXPECT_EQ(future.value(), request);
    EXPECT_EQ(future.progress(), 1);
    EXPECT_EQ(doubled.value(), 0.5f);
    EXPECT_EQ(runtime::messageOf(failed.exception()), "Asset bundle corrupted");
    EXPECT_TRUE(runtime::isKind<FormatException>(failed.exception()));
}
