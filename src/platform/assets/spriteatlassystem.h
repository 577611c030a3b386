#pragma once
// The sprite atlases of the game's icons, each loaded once in a run.
#include <string>

#include "core/names.h"
#include "runtime/draw/sprite.h"

namespace Tavik {

class SpriteAtlasSystem {
public:
    // "SD", "HD", "FHD" or "UHD": of the atlases and the characters' pictures that are loaded from now on.
    static void setQuality(std::string label);
    static const std::string& quality();

    // The atlas "Atlas/" + name. The future fails when there is none; the next call tries again.
    static Future<Ptr<SpriteAtlas>> getAtlasAsync(const std::string& name);

    // From the first loaded atlas that has it; empty when none has.
    static Ptr<Sprite> getSprite(const std::string& name);
};

}
