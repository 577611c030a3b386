#pragma once
// The one way to the game's assets.
//
//   AssetManager::assetLoader().loadAssetAsync<AudioClip>("Music/Lobby").onSuccess(live(this, ...));
//
// All futures end, on the main thread. What is missing gives an empty Ptr, unless told otherwise.
#include "core/text/zephlanguage.h"
#include "platform/assets/assetloader.h"
#include "platform/assets/fontassetsystem.h"
#include "runtime/names.h"

namespace Tavik {

struct TavikAssetException : Exception {
    using Exception::Exception;
};

class AssetManager {
public:
    // Before the first load. Throws TavikAssetException when it has been called and not been disposed of.
    static void initialize();
    // Forgets fonts and textures; the loader stays.
    static void dispose();
    // Throws NullReferenceException before `initialize`.
    static IAssetLoader& assetLoader();

    // The template "Templates/" + path, or a component on its root. Copy it by runtime::instantiate.
    template <class T = SceneObject>
    static Future<Ptr<T>> loadTemplateAsync(const std::string& path,
                                            AssetLoadOption option = AssetLoadOption::None) {
        return assetLoader().loadAssetAsync<T>("Templates/" + path, option);
    }
    static Future<Ptr<runtime::LoadedScene>> loadSceneAsync(const std::string& name,
                                                            runtime::SceneMode mode) {
        return assetLoader().loadSceneAsync(name, mode);
    }
    // Destroys a copy; nothing when it is gone.
    static void release(const Ref<SceneObject>& copy);

    // The atlas "Atlas/" + name in the present quality. The future fails when there is none; the next call
    // tries again.
    static Future<Ptr<SpriteAtlas>> loadAtlas(const std::string& name);
    // From the atlases loaded so far; empty when none has it.
    static Ptr<Sprite> getSprite(const std::string& name);
    // By its key, "Atlas/Gear[sword]".
    static Future<Ptr<Sprite>> getSpriteAsync(const std::string& key, const std::string& variant);

    // The material customPath + "/" + name, or only the name; with ".mat" at the end when asked.
    static Future<Ptr<Material>> loadFontMaterialAsync(const std::string& name, const std::string& customPath,
                                                       bool hasExtension);
    // Completes with the language when its fonts are there.
    static Future<ZephLanguage> loadFontAsync(const ZephLanguage& language);
    static const FontAssetSystem::Fonts& getLoadedFont() { return FontAssetSystem::loadedFontDic(); }
    // Loads the fonts of the new language, then renews the textures that differ between languages.
    static Future<ZephLanguage> beginLanguageChangeAsync(const ZephLanguage& from, const ZephLanguage& to);

    // Always throws: nothing knows which bundle an asset is in.
    [[noreturn]] static std::string getBundleName(const std::string& path);
};

}
