#pragma once
// Numbers for the units of one battle. The ranges never meet, so a number alone tells what kind of unit it
// is.
#include <cstdint>

#include "basics/names.h"
#include "battle/battlescoped.h"

namespace Tavik {

class UnitID {
public:
    static void reset() { next() = {}; }

    // These two throw when their range is used up.
    static std::uint32_t nextSupportCharacterUid() {
        if (next().supportCharacter >= 50) throw Exception("Support Character ID overflow");
        return next().supportCharacter++;
    }
    static std::uint32_t nextBossUid() {
        if (next().boss >= 199) throw Exception("Boss ID overflow");
        return next().boss++;
    }
    // For monsters and map objects.
    static std::uint32_t nextUid() { return next().other++; }

private:
    struct Numbers {
        std::uint32_t supportCharacter = 10, boss = 100, other = 1000;
    };
    static Numbers& next() {
        static auto& ofTheBattle = *new BattleScoped<Numbers>;
        return *ofTheBattle;
    }
};

}
