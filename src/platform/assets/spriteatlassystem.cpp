#include "platform/assets/spriteatlassystem.h"

#include "platform/assets/assetmanager.h"
#include "platform/assets/rememberedloads.h"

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
    return atlases().obtain(name, "Sprite atlas not found in sprite atlas manager: " + name, [&] {
        return AssetManager::assetLoader().loadAssetAsync<SpriteAtlas>("Atlas/" + name, quality(),
                                                                       AssetLoadOption::Variants);
    });
}

Ptr<Sprite> SpriteAtlasSystem::getSprite(const std::string& name) {
    return atlases().firstOf([&](const Ptr<SpriteAtlas>& atlas) { return atlas->getSprite(name); });
}

}
