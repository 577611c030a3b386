/*
 * Keeps sprite atlases by name in one RememberedLoads, which is filled either by a load in the
 * present quality or by adopting an atlas that is already there. Looking up a sprite searches
 * these atlases and begins no load.
 */
#include "platform/assets/spriteatlassystem.h"

#include "platform/assets/assetmanager.h"
#include "platform/assets/rememberedloads.h"
#include "platform/tavikdebug.h"

namespace Tavik {

static std::string& qualityLabel() {
    static auto& label = *new std::string;
    return label;
}
static RememberedLoads<SpriteAtlas>& atlases() {
    static auto& atlases = *new RememberedLoads<SpriteAtlas>;
    return atlases;
}

void SpriteAtlasSystem::setQuality(std::string label) { qualityLabel() = std::move(label); }
const std::string& SpriteAtlasSystem::quality() { return qualityLabel(); }

Future<Ptr<SpriteAtlas>> SpriteAtlasSystem::getAtlasAsync(const std::string& name) {
    // The name alone is the key: an atlas loaded as "SD" is still the one returned after
    // setQuality("HD"). The quality is read when the load begins.
    return atlases().obtain(name, "Sprite atlas not found in sprite atlas manager: " + name, [&] {
        return AssetManager::assetLoader().loadAssetAsync<SpriteAtlas>("Atlas/" + name, quality(),
                                                                       AssetLoadOption::Variants);
    });
}

void SpriteAtlasSystem::requestAtlas(const std::string& name, Callback<const Ptr<SpriteAtlas>&> callback) {
    getAtlasAsync(name).onSuccess(std::move(callback));
}

void SpriteAtlasSystem::handleAtlasRegistered(const Ptr<SpriteAtlas>& atlas) {
    bool isNew = atlases().adopt(atlas->name, atlas);
    TavikDebug::log((isNew ? "Atlas registered: " : "Atlas has already been registered: ") + atlas->name);
}

Ptr<Sprite> SpriteAtlasSystem::getSprite(const std::string& name) {
    // Atlases that are still loading are passed over, so the same name may give a sprite later.
    return atlases().firstOf([&](const Ptr<SpriteAtlas>& atlas) { return atlas->getSprite(name); });
}

}
