/*
 * Supplies English where the settings list no language, and collects the keys of those they do
 * list.
 */
#include "ui/text/languagesettings.h"

namespace Tavik {

const List<Language>& TavikLanguageSettings::defaultLanguages() {
    // Made once and never freed, so references to the default language stay valid, and pointer
    // comparisons see the same record each time.
    static const auto& all = *new List<Language>{makePtr<const ZephLanguage>(ZephLanguage::english())};
    return all;
}

void TavikLanguageSettings::ensureDefaultLanguage() {
    if (settings.empty()) settings = defaultLanguages();
}

List<std::string> TavikLanguageSettings::getLanguageKeys() const {
    List<std::string> keys{""};
    for (auto& language : settings) keys.push_back(language->key);
    return keys;
}

}
