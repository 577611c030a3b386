#pragma once
// The languages that the game offers, as LanguageSettings.languages.json lists them.
#include "core/names.h"
#include "core/text/zephlanguage.h"

namespace Tavik {

using ZephEngineBridge::SystemLanguage;
using ZephEngineBridge::ZephLanguage;

// One of the settings' records; empty until the first language has been chosen.
using Language = Ptr<const ZephLanguage>;

struct TavikLanguageSettings {
    List<Language> settings;  // in the order in which the player sees them
    void fields(FieldList& f) { f("settings", settings); }

    // English, whatever the settings hold.
    static const List<Language>& defaultLanguages();
    static const Language& defaultLanguage() { return defaultLanguages()[0]; }

    void ensureDefaultLanguage();               // settings without a language get the default ones
    List<std::string> getLanguageKeys() const;  // an empty text, then the key of each language
};

}
