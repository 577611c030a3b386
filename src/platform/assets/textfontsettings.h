#pragma once
// Which fonts the game's texts are set in, TextFontSettings.fonts.json:
//
//   {"settings": [{"language": "English", "fontPairs": [{"fontTag": 0, "fontAsset": "Fonts/Main"}]}]}
//
// Texts name their font by a tag: 0 is what they are usually set in.
#include "core/names.h"
#include "runtime/draw/material.h"
#include "runtime/text/font.h"

namespace Tavik {

struct FontPair {
    int fontTag = 0;
    AssetReference fontAsset;  // loaded when its language is chosen
    void fields(FieldList& f) { f("fontTag", fontTag)("fontAsset", fontAsset); }
};

struct FontChangeSetting {
    std::string language;  // its key
    List<FontPair> fontPairs;
    void fields(FieldList& f) { f("language", language)("fontPairs", fontPairs); }
};

using IFontChangeSetting = FontChangeSetting;

// A font of all languages, loaded together with the settings.
struct PreloadFontPair {
    int fontTag = 0;
    Asset<Font> fontAsset;
    void fields(FieldList& f) { f("fontTag", fontTag)("fontAsset", fontAsset); }
};

struct TextFontSettings {
    List<FontChangeSetting> settings;
    List<Asset<Material>> preloadMaterials;
    List<PreloadFontPair> preloadFonts;
    void fields(FieldList& f) {
        f("settings", settings)("preloadMaterials", preloadMaterials)("preloadFonts", preloadFonts);
    }

    const List<FontChangeSetting>& fontChangeSettings() const { return settings; }
    const List<Asset<Material>>& preloadMaterialList() const { return preloadMaterials; }
    const List<PreloadFontPair>& preloadFontList() const { return preloadFonts; }
};

}
