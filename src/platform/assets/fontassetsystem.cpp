/*
 * Keeps a table from font type, language key and tag to a font reference, and turns the references
 * of one language into loads remembered as futures. Settings fill the table, a request walks it
 * and begins just the loads that are not yet remembered, and fonts that are ready go straight to
 * the remembered ones. All of this shares one state, so settings have to be registered before the
 * request that is to see them.
 */
#include "platform/assets/fontassetsystem.h"

#include "core/time/asyncoperations.h"
#include "platform/assets/textfontsettings.h"
#include "platform/tavikdebug.h"

namespace Tavik {

namespace {

struct State {
    OrderedMap<FontKey, AssetReference> settings;
    FontAssetSystem::Fonts loaded;
    VoEvent<std::string, Ptr<Font>, ZephLanguage> onFontLoaded;
};
State& state() {
    // Made at the first call and never destroyed, so code that runs while the program exits can
    // still reach it.
    static auto& state = *new State;
    return state;
}

}

std::size_t FontKey::hash() const {
    std::hash<std::string_view> textHash;
    // Mixes in the same three fields that operator== compares, so equal keys hash alike. A field
    // added to the key takes part in equality by itself, but has to be added here by hand.
    return (textHash(fontType) * 31 + textHash(language)) * 31 + fontTag;
}

std::string FontKey::toText() const { return formatText("({0}, {1}, {2})", fontType, language, fontTag); }

void FontAssetSystem::registerSettings(std::string_view fontType, const List<FontChangeSetting>& settings) {
    for (auto& setting : settings)
        for (auto& pair : setting.fontPairs) {
            FontKey key{std::string(fontType), setting.language, pair.fontTag};
            if (!state().settings.contains(key))
                state().settings.add(key, pair.fontAsset);
            else
                TavikDebug::error(
                    formatText("Duplicate Font Settings detected for Text Component: {0} - "
                               "Language: {1} - Tag: {2}",
                               fontType, setting.language, pair.fontTag));
        }
}

void FontAssetSystem::registerFont(FontKey key, Ptr<Font> font) {
    state().loaded.add(std::move(key), futures::success(std::move(font)));
}

static Future<Ptr<Font>> loadFontAsset(AssetReference& reference) {
    if (!reference) return futures::failure<Ptr<Font>>("AssetReference is NULL");
    return AssetReferenceExtension::getOrLoadAssetAsync<Font>(reference);
}

Future<List<Ptr<Font>>> FontAssetSystem::requestFont(const ZephLanguage& language) {
    std::vector<Future<Ptr<Font>>> fonts;
    for (auto [key, reference] : state().settings) {
        if (key.language != language.key) continue;
        // A load that is still running is shared as well as a finished one. Fonts from
        // registerFont are found here too, so onFontLoaded does not fire for them.
        if (auto* known = state().loaded.find(key)) {
            fonts.push_back(*known);
            continue;
        }
        fonts.push_back(state().loaded.add(key, loadFontAsset(reference)));
        // Attached just where a load begins, so a repeated request does not fire the event again.
        // The id and the language are copied because the load may end after this call has
        // returned.
        fonts.back().onSuccess([id = reference.id, language](const Ptr<Font>& font) {
            if (font) onFontLoaded().fire(id, font, language);
        });
    }
    auto all = futures::sequence(fonts);
    all.onFailure([](const std::exception_ptr& error) { TavikDebug::exception(error); });
    return all;
}

const FontAssetSystem::Fonts& FontAssetSystem::loadedFontDic() { return state().loaded; }

VoEvent<std::string, Ptr<Font>, ZephLanguage>& FontAssetSystem::onFontLoaded() {
    return state().onFontLoaded;
}

void FontAssetSystem::dispose() {
    state().onFontLoaded.clear();
    state().loaded.clear();
    state().settings.clear();
}

}
