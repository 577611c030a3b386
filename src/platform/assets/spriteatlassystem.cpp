#include "platform/assets/spriteatlassystem.h"

#include "platform/assets/assetmanager.h"
#include "platform/assets/rememberedloads.h"

namespace Tavik {

static std::string& quality() {
    static auto& label = *new std::string;
    return label;
}
static RememberedLoads<runtime::SpriteAtlas>& atlases() {
    static auto& atlases = *new RememberedLoads<runtime::SpriteAtlas>;
    return atlases;
}

void SpriteAtlasSystem::setQuality(std::string label) { quality() = std::move(label); }

Future<Ptr<runtime::SpriteAtlas>> SpriteAtlasSystem::getAtlasAsync(const std::string& name) {
    return atlases().obtain(name, "Sprite atlas not found in sprite atlas manager: " + name, [&] {
        return AssetManager::assetLoader().loadAssetAsync<runtime::SpriteAtlas>("Atlas/" + name, quality(),
                                                                                AssetLoadOption::Variants);
    });
}

Ptr<runtime::Sprite> SpriteAtlasSystem::getSprite(const std::string& name) {
    return atlases().firstOf([&](const Ptr<runtime::SpriteAtlas>& atlas) { return atlas->getSprite(name); });
}

}
