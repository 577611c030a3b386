// Tables that come through the storage of the asset gateway.
#include <gtest/gtest.h>

#include <thread>

#include "data/table/loadtable.h"
#include "platform/assets/storage.h"
#include "runtime/runtime.h"
#include "support/testfolder.h"

namespace Tavik {

namespace {

struct MossInfo : ConfigInfo<std::int32_t, MossInfo> {
    [[maybe_unused]] static constexpr std::string_view DATA_PREFIX = "Plants/MossInfo";
    std::int32_t id = 0, price = 0;
    int _key() const { return id; }
    void fields(FieldList& f) { f("id", id)("price", price); }
};

}

TEST(AssetStorage, GivesTablesTheirFiles) {
    TestFolder folder;
    // One row of two members: id 9 and price 30.
    const Bytes rows{1, 0, 0, 0, 2, 9, 0, 0, 0, 30, 0, 0, 0};
    folder.write("MossInfo.4.bytes", std::string(rows.begin(), rows.end()));

    ByteConfigInfoSource source(makePtr<WebStorage>(folder.path.string()), makePtr<BinaryRecordSerializer>());
    auto load = [&](const char* version) {
        // The version goes before the extension, so 4 asks for MossInfo.4.bytes.
        auto file = makePtr<GetByteConfigInfoParam>("Plants/MossInfo", "MossInfo.bytes", version);
        auto loading = source.getConfigInfo(runtime::typeOf<MossInfo>(), file);
        // Steps the runtime by hand so that the download can finish, and gives up after 5000
        // rounds of at least a millisecond. A load that is still unfinished is returned as it is.
        for (int i = 0; i < 5000 && !loading.isCompleted(); ++i) {
            runtime::Runtime::step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return loading;
    };
    // The cast holds because the source was asked for rows of type MossInfo.
    EXPECT_EQ(std::static_pointer_cast<MossInfo>(load("4").value().rows[0])->price, 30);

    runtime::LogCapture log;
    EXPECT_TRUE(load("5").isFailure());
    EXPECT_TRUE(log.has("Download file failed: url=" + (folder.path / "MossInfo.5.bytes").string() +
                        ", responseCode=404"));
}

}
