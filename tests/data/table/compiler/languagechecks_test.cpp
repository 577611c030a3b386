/*
 * Offers three languages with gaps in their fonts and text columns, and checks that each gap is
 * reported.
 */
#include "data/table/compiler/languagechecks.h"

#include <gmock/gmock.h>

#include "platform/packages.h"
#include "runtime/assets/assets.h"
#include "support/testfolder.h"
#include "ui/text/package.h"

namespace Tavik {

TEST(OfferedLanguages, NeedFontsAndAColumnInBothTables) {
    registerPlatform();
    registerTexts();
    TestAssets assets;
    assets.write("LanguageSettings.languages.json", R"({"settings": [{"key": "English", "suffix": "_en"},
        {"key": "German", "suffix": "_de"}, {"key": "French", "suffix": "_fr"}]})");
    assets.write("TextFontSettings.fonts.json",
                 R"({"settings": [{"language": "English"}, {"language": "French"}]})");
    assets.write("tables/SystemLocalizationInfo.json",
                 R"([{"key": "no", "value_en": "No", "value_fr": "Non"}])");
    assets.write("tables/LocalizationInfo.json", R"([{"key": "yes", "value_en": "Yes", "value_de": "Ja"}])");

    // English has everything. German lacks its fonts and its column in the system table, French
    // only its column in LocalizationInfo. ElementsAre also fixes the order of the messages:
    // system table, fonts, then LocalizationInfo.
    EXPECT_THAT(
        checkOfferedLanguages(),
        testing::ElementsAre("tables/SystemLocalizationInfo.json: there is no column \"value_de\" for German",
                             "TextFontSettings.fonts.json: there are no fonts for German",
                             "tables/LocalizationInfo.json: there is no column \"value_fr\" for French"));
}

}
