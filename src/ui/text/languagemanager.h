#pragma once
// Which languages the game offers, and which one the player reads.
//
//   LanguageManager::setLanguage("German");
//
// A change is told twice: first by `preLanguageChangeEvent`, to the tables and the fonts, then by
// `languageProperty`, to everybody who shows a text. By then localNumber writes the new language's marks.
#include "reactive/property.h"
#include "ui/text/languagesettings.h"

namespace Tavik {

class LanguageManager {
public:
    // Loads the settings once; English alone where there are none. Nothing while a load is under way.
    static std::optional<Future<Ptr<TavikLanguageSettings>>> loadSettingsAsync();

    static Language currentLanguage() { return languageProperty().value(); }
    static IReactiveProperty<Language>& languageProperty();
    static IVoEvent<Language, Language>& preLanguageChangeEvent();  // from, to
    // Calls the listener now and at every change. Unlike the property's, this handle ends it when dropped.
    static Registration follow(Callback<Language> listener);

    // These four throw until the settings are loaded.
    static void setLanguage(const std::string& key);  // an unknown key changes nothing
    static const List<Language>& getAllLanguage();
    // Both give the default language where none fits.
    static bool tryGetLanguage(const std::string& key, Language& language);
    static Language convertToSupportedLanguage(SystemLanguage systemLanguage);

    static std::optional<List<std::string>> getLanguageKeys();  // nothing until the settings are loaded
};

}
