/*
 * Asks for groups of sprite atlases by the beginnings of their names and holds on to the
 * operations, first for the start and later, once, for the rest.
 */
#include "client/start/earlyloads.h"

#include "runtime/assets/assets.h"
#include "runtime/audio/clip.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/sprite.h"
#include "runtime/names.h"

namespace Tavik {

// They stay: what is let go would be rendered anew at the next visit.
static void keepPictures(const std::vector<std::string>& begins) {
    static auto& kept = *new std::vector<runtime::AssetOperation<SpriteAtlas>>;
    // The new loads are asked for before the old list is let go.
    kept = Assets::loadAll<SpriteAtlas>(begins);
}

void loadForTheStart() {
    keepPictures({"LocalUI/", "UI/", "Atlas/", "Effects/", "Figures/Heroes"});
    Assets::load<AudioClip>("Music/Lobby");
}

void loadForLater() {
    static bool isDone = false;
    // The flag is set only after this test, so a call that nobody sees does not use up the one
    // run.
    if (isDone || !runtime::Graphics::isSeen()) return;
    isDone = true;
    keepPictures({""});
}

}
