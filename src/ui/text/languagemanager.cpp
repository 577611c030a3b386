/*
 * Holds the language settings and the current language, and tells listeners when it changes.
 * loadSettingsAsync has to finish first, as the lookups read the settings without a check.
 * setLanguage finds the record for a key, switches the number marks, fires the early event and
 * then sets the property. Whoever shows text listens to the property, directly or through follow.
 */
#include "ui/text/languagemanager.h"

#include "platform/assets/assetmanager.h"
#include "platform/tavikdebug.h"

namespace Tavik {

namespace {

struct Speaking {
    ReactiveProperty<Language> language;
    VoEvent<Language, Language> preLanguageChange;
    Ptr<TavikLanguageSettings> settings;
    bool isSettingInitializing = false;
};
Speaking& speaking() {
    static auto& speaking = *new Speaking;
    return speaking;
}

// Ends a property's listener, which would else stay for ever.
struct Following : runtime::RegistrationBody {
    Registration handle;
    explicit Following(Registration handle) : handle(std::move(handle)) {}
    ~Following() override { handle.unregister(); }
    void unregister() override { handle.unregister(); }
};

}

std::optional<Future<Ptr<TavikLanguageSettings>>> LanguageManager::loadSettingsAsync() {
    using Settings = Ptr<TavikLanguageSettings>;
    if (speaking().isSettingInitializing) return std::nullopt;
    if (speaking().settings) return futures::success(speaking().settings);

    auto load = AssetManager::assetLoader().loadAssetAsync<TavikLanguageSettings>(
        "LanguageSettings", AssetLoadOption::TrackAssetExist);
    speaking().isSettingInitializing = true;
    // This step sees failure as well as success, so the flag is cleared either way. After a
    // failure the next step is skipped, the settings stay unset and a later call can try again.
    return load.andThen([](const Validation<Settings>&) { speaking().isSettingInitializing = false; })
        .map([](Settings loaded) {
            if (!loaded) {
                TavikDebug::log("Creating Language Setting");
                loaded = makePtr<TavikLanguageSettings>();
            }
            loaded->ensureDefaultLanguage();
            return speaking().settings = loaded;
        });
}

IReactiveProperty<Language>& LanguageManager::languageProperty() { return speaking().language; }

IVoEvent<Language, Language>& LanguageManager::preLanguageChangeEvent() {
    return speaking().preLanguageChange;
}

Registration LanguageManager::follow(Callback<Language> listener) {
    return Registration(std::make_shared<Following>(speaking().language.register_(std::move(listener))));
}

void LanguageManager::setLanguage(const std::string& key) {
    TavikDebug::log("Set language: " + key);
    Language language;
    if (!tryGetLanguage(key, language)) return TavikDebug::log("Language not found: " + key);
    // Compares records by pointer: choosing the current language again fires nothing.
    if (language.get() == currentLanguage().get()) return;
    numberMarks() = language->numbers;
    // During this event currentLanguage() still gives the old language, so listeners must take the
    // new one from the second argument.
    speaking().preLanguageChange.fire(currentLanguage(), language);
    speaking().language.setValueAndForceFire(language);
}

const List<Language>& LanguageManager::getAllLanguage() { return speaking().settings->settings; }

bool LanguageManager::tryGetLanguage(const std::string& key, Language& language) {
    auto& all = getAllLanguage();
    auto found = std::find_if(all.begin(), all.end(), [&](const Language& l) { return l->key == key; });
    // The output is overwritten even when the key is unknown; only the returned value tells a
    // match from the default.
    language = found != all.end() ? *found : TavikLanguageSettings::defaultLanguage();
    return found != all.end();
}

Language LanguageManager::convertToSupportedLanguage(SystemLanguage systemLanguage) {
    // Unknown is never compared, so a record that has it as its equivalent cannot be picked by
    // accident. If several records share an equivalent, the first in the list wins.
    if (systemLanguage != SystemLanguage::Unknown)
        for (auto& language : getAllLanguage())
            if (language->equivalent == systemLanguage) return language;
    return TavikLanguageSettings::defaultLanguage();
}

std::optional<List<std::string>> LanguageManager::getLanguageKeys() {
    if (!speaking().settings) return std::nullopt;
    return speaking().settings->getLanguageKeys();
}

}
