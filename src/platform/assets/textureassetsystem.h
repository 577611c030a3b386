#pragma once
// Textures that differ between languages: their paths hold "_loc", which stands for the suffix of the
// language. Those from the web are fetched into a cache ahead of their use.
#include "core/text/zephlanguage.h"
#include "platform/assets/storage.h"
#include "runtime/draw/texture.h"
#include "runtime/names.h"

namespace Tavik {

struct TextureItem {
    Future<Ptr<Texture>> loadTextureFuture;  // none: not loaded
    bool isAlwaysCache = false;

    // Lets go of the texture; whoever shows it keeps it.
    void dispose() {
        if (!isAlwaysCache) loadTextureFuture = {};
    }
};

struct TextureData {
    std::string path, version;
};

class TextureAssetSystem {
public:
    OrderedMap<std::string, TextureItem> textureDic;  // by path
    Ptr<ICacheStorage> webCacheStorage;               // none: nothing is fetched ahead
    List<std::string> webTextureRoots;
    List<TextureData> data;  // what to fetch ahead, from the first root

    static TextureAssetSystem& instance();

    static bool isLocalizedTexture(std::string_view path) { return path.find("_loc") != path.npos; }
    std::string webTextureUrl(std::string_view path, int rootIndex) const;

    // From now on "_loc" means this language. Lets go of the textures of the last one, and fetches ahead.
    void setLanguage(const ZephEngineBridge::ZephLanguage& language);

private:
    void clearLocalizedTextures();
    void prefetchAllWebTexture();
    std::string _suffix;
};

}
