/*
 * Loads small tunes and large albums by key and checks when a load ends, what it gives and how
 * long the asset is kept. A tune is there as soon as load returns, while an album ends with a
 * frame on the main thread or when Assets::get waits for it. Keys can name a part in brackets,
 * such as Best[b], or be joined by labels that pick a file such as Any@HD. The tests write their
 * files first, because a load reads what is in the folder at that moment.
 */
#include <future>
#include <set>

#include "runtime/assets/fixture.h"
#include "runtime/device/workers.h"
#include "runtime/time/routine.h"

using namespace runtime;

using AssetsTest = AssetFolder;

TEST_F(AssetsTest, SmallOnesAreThereAtOnceAndLoadedOnce) {
    write("Music/Lobby.tune.json", R"({"title": "Dusk"})");
    auto tune = Assets::load<Tune>("Music/Lobby");
    ASSERT_TRUE(tune.isValid() && tune.isDone());
    EXPECT_EQ(tune.result()->title, "Dusk");
    EXPECT_EQ(Assets::load<Tune>("Music/Lobby").result(), tune.result());
    EXPECT_EQ(Assets::keyOf(tune.result()), "Music/Lobby");
    EXPECT_FALSE(AssetOperation<Tune>().isValid());
}

TEST_F(AssetsTest, WhatIsMissingOrBrokenEndsWithoutResult) {
    // The field is misspelt so that reading fails. The four keys leave one log line between them,
    // the one about this field; a key that leads nowhere just gives an empty result.
    write("Broken.tune.json", R"({"titel": "Dusk"})");
    LogCapture log;
    for (auto* key : {"Nowhere", "Broken", "", "Broken[part]"}) {
        auto load = Assets::load<Tune>(key);
        if (!load.isDone()) wait(load);
        EXPECT_FALSE(load.result()) << key;
    }
    EXPECT_EQ(log.count(), 1);
    EXPECT_TRUE(log.has("Broken.tune.json: no field \"titel\" in Tune"));
    write("Broken.tune.json", R"({"title": "Dawn"})");
    EXPECT_EQ(Assets::get<Tune>("Broken")->title, "Dawn");  // a failed load is tried again
}

TEST_F(AssetsTest, LargeOnesEndOnTheMainThread) {
    write("Best.album.json", R"({"tunes": [{"title": "a"}, {"title": "b"}]})");
    auto album = Assets::load<Album>("Best");
    auto tune = Assets::load<Tune>("Best[b]");
    // The sleep gives a worker time to read the file. The loads must still count as unfinished
    // afterwards, since a frame has to run before they end.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_FALSE(album.isDone() || tune.isDone() || album.result());  // no frame yet
    bool waited = false;
    // The routine is called twice: the first call flips first and waits for the album, the second
    // comes after the album is done and sets waited. It needs mutable because first is its own
    // copy, while waited is the test's variable.
    Routines::start([=, &waited, first = true]() mutable {
        if (std::exchange(first, false)) return Wait::until(album);
        waited = true;
        return Wait::done();
    });
    EXPECT_FALSE(Assets::load<Tune>("Best[none]").isDone());  // nobody waits for it
    wait(tune);
    // One more frame gives the routine its turn, in case the tune was done before the routine
    // could go on.
    Runtime::step();
    EXPECT_TRUE(waited);
    EXPECT_EQ(tune.result()->title, "b");
    EXPECT_EQ(album.progress(), 1);
    EXPECT_FALSE(Assets::get<Tune>("Best[c]"));

    Assets::setRoot(folder);
    EXPECT_EQ(Assets::get<Album>("Best")->tunes.size(), 2u);  // waits
}

TEST_F(AssetsTest, WhoCannotWaitReadsWhatNoWorkerHasBegun) {
    write("Best.album.json", R"({"tunes": [{"title": "a"}]})");
    std::promise<void> end;
    std::shared_future ended = end.get_future().share();
    // Eight tasks that wait for one promise keep the workers busy, so the album's load stays in
    // the queue and get has to read the file on this thread.
    for (int i = 0; i < 8; ++i) Workers::run([&] { ended.wait(); });
    auto album = Assets::load<Album>("Best");
    EXPECT_EQ(Assets::get<Album>("Best")->tunes.size(), 1u);
    EXPECT_TRUE(album.isDone());
    // The promise must be kept before finishAll, which would otherwise wait for tasks that cannot
    // end. The tasks refer to the local ended, so they must be through before the test returns.
    end.set_value();
    Workers::finishAll();
    Runtime::step();
}

