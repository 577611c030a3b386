/*
 * Gives the rest of the program one place to load sprites, atlases, font materials and fonts,
 * partly through a single loader and partly through the atlas, font and texture systems.
 * initialize has to come before assetLoader and whatever uses it.
 */
#include "platform/assets/assetmanager.h"

#include "platform/assets/spriteatlassystem.h"
#include "platform/assets/textureassetsystem.h"
#include "runtime/draw/material.h"
#include "runtime/names.h"
#include "runtime/scene.h"

namespace Tavik {

static TavikAssetLoader* loader = nullptr;  // from the first `initialize` to the end of the program
static bool isInitialized = false;

void AssetManager::initialize() {
    if (isInitialized) throw TavikAssetException("TavikAssets is already initialized");
    // dispose leaves the loader alive, so a later initialize goes on with the same object and its
    // listeners.
    if (!loader) loader = new TavikAssetLoader;
    isInitialized = true;
}

void AssetManager::dispose() {
    // Clears the flag and tests its old value in one step, so a second dispose does nothing.
    if (!std::exchange(isInitialized, false)) return;
    FontAssetSystem::dispose();
    TextureAssetSystem::instance() = {};
}

IAssetLoader& AssetManager::assetLoader() {
    // Tests the pointer and not isInitialized, so the loader can still be had after dispose.
    if (!loader) runtime::throwMissing("TavikAssetLoader");
    return *loader;
}

void AssetManager::release(const Ref<SceneObject>& copy) { runtime::destroy(copy); }

Future<Ptr<SpriteAtlas>> AssetManager::loadAtlas(const std::string& name) {
    return SpriteAtlasSystem::getAtlasAsync(name);
}

Ptr<Sprite> AssetManager::getSprite(const std::string& name) { return SpriteAtlasSystem::getSprite(name); }

Future<Ptr<Sprite>> AssetManager::getSpriteAsync(const std::string& key, const std::string& variant) {
    return assetLoader().loadAssetAsync<Sprite>(key, variant, AssetLoadOption::Variants);
}

Future<Ptr<Material>> AssetManager::loadFontMaterialAsync(const std::string& name,
                                                          const std::string& customPath, bool hasExtension) {
    // The name "Title" with the path "Fonts" and an extension gives "Fonts/Title.mat".
    std::string key = customPath.empty() ? name : customPath + "/" + name;
    return assetLoader().loadAssetAsync<Material>(hasExtension ? key + ".mat" : key);
}

Future<ZephLanguage> AssetManager::loadFontAsync(const ZephLanguage& language) {
    return FontAssetSystem::requestFont(language).map(
        [language](const List<Ptr<Font>>&) { return language; });
}

Future<ZephLanguage> AssetManager::beginLanguageChangeAsync(const ZephLanguage&, const ZephLanguage& to) {
    // Textures change over only once the fonts of the new language have been loaded.
    return futures::tryMap(loadFontAsync(to), [](const ZephLanguage& language) {
        TextureAssetSystem::instance().setLanguage(language);
    });
}

std::string AssetManager::getBundleName(const std::string& path) {
    throw NotSupportedException("The bundle of " + path + " is not known.");
}

}
