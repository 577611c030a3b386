/*
 * Checks that the icons named in tables are looked for in the atlases, in nested lists and in rows
 * written as a range too.
 */
#include "data/table/compiler/iconchecks.h"

#include <gmock/gmock.h>

#include "runtime/assets/assets.h"
#include "runtime/packages.h"
#include "support/testfolder.h"

namespace Tavik {

TEST(Icons, OfTablesAreInAnAtlas) {
    runtime::registerRuntime();
    TestAssets assets;
    assets.write("Atlas/Skills.atlas.json", R"({"sprites": {"bow": "🏹", "boots 1": "🥾"}})");
    assets.write("tables/WeaponInfo.json",
                 R"([{"weaponId": "bow", "iconPath": "bow", "finalForm": [{"iconPath": "storm"}]}])");
    // The range gives boots 1, which the atlas has, and boots 2, which it lacks. The row map names
    // no icon and causes no complaint.
    assets.write(
        "tables/SupplyInfo.json",
        R"([{"n": "1 .. 2", "supplyId": "boots_{n}", "iconPath": "boots {n}"}, {"supplyId": "map"}])");
    EXPECT_THAT(checkIcons(),
                testing::UnorderedElementsAre("tables/WeaponInfo.json: no atlas has the icon \"storm\"",
                                              "tables/SupplyInfo.json: no atlas has the icon \"boots 2\""));
}

}
