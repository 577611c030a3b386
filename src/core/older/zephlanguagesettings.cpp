/*
 * Holds the one settings object, loaded at the first call of instance() through the loader set
 * before, and answers language lookups from it. Lookups go through instance() each time, so after
 * setLoader they see the newly loaded settings.
 */
#include "core/older/zephlanguagesettings.h"

namespace ZephEngineBridge {

static auto& state() {
    struct State {
        ZephLanguageSettings::Loader loader;
        Ptr<ZephLanguageSettings> instance;
        bool isInitializing = false;
    };
    static auto* all = new State;
    return *all;
}

void ZephLanguageSettings::setLoader(Loader loader) {
    state().loader = std::move(loader);
    state().instance = {};
}

Ptr<ZephLanguageSettings> ZephLanguageSettings::instance() {
    auto& s = state();
    // A loader that asks for the settings while it runs gets an empty pointer here instead of
    // starting a second load.
    if (s.isInitializing) return {};
    if (s.instance) return s.instance;

    s.isInitializing = true;
    ScopeGuard done([&] { s.isInitializing = false; });
    Ptr<ZephLanguageSettings> loaded = s.loader ? s.loader(SettingsAssetName) : nullptr;
    if (!loaded) {
        LogUtil::log("Creating Language Setting");
        loaded = makePtr<ZephLanguageSettings>();
    }
    // Loaded settings may have an empty list; English is added then, so that `settings[0]` exists.
    loaded->ensureDefaultLanguage();
    return s.instance = loaded;
}

const ZephLanguage& ZephLanguageSettings::ensureDefaultLanguage() {
    if (settings.empty()) settings.push_back(ZephLanguage::english());
    return settings[0];
}

bool ZephLanguageSettings::tryGetLanguage(std::string_view key, const ZephLanguage*& language) {
    // Set first, so the caller has a usable language even when the result is false.
    language = &defaultLanguage();
    for (auto& candidate : getLanguage())
        if (candidate.key == key) {
            language = &candidate;
            return true;
        }
    return false;
}

bool ZephLanguageSettings::isSupported(std::string_view key) {
    const ZephLanguage* language;
    return tryGetLanguage(key, language);
}

const ZephLanguage& ZephLanguageSettings::convertToSupportedLanguage(SystemLanguage systemLanguage) {
    // Unknown goes straight to the default, even if a language has Unknown as its equivalent.
    if (systemLanguage != SystemLanguage::Unknown)
        for (auto& language : getLanguage())
            if (language.equivalent == systemLanguage) return language;
    return defaultLanguage();
}

List<std::string> ZephLanguageSettings::getLanguageKeys() {
    List<std::string> keys{""};
    for (auto& language : getLanguage()) keys.push_back(language.key);
    return keys;
}

}
