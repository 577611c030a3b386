#pragma once
// The languages of a game that keeps them in its built-in resources; there is always at least one.
#include <functional>

#include "basics/names.h"
#include "core/text/zephlanguage.h"

namespace ZephEngineBridge {

class ZephLanguageSettings {
public:
    static constexpr const char* SettingsAssetName = "ZephLanguageSettings";

    List<ZephLanguage> settings;  // the first is the default
    void fields(FieldList& f) { f("settings", settings); }
    const ZephLanguage& ensureDefaultLanguage();

    // Finds the built-in resource of a name; none when there is no such one. Starts over.
    using Loader = std::function<Ptr<ZephLanguageSettings>(std::string_view name)>;
    static void setLoader(Loader loader);

    // Loaded, or made with English alone, at the first call. Empty while that is under way.
    static Ptr<ZephLanguageSettings> instance();

    static const ZephLanguage& defaultLanguage() { return instance()->ensureDefaultLanguage(); }
    static const List<ZephLanguage>& getLanguage() { return instance()->settings; }
    // Whether there is such a language; if not, `language` receives the default one.
    static bool tryGetLanguage(std::string_view key, const ZephLanguage*& language);
    static bool isSupported(std::string_view key);
    static const ZephLanguage& convertToSupportedLanguage(SystemLanguage systemLanguage);
    // An empty text, then the key of each language.
    static List<std::string> getLanguageKeys();
};

}
