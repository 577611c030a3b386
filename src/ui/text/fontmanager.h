#pragma once
// Loads the fonts of the languages, and the materials that give them outlines. At the start:
//
//   FontManager::instance().initialize();
//   ... LanguageManager::loadSettingsAsync(), FontManager::loadFontSettingAssetAsync() ...
//   _handles += LanguageManager::preLanguageChangeEvent().register_(FontManager::changeLanguage);
//   LanguageManager::setLanguage("English");
#include "platform/assets/textfontsettings.h"
#include "ui/text/languagesettings.h"

namespace Tavik {

class FontManager {
public:
    static FontManager& instance();
    void initialize();  // from now on it hears of every font that is loaded

    // Loads and registers the settings once; empty ones where there are none. Nothing while a load is under
    // way.
    static std::optional<Future<Ptr<TextFontSettings>>> loadFontSettingAssetAsync();
    static void registerSettings(const TextFontSettings& settings);
    // The fonts that a language still has to load; nothing for one that the settings do not know.
    static std::optional<List<std::string>> getFontAssetGuidOfLanguage(const std::string& languageKey);

    // Loads the fonts of the new language, then gives them to all texts.
    static void changeLanguage(const Language& from, const Language& to);

    // The one copy of a material that all texts share. Fails, and logs it, when there is none.
    static Future<Ptr<Material>> loadMaterialAsync(const std::string& name);

    // A font of another language than English falls back on the system's fonts that bear its name.
    static void handleLocalizationFontLoaded(const std::string& guid, const Ptr<Font>& font,
                                             const ZephLanguage& language);
    static void refreshAllFontAssetData();  // these fonts look their characters up afresh

    // The files among which such fallbacks are looked for.
    static std::vector<std::string>& fontPaths();

private:
    RegistrationGroup _regs;
};

}