TEST_F(AssetsTest, AllOfAKindAreLoadedInTheOrderOfTheirPlaces) {
    // Five files make four keys, since Menu/Rain and Menu/Rain@HD are one asset with two files.
    for (auto* file : {"Battle/Hit", "Menu/Click", "Menu/Rain", "Menu/Rain@HD", "Rest"})
        write(file + std::string(".tune.json"), "{}");
    auto keys = [](const std::vector<std::string>& begins) {
        std::set<std::string> found;
        for (auto& tune : Assets::loadAll<Tune>(begins)) found.insert(tune.untyped()->key());
        return found;
    };
    EXPECT_EQ(keys({"Menu/"}), (std::set<std::string>{"Menu/Click", "Menu/Rain"}));
    EXPECT_EQ(keys({"Rest", "Battle"}), (std::set<std::string>{"Battle/Hit", "Rest"}));
    EXPECT_EQ(keys({""}).size(), 4u);
    // The set in keys sorts what it gets, so order is checked here: Rest comes first because its
    // beginning is listed first, although Battle/Hit sorts before it.
    EXPECT_EQ(Assets::loadAll<Tune>({"Rest", "Battle"}).front().untyped()->key(), "Rest");
}

TEST_F(AssetsTest, LabelsChooseTheFile) {
    write("Any.tune.json", R"({"title": "any"})");
    write("Any@HD.tune.json", R"({"title": "HD"})");
    write("Small@SD.tune.json", R"({"title": "SD"})");
    auto title = [](auto... keys) {
        // Taking the result at once works because tunes are small. With a large kind it would
        // still be empty here.
        auto tune = Assets::load<Tune>(keys...).result();
        return tune ? tune->title : "";
    };
    // Name and labels may come in any order, and a label without a file falls back to the plain
    // one. Small has only an SD file, so it is found without a label but not with HD. Two names at
    // once, or a label alone, find nothing.
    EXPECT_EQ(title("Any", "HD"), "HD");
    EXPECT_EQ(title("UHD", "Any"), "any");
    EXPECT_EQ(title("Any"), "any");
    EXPECT_EQ(title("Any", "SD", "HD"), "any");
    EXPECT_EQ(title("Small"), "SD");
    EXPECT_EQ(title("Small", "HD"), "");
    EXPECT_EQ(title("Any", "Small"), "");
    EXPECT_EQ(title("HD"), "");
}

TEST_F(AssetsTest, StaysWhileSomebodyHoldsIt) {
    write("a.tune.json", "{}");
    write("b.album.json", R"({"tunes": [{"title": "x"}]})");
    auto load = Assets::load<Tune>("a");
    std::weak_ptr<Tune> alive = load.result();
    // The copy is a second hold on the asset. Releasing load empties that handle only; the tune
    // goes when other is released too.
    auto other = load;
    Assets::release(load);
    EXPECT_FALSE(load.isValid());
    EXPECT_FALSE(alive.expired());
    Assets::release(other);
    EXPECT_TRUE(alive.expired());

    // The part shares ownership with its album, so holding one tune keeps the whole album through
    // unloadUnused.
    auto part = Assets::get<Tune>("b[x]");
    std::weak_ptr<Album> album = Assets::get<Album>("b");
    EXPECT_TRUE(Assets::unloadUnused()->isDone());
    EXPECT_EQ(part->title, "x");
    EXPECT_FALSE(album.expired());
    part = nullptr;
    Assets::unloadUnused();
    EXPECT_TRUE(album.expired());
}

TEST_F(AssetsTest, ReferencesShareOneLoad) {
    write("a.tune.json", R"({"title": "a"})");
    write("b.tune.json", R"({"title": "b"})");
    // The two fields differ: tune is loaded together with the tree, next keeps just the key until
    // somebody asks for it.
    write("Box.tree.json", R"({"name": "Box", "add": [{"Player": {"tune": "a", "next": "b"}}]})");
    auto box = Assets::get<Player>("Box");
    ASSERT_TRUE(box);
    EXPECT_EQ(box->tune->title, "a");
    auto& player = instantiate(*box);
    // A copy points to the same tune as its template; instantiate doesn't copy assets.
    EXPECT_EQ(player.tune, box->tune);
    EXPECT_FALSE(player.next.operation<Tune>().isValid());
    EXPECT_EQ(player.next.load<Tune>().result()->title, "b");
    EXPECT_EQ(player.next.asset<Tune>(), Assets::get<Tune>("b"));
    // The reference has a tune loaded, so asking for it as another type gives nothing.
    EXPECT_FALSE(player.next.asset<Album>());
    EXPECT_EQ(AssetReference::fromText("Atlas/Gear[sword]"), AssetReference("Atlas/Gear", "sword"));
}
