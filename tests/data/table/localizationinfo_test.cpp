/*
 * Checks how texts are looked up, in which language, and how tokens inside them are replaced. The
 * fixture fills a system table and the main one; getString prefers the main table and falls back
 * to the system one. The destructor puts English back and clears the resolvers, so that no test
 * inherits them from the one before.
 */
#include "data/table/localizationinfo.h"

#include <gtest/gtest.h>

#include "data/table/loadtable.h"

namespace Tavik {

namespace {

struct Localization : testing::Test {
    Localization() {
        loadTable<SystemLocalizationInfo>(
            R"([{"key": "Loading_Landing", "extraData": {"value_en": "Welcome"}},
                {"key": "TITLE", "extraData": {"value_en": "System"}}])");
        loadTable<LocalizationInfo>(
            R"([{"key": "Title", "extraData": {"value_en": "Night", "value_de": "Nacht"}},
                {"key": "price", "extraData": {"value_en": "$5 for $gem{3}, $x{1} and ${"}}])");
        texts.setLanguage(ZephEngineBridge::ZephLanguage::english());
    }
    ~Localization() override {
        texts.setLanguage(ZephEngineBridge::ZephLanguage::english());
        LocalizationInfo::Manager::resolvers().clear();
    }
    // Bound before the constructor body loads the tables, yet still valid afterwards, because
    // resetTable rebuilds the manager at the same address.
    LocalizationInfo::Manager& texts = LocalizationInfo::manager();
    runtime::LogCapture log;
};

}

TEST_F(Localization, FindsTextsWhateverTheLetterCase) {
    EXPECT_EQ(texts.getString("Title"), "Night");
    EXPECT_EQ(texts.getString("tITLE"), "Night");
    EXPECT_EQ(texts.getString("loading_landing"), "Welcome");
    EXPECT_EQ(texts.getRawString("loading_landing"), "");
    EXPECT_EQ(LocalizationKey{"title"}.toText(), "Night");
    EXPECT_EQ(LocalizationUtil::toStringList({{"title"}, {"Loading_Landing"}}),
              (List<std::string>{"Night", "Welcome"}));
    EXPECT_TRUE(texts.containsKey("title"));
    // Rows are filed under lower-case keys, and containsKey, unlike getString, does not fold the
    // key it is given.
    EXPECT_FALSE(texts.containsKey("Title"));
    EXPECT_EQ(log.count(), 0);
}

TEST_F(Localization, FollowsTheLanguage) {
    EXPECT_EQ(texts.getString("title"), "Night");
    texts.setLanguage({"German", "_de", "Deutsch"});
    EXPECT_EQ(texts.getString("title"), "Nacht");
    // The suffix of the language completes the member name: value and _de. The price has no such
    // text, and English does not stand in for it.
    EXPECT_EQ(texts.getString("price"), "");
    EXPECT_TRUE(log.has("property key not found: value_de"));
}

TEST_F(Localization, TellsWhatIsMissing) {
    std::string value;
    EXPECT_FALSE(texts.tryGetString("Nowhere", value));
    EXPECT_EQ(value, "ERR: Nowhere");
    texts.getString("Nowhere");
    EXPECT_EQ(log.count("Localization Key not found: Nowhere"), 2);
    EXPECT_EQ(texts.getString("  "), "");
    EXPECT_TRUE(log.has("Localization Key is Null"));
    EXPECT_FALSE(SystemLocalizationInfo::manager().get("nowhere"));
    EXPECT_TRUE(log.has("Key not found in CaseInsensitiveConfigInfoManager: nowhere"));
}

TEST_F(Localization, ReplacesTokens) {
    EXPECT_EQ(texts.getString("price"), "$5 for $gem{3}, $x{1} and ${");
    // The resolver gets what stands between the braces, here 1, and its result replaces the whole
    // token. Tokens without a resolver stay as they are, and so does the unclosed one at the end.
    LocalizationInfo::Manager::resolvers().add("$x", [](const std::string& n) { return "<" + n + ">"; });
    // The first "$" begins a token that only the brace after "gem" ends.
    EXPECT_EQ(texts.getString("PRICE"), "$5 for $gem{3}, <1> and ${");
    EXPECT_TRUE(log.has("Unregistered token id found in localization - id:$5 for $gem, string: $5 for"));
}

TEST_F(Localization, RefusesKeysThatDifferOnlyInCase) {
    // loadRows throws when compileTable reports a fault, before it hands any bytes to the table.
    EXPECT_THROW(loadTable<LocalizationInfo>(R"([{"key": "a"}, {"key": "A"}])"), FormatException);
}

}
