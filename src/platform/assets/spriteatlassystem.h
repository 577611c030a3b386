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

    // For who binds an atlas late: the callback gets it once it is there, and never when there is none.
    static void requestAtlas(const std::string& name, Callback<const Ptr<SpriteAtlas>&> callback);
    static constexpr auto handleAtlasRequested = requestAtlas;
    // Takes in an atlas that came another way, under its name. One that is known already stays.
    static void handleAtlasRegistered(const Ptr<SpriteAtlas>& atlas);

    // From the first loaded atlas that has it; empty when none has.
    static Ptr<Sprite> getSprite(const std::string& name);
};

}
