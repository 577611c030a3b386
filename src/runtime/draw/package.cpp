/*
 * Tells the component and asset registries what drawing brings: two components, materials, atlases
 * and the sprites within them. An atlas is parsed from its file, named, and may start rendering
 * its sprites at once.
 */
#include "runtime/assets/assets.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/draw/art/art.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/packages.h"

namespace runtime {

void registerDrawing() {
    ComponentTypes::add<Camera, SpriteRenderer>();
    Assets::addRecord<Material>(".material.json");

    typeOf<Art>();  // described here, since workers read with it
    Assets::addKind<SpriteAtlas>(
        ".atlas.json",
        [](const AssetFile& file) {
            auto atlas = SpriteAtlas::parse(file.text(), file.name, file.path.parent_path());
            // Without a slash `rfind` gives npos, and npos + 1 is 0, so the whole key becomes the
            // name.
            atlas->name = file.key.substr(file.key.rfind('/') + 1);
            if (Screen::isOpen() && Screen::rendersSpritesAhead)
                atlas->renderAhead(Screen::size().y / SpriteAtlas::SCREEN_HEIGHT);
            return atlas;
        },
        Assets::LARGE);
    Assets::addPart<SpriteAtlas, Sprite>(
        [](const Ptr<SpriteAtlas>& atlas, std::string_view name) { return atlas->getSprite(name); });
}

}
