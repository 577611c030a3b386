/*
 * Checks the value types that table cells are read into and the choice of a language. A
 * LocalizationKey is turned into text by an installed lookup, while tables must store the bare
 * key. The lookup and the language loader are shared by the whole program, so a test that installs
 * a lookup takes it away at the end.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "core/older/zephlanguagesettings.h"
#include "core/tablevalues.h"
#include "core/text/localizationkey.h"

using namespace ZephEngine;
using namespace ZephEngineBridge;

TEST(LocalizationKey, AsksTheInstalledLookup) {
    LocalizationKey key{"greeting"};
    EXPECT_EQ(toText(key), "greeting");
    LocalizationKey::setGetFunction([](const std::string& text) { return "<" + text + ">"; });
    std::string text = key;
    EXPECT_EQ(text, "<greeting>");
    EXPECT_EQ(formatText("{0}!", key), "<greeting>!");
    // Blanks alone count as no value and print as NULL, but the lookup is still asked with the
    // text as it stands.
    LocalizationKey blank{"   "};
    EXPECT_FALSE(blank.hasValue());
    EXPECT_EQ(blank.toText(), "NULL");
    EXPECT_EQ(blank.localized(), "<   >");
    LocalizationKey::setGetFunction({});
}

TEST(LocalizationImageUrl, DropsItsMarks) {
    // The mark is removed wherever it stands, in the folder as well as in the file name.
    EXPECT_EQ(LocalizationImageUrl{"a_loc/banner_loc.png"}.toText(), "a/banner.png");
    EXPECT_EQ(LocalizationImageUrl{"   "}.toText(), "   ");
}

namespace {
struct Row {
    LocalizationKey name;
    LocalizationImageUrl picture;
    StringIntPair price;
    PropertyBlock extraData;
    InlineList<std::string> options;
    NewLineList<LocalizationKey> lines;
    void fields(runtime::FieldList& f) {
        f("name", name)("picture", picture)("price", price)("extraData", extraData)("options", options)(
            "lines", lines);
    }
};
}

TEST(TableValues, AreStoredBare) {
    // With this lookup in place, a key that went through it would be written as "localized" and
    // the comparison would fail.
    LocalizationKey::setGetFunction([](const std::string&) { return "localized"; });
    constexpr const char* TEXT =
        R"({"name":"bow","picture":"bow_loc","price":["gold",5],"extraData":{"value_en":"Bow"},)"
        R"("options":["fast"],"lines":["one","two"]})";
    auto row = runtime::fromJson<Row>(runtime::parseJson(TEXT, "row"), "row");
    // Compares the text itself, so the order of the fields and the short forms must come back too,
    // such as the pair as ["gold",5]. The picture keeps its "_loc", which is dropped just when it
    // is shown.
    EXPECT_EQ(runtime::toJson(row).dump(), TEXT);
    EXPECT_EQ(toText(row.price), "[StringIntPair: key=gold, value=5]");
    LocalizationKey::setGetFunction({});
}

TEST(PropertyBlock, AMissingTextIsLogged) {
    runtime::LogCapture log;
    PropertyBlock texts;
    texts.add("value_en", "Bow");
    EXPECT_EQ(texts.getString("value_en"), "Bow");
    EXPECT_EQ(log.count(), 0);
    EXPECT_EQ(texts.getString("value_fr"), "");
    EXPECT_TRUE(log.has("property key not found: value_fr"));
}

TEST(ZephLanguage, KeepsItsFirstValueKey) {
    auto language = ZephLanguage::english();
    EXPECT_EQ(language.valueKey(), "value_en");
    // The key was worked out at the first call and is kept, so a later suffix has no effect.
    language.suffix = "_fr";
    EXPECT_EQ(language.valueKey(), "value_en");
    EXPECT_EQ(ZephLanguage().valueKey(), "value");
}

TEST(ZephLanguageSettings, HasEnglishWhenNothingElseIsThere) {
    runtime::LogCapture log;
    // No loader has been set yet, so a setting with English is created; the three calls together
    // log that once.
    EXPECT_EQ(ZephLanguageSettings::defaultLanguage().key, "English");
    EXPECT_EQ(ZephLanguageSettings::getLanguageKeys(), (List<std::string>{"", "English"}));
    EXPECT_EQ(log.count("Creating Language Setting"), 1);
}

TEST(ZephLanguageSettings, FindsLanguages) {
    ZephLanguageSettings::setLoader([](std::string_view name) {
        EXPECT_EQ(name, "ZephLanguageSettings");
        EXPECT_FALSE(ZephLanguageSettings::instance());
        auto settings = makePtr<ZephLanguageSettings>();
        // Elvish stands first on purpose: it is what a failed search falls back to, so it can be
        // told from English.
        settings->settings = {{"Elvish", "_el", "Elvish"}, ZephLanguage::english()};
        return settings;
    });
    const ZephLanguage* language;
    EXPECT_TRUE(ZephLanguageSettings::tryGetLanguage("English", language));
    EXPECT_EQ(language->suffix, "_en");
    // Names must match in case. The search fails but still points language at the first entry, so
    // the result tells whether it was a real hit.
    EXPECT_FALSE(ZephLanguageSettings::tryGetLanguage("english", language));
    EXPECT_EQ(language->key, "Elvish");
    EXPECT_EQ(ZephLanguageSettings::convertToSupportedLanguage(SystemLanguage::English).key, "English");
    EXPECT_EQ(ZephLanguageSettings::convertToSupportedLanguage(SystemLanguage::Unknown).key, "Elvish");
}
