/*
 * Loads small tables through a loader whose files come from promises that the test resolves by
 * hand, so the test decides when and in which order they arrive. The fixture rebuilds the two
 * table managers, which outlive a test, and its source hands the arriving bytes to the serializer.
 * Expectations can follow an arrival directly, because loading goes on inside the resolve call.
 * Some tests pass the loader by and give a manager or a source its parameter themselves.
 */
#include "data/table/configdataloader.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "data/table/loadtable.h"
#include "data/table/sources/webrequestconfiginfosource.h"
#include "support/gameassets.h"

namespace Tavik {

namespace {

struct HerbInfo : ConfigInfo<int, HerbInfo> {
    static constexpr std::string_view DATA_PREFIX = "Plants/HerbInfo";
    std::int32_t id = 0, price = 0;
    int _key() const { return id; }
    void fields(FieldList& f) { f("id", id)("price", price); }
};
struct TreeInfo : ConfigInfo<std::string, TreeInfo> {
    static constexpr std::string_view DATA_PREFIX = "TreeInfo";
    NullableString id;
    const NullableString& _key() const { return id; }
    void fields(FieldList& f) { f("id", id); }
};

// A storage whose files arrive when the test says so.
struct Loading : testing::Test {
    Loading() {
        resetTable<HerbInfo>();
        resetTable<TreeInfo>();
        // The function captures this, so the source must not outlive the fixture. It creates the
        // promise under the path asked for, which is where arrive finds it, and ignores the
        // version.
        sources.add(ConfigDataType::Byte, makePtr<ByteConfigInfoSource>(
                                              [this](const std::string& path, const std::string&) {
                                                  return requests.obtain(path).future();
                                              },
                                              makePtr<BinaryRecordSerializer>()));
    }
    void arrive(const std::string& path, Bytes bytes) { requests.get(path).resolve(std::move(bytes)); }

    OrderedMap<std::string, Promise<Bytes>> requests;
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    ConfigDataLoader loader{{table<HerbInfo>(), table<TreeInfo>()}, {}};
    runtime::LogCapture log;
    // Two rows: 9 and 30 behind a member count of 2, then a row of 1 member that holds id 4 and
    // leaves price at 0. NOTHING is a row count of 0.
    const Bytes HERBS{2, 0, 0, 0, 2, 9, 0, 0, 0, 30, 0, 0, 0, 1, 4, 0, 0, 0}, NOTHING{0, 0, 0, 0};
};

}

TEST_F(Loading, AsksForAllFilesAtOnceAndOnlyOnce) {
    auto all = loader.loadConfigInfo(sources);
    EXPECT_EQ(requests.keys(), (std::vector<std::string>{"Plants/HerbInfo.bytes", "TreeInfo.bytes"}));
    // Without sources a fresh load would fail, as a later test shows. Getting the same future back
    // proves that the running load is reused.
    EXPECT_EQ(loader.loadConfigInfo({}), all);

    arrive("TreeInfo.bytes", NOTHING);
    EXPECT_TRUE(log.has("Empty config info loaded: dataPrefix=TreeInfo, byteFileName=TreeInfo.bytes"));
    EXPECT_FALSE(all.isCompleted());
    arrive("Plants/HerbInfo.bytes", HERBS);
    EXPECT_TRUE(all.value());
    EXPECT_EQ(HerbInfo::manager().values()[0]->price, 30);  // in the order of the file
    EXPECT_EQ(HerbInfo::manager().get(4)->price, 0);
    EXPECT_FALSE(loader.loadSystemConfigInfo(nullptr).value());  // there is none
}

TEST_F(Loading, OneBadFileFailsTheSetAndSparesTheOthers) {
    auto all = loader.loadConfigInfo(sources);
    // One row of one member, itself a record of one member: the text "null" in four UTF-16 units,
    // which NullableString takes for absent.
    arrive("TreeInfo.bytes", {1, 0, 0, 0, 1, 1, 4, 0, 0, 0, 'n', 0, 'u', 0, 'l', 0, 'l', 0});  // no key
    EXPECT_TRUE(runtime::isKind<ArgumentNullException>(all.exception()));
    EXPECT_EQ(TreeInfo::manager().count(), 0);
    arrive("Plants/HerbInfo.bytes", HERBS);
    EXPECT_EQ(HerbInfo::manager().count(), 2);
}

TEST_F(Loading, RefusesRepeatedKeysAndAbsentRows) {
    // The first file has two rows without members, so both keep id 0 and collide. The second has
    // one row whose header 255 marks it as absent.
    for (Bytes bad : {Bytes{2, 0, 0, 0, 0, 0}, Bytes{1, 0, 0, 0, 255}}) {
        resetTable<HerbInfo>();
        ByteConfigInfoSource source([&](auto&, auto&) { return futures::success(bad); },
                                    makePtr<BinaryRecordSerializer>());
        auto load = HerbInfo::manager().loadConfig(source, makePtr<GetByteConfigInfoParam>("", ""));
        EXPECT_TRUE(load.isFailure());
    }
}

TEST_F(Loading, TellsWhatWasAskedWrongly) {
    EXPECT_EQ(runtime::messageOf(loader.loadConfigInfo({}).exception()),
              "Config info source for config data type not found: Byte");
    auto ask = [&](const Ptr<GetConfigInfoParam>& param) {
        auto& source = *sources.get(ConfigDataType::Byte);
        return runtime::messageOf(source.getConfigInfo(runtime::typeOf<HerbInfo>(), param).exception());
    };
    EXPECT_TRUE(ask(nullptr).starts_with("Get config info param missing"));
    EXPECT_TRUE(ask(makePtr<GetConfigInfoParam>("TreeInfo"))
                    .starts_with("Invalid get config info param type: TreeInfo"));
}

TEST_F(Loading, TakesRowsFromAServer) {
    runtime::Json asked;
    WebRequestConfigInfoSource source("/tables", [&](auto&, const runtime::Json& body) {
        asked = body;
        // Neither row names its id, yet get(7) finds the first, so the name outside the row
        // supplies the key.
        auto rows = runtime::parseJson(R"({"7": {"price": 5, "crc": 7}, "8": {"price": null}})", "answer");
        return futures::success(Ptr<const runtime::Json>(makePtr<runtime::Json>(rows)));
    });
    HerbInfo::manager().loadConfig(source, makePtr<GetConfigInfoParam>("Plants/HerbInfo"));
    EXPECT_EQ(asked.dump(), R"({"type":"Plants/HerbInfo"})");
    EXPECT_EQ(HerbInfo::manager().get(7)->price, 5) << "a member that is not known is passed over";
    EXPECT_EQ(HerbInfo::manager().get(8)->price, HerbInfo().price) << "and so is a null";
}

TEST(FolderContent, ReadsFilesByNameAndVersion) {
    auto content = folderContent(gameAssets());
    runtime::LogCapture log;
    // The version goes before the extension: nowhere.bytes with 7 becomes nowhere.7.bytes. A file
    // missing from the folder is reported like a failed download.
    EXPECT_TRUE(content("nowhere.bytes", "7").isFailure());
    EXPECT_TRUE(log.has("Download file failed: url=" + gameAssets() + "/nowhere.7.bytes, responseCode=404"));
}

}
