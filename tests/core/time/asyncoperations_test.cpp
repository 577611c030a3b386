/*
 * Turns engine operations and asset loads into futures and follows them frame by frame. A future
 * does not finish at the moment its operation does, but in the next step of the runtime, so the
 * tests call step() before they look at a value. Loads of one asset share their result.
 */
#include "core/time/asyncoperations.h"

#include <gtest/gtest.h>

#include "runtime/runtime.h"
#include "support/testfolder.h"

using namespace ZephEngineBridge;
using runtime::Runtime;

namespace {

// An operation driven by hand: the test sets its progress and ends it when it likes.
struct Request : runtime::Operation {
    float part = 0;
    float progress() const override { return part; }
    void end() { complete(); }
};

struct Song {
    std::string title;
    void fields(runtime::FieldList& f) { f("title", title); }
};

}

TEST(AsyncOperation, BecomesAFutureWithItsProgress) {
    auto request = makePtr<Request>();
    auto future = AsyncOperationExtension::future(request);
    // The function is applied to the finished request, so it sees the last part: 0.25 * 2 gives
    // 0.5. Until then the future tells the request's own progress.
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

TEST(AsyncOperation, LoadsAnAssetOnceForAll) {
    using runtime::Assets;
    TestAssets assets;
    assets.write("Lobby.song.json", R"({"title": "Lobby"})");
    // Files are found by name and ending, so "Lobby" leads to Lobby.song.json.
    Assets::addKind<Song>(
        ".song.json", [](const runtime::AssetFile& file) { return file.record<Song>(); }, Assets::LARGE);

    runtime::AssetReference reference("Lobby"), missing("Missing");
    using AssetReferenceExtension::getOrLoadAssetAsync;
    auto first = getOrLoadAssetAsync<Song>(reference), second = getOrLoadAssetAsync<Song>(reference);
    EXPECT_FALSE(first.isCompleted());
    // Loading takes an unknown number of frames. The limit, at least 5 seconds with the sleeps,
    // lets a load that hangs end the loop.
    for (int i = 0; i < 5000 && !second.isCompleted(); ++i) {
        Runtime::step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(first.value()->title, "Lobby");
    EXPECT_EQ(first.value(), second.value());
    // Once loaded, the asset is there without another step.
    EXPECT_EQ(getOrLoadAssetAsync<Song>(reference).value(), first.value());

    runtime::LogCapture log;
    // A missing asset gives null and not a failed future, unlike an operation that was never
    // started.
    EXPECT_EQ(getOrLoadAssetAsync<Song>(missing).value(), nullptr);
    auto invalid = AsyncOperationHandleExtension::toFuture(runtime::AssetOperation<Song>());
    EXPECT_EQ(runtime::messageOf(invalid.exception()), "Invalid AsyncOperationHandle");
}
