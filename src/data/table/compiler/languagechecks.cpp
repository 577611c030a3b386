/*
 * Looks for each language on offer in three places: the font settings, by its key, and the two
 * tables of texts, by the column that valueKey names. Only what could be read and lacks the
 * language is reported; a file that does not load counts as lacking nothing.
 */
#include "data/table/compiler/languagechecks.h"

#include <nlohmann/json.hpp>

#include "data/table/localizationinfo.h"
#include "platform/assets/textfontsettings.h"
#include "ui/text/languagesettings.h"

namespace Tavik {

namespace {

// The table compiler holds all other rows to the columns of the first.
bool lacksColumn(const std::string& table, const std::string& column) try {
    auto rows = runtime::AssetFile{{}, table, Assets::root() / table}.json();
    // An empty table has no first row to judge by, so it passes.
    return rows.is_array() && !rows.empty() && !rows.front().contains(column);
} catch (const Exception&) {
    return false;
}

bool lacksFonts(const ZephLanguage& language) {
    auto fonts = Assets::get<TextFontSettings>("TextFontSettings");
    auto isItsOwn = [&](const FontChangeSetting& setting) { return setting.language == language.key; };
    // One setting for the language is enough. Without the asset nothing is reported.
    return fonts && std::ranges::none_of(fonts->settings, isItsOwn);
}

}

List<std::string> checkOfferedLanguages() {
    auto offered = Assets::get<TavikLanguageSettings>("LanguageSettings");
    if (!offered) return {};

    List<std::string> mistakes;
    for (auto& language : offered->settings) {
        // The tables are looked at separately, so a language can get a line for each.
        for (auto name : {SystemLocalizationInfo::DATA_PREFIX, LocalizationInfo::DATA_PREFIX})
            if (auto table = formatText("tables/{0}.json", name); lacksColumn(table, language->valueKey()))
                mistakes.push_back(formatText("{0}: there is no column \"{1}\" for {2}", table,
                                              language->valueKey(), language->key));
        if (lacksFonts(*language))
            mistakes.push_back("TextFontSettings.fonts.json: there are no fonts for " + language->key);
    }
    return mistakes;
}

}
