/*
 * Loads the font settings, registers their fonts, and carries a change of language through to the
 * texts. The settings, the copies of materials and the known fonts lie in one shared record that
 * the static methods use. When a font arrives for a language other than English, system fonts
 * whose path contains its family name are opened and hung on it as fallbacks. The settings must be
 * loaded before anybody asks for the fonts of a language.
 */
#include "ui/text/fontmanager.h"

#include "platform/assets/assetmanager.h"
#include "ui/text/fontchanger.h"

namespace Tavik {

namespace {

struct Fonts {
    Ptr<TextFontSettings> settings;
    bool isInitializing = false;
    OrderedMap<std::string, Ptr<Material>> materials;
    OrderedMap<std::string, Ptr<Font>> loadedFonts;  // by their keys
    OrderedMap<std::string, Ptr<Font>> systemFonts;  // by their paths
};
Fonts& fonts() {
    static auto& fonts = *new Fonts;
    return fonts;
}

// "Title Bold SDF" is a "Title Bold".
std::string familyOf(std::string name) {
    constexpr std::string_view MARK = "SDF";
    if (!name.ends_with(MARK)) return name;
    // The mark goes wherever it stands, not just at the end: "SDF Title SDF" becomes "Title". A
    // name that does not end with it has already been returned untouched.
    for (std::size_t at; (at = name.find(MARK)) != name.npos;) name.erase(at, MARK.size());
    return std::string(trimText(name));
}

void openSystemFonts(const std::string& family) {
    if (family.empty()) return;  // every path would contain it
    for (auto& path : FontManager::fontPaths()) {
        // The name may match any part of the path, folders included. Each path gets one Font
        // object only, and addSystemFallbacks relies on that when it compares pointers.
        if (path.find(family) == path.npos || fonts().systemFonts.contains(path)) continue;
        auto font = makePtr<Font>();
        font->name = std::filesystem::path(path).stem().string() + "_OS";
        font->file = path;
        fonts().systemFonts.add(path, font);
    }
}

void addSystemFallbacks(Font& font) {
    for (auto [path, fallback] : fonts().systemFonts) {
        auto& known = font.fallbacks();
        // A font may be announced more than once, so a fallback that it already has is not added
        // again.
        if (std::find(known.begin(), known.end(), fallback) == known.end()) font.addFallback(fallback);
    }
}

}

FontManager& FontManager::instance() {
    static auto& manager = *new FontManager;
    return manager;
}

void FontManager::initialize() {
    _regs += FontAssetSystem::onFontLoaded().register_(handleLocalizationFontLoaded);
}

// ---- settings

std::optional<Future<Ptr<TextFontSettings>>> FontManager::loadFontSettingAssetAsync() {
    using Settings = Ptr<TextFontSettings>;
    if (fonts().isInitializing) return std::nullopt;
    if (fonts().settings) return futures::success(fonts().settings);

    auto load = AssetManager::assetLoader().loadAssetAsync<TextFontSettings>(
        "TextFontSettings", AssetLoadOption::TrackAssetExist);
    // Set before the continuation below is attached: a load that is already finished may run it at
    // once, and it must find the flag set in order to clear it.
    fonts().isInitializing = true;
    auto goOnWithout = [](const std::exception_ptr& error) {
        LogUtil::logException(error);
        return futures::success(Settings());
    };
    // A failed load is turned into null settings first, so failure and absence take the same path:
    // the flag is cleared and empty settings are registered.
    return futures::tryMap(futures::recoverWith(load, goOnWithout), [](Settings loaded) {
        fonts().isInitializing = false;
        if (!loaded) {
            LogUtil::log("Creating SdfText Font Setting");
            loaded = makePtr<TextFontSettings>();
        }
        fonts().settings = loaded;
        registerSettings(*loaded);
        return loaded;
    });
}

void FontManager::registerSettings(const TextFontSettings& settings) {
    FontAssetSystem::registerSettings(SDF_FONT, settings.fontChangeSettings());
    for (auto& material : settings.preloadMaterialList()) loadMaterialAsync(Assets::keyOf(material));
    // Preloaded fonts serve all languages, so each is registered once per language: 2 fonts and 3
    // languages make 6 registrations.
    for (auto& preloaded : settings.preloadFontList())
        for (auto& setting : settings.fontChangeSettings())
            FontAssetSystem::registerFont({SDF_FONT, setting.language, preloaded.fontTag},
                                          preloaded.fontAsset);
}

// Needs loaded settings, since it reads them without a check. If a language pairs tags 1, 2 and 3
// and tag 1 is preloaded, the keys for 2 and 3 come back. When all its tags are preloaded the list
// is empty, which is not the same as nothing.
std::optional<List<std::string>> FontManager::getFontAssetGuidOfLanguage(const std::string& languageKey) {
    auto& preloaded = fonts().settings->preloadFonts;
    for (auto& setting : fonts().settings->settings) {
        if (setting.language != languageKey) continue;
        List<std::string> keys;
        for (auto& pair : setting.fontPairs) {
            auto hasItsTag = [&](const PreloadFontPair& font) { return font.fontTag == pair.fontTag; };
            if (std::none_of(preloaded.begin(), preloaded.end(), hasItsTag))
                keys.push_back(pair.fontAsset.id);
        }
        return keys;
    }
    return std::nullopt;
}

// ---- fonts and materials

void FontManager::changeLanguage(const Language& from, const Language& to) {
    // At the first change there is no old language, so the new one stands for both. The texts wait
    // for success because applyFont finds only fonts that are loaded; if the load fails they keep
    // what they have.
    AssetManager::beginLanguageChangeAsync(from ? *from : *to, *to).onSuccess([to](const ZephLanguage&) {
        LocalizationFontChanger::instance().setLanguage(to);
        refreshAllFontAssetData();
    });
}

Future<Ptr<Material>> FontManager::loadMaterialAsync(const std::string& name) {
    if (auto* known = fonts().materials.find(name)) return futures::success(*known);
    auto keepCopy = [name](const Ptr<Material>& loaded) {
        if (!loaded) throw TavikAssetException("There is no font material " + name);
        // Two loads of one name can both get here if the second began before the first had ended.
        // The first copy is kept and both callers receive it.
        if (!fonts().materials.contains(name))
            fonts().materials.add(name, makePtr<Material>(*loaded))->name = name;
        return *fonts().materials.find(name);
    };
    auto material = futures::tryMap(AssetManager::loadFontMaterialAsync(name, "", false), keepCopy);
    material.onFailure([](const std::exception_ptr& error) { LogUtil::logException(error); });
    return material;
}

void FontManager::handleLocalizationFontLoaded(const std::string& guid, const Ptr<Font>& font,
                                               const ZephLanguage& language) {
    if (language.equivalent != SystemLanguage::English) {
        if (!font) return;
        openSystemFonts(familyOf(font->name));
        // Comes before the refresh at the end, so that the new font is among those that forget
        // their glyphs and can find characters in its new fallbacks.
        if (!fonts().loadedFonts.contains(guid)) fonts().loadedFonts.add(guid, font);
        addSystemFallbacks(*font);
    }
    refreshAllFontAssetData();
}

void FontManager::refreshAllFontAssetData() {
    for (auto [guid, font] : fonts().loadedFonts) font->forgetGlyphs();
}

std::vector<std::string>& FontManager::fontPaths() {
    static auto& paths = *new std::vector(Font::systemFiles());
    return paths;
}

}
