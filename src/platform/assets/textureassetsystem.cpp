/*
 * Builds web addresses for the present language and, when the language changes, drops the
 * localized textures and fetches ahead anew.
 */
#include "platform/assets/textureassetsystem.h"

#include "platform/tavikdebug.h"

namespace Tavik {

TextureAssetSystem& TextureAssetSystem::instance() {
    static auto& system = *new TextureAssetSystem;
    return system;
}

std::string TextureAssetSystem::webTextureUrl(std::string_view path, int rootIndex) const {
    std::string url = webTextureRoots[rootIndex] + "/";
    // Replaces each "_loc" in turn: with the suffix "_en", "ui/logo_loc.png" gives "ui/logo_en"
    // first, and the rest, ".png", is added after the loop.
    for (std::size_t mark; (mark = path.find("_loc")) != path.npos; path.remove_prefix(mark + 4))
        url += std::string(path.substr(0, mark)) + _suffix;
    return url + std::string(path);
}

void TextureAssetSystem::setLanguage(const ZephEngineBridge::ZephLanguage& language) {
    // Has to come before the prefetch, which builds its addresses from the suffix.
    _suffix = language.suffix;
    clearLocalizedTextures();
    prefetchAllWebTexture();
}

void TextureAssetSystem::clearLocalizedTextures() {
    for (auto [path, item] : textureDic)
        if (isLocalizedTexture(path)) item.dispose();
}

void TextureAssetSystem::prefetchAllWebTexture() {
    // Room in the cache is checked once, before the loop, and not between files.
    if (!webCacheStorage || webCacheStorage->cacheFull()) return;
    for (auto& [path, version] : data) {
        TavikDebug::log("Start prefetch texture: path=" + path + ", version=" + version);
        webCacheStorage->prefetch(webTextureUrl(path, 0), version);
    }
}

}
