#pragma once
// Numbers for the units of one battle. The ranges never meet, so a number alone tells what kind of unit it
// is.
#include <cstdint>

#include "basics/names.h"

namespace Tavik {

class UnitID {
public:
    static void reset() {
        _nextSupportCharacterUid = 10;
        _nextBossUid = 100;
        _nextMapUid = 1000;
    }

    // These two throw when their range is used up.
    static std::uint32_t nextSupportCharacterUid() {
        if (_nextSupportCharacterUid >= 50) throw Exception("Support Character ID overflow");
        return _nextSupportCharacterUid++;
    }
    static std::uint32_t nextBossUid() {
        if (_nextBossUid >= 199) throw Exception("Boss ID overflow");
        return _nextBossUid++;
    }
    // For monsters and map objects.
    static std::uint32_t nextUid() { return _nextMapUid++; }

private:
    static inline std::uint32_t _nextSupportCharacterUid = 0, _nextBossUid = 0, _nextMapUid = 0;
};

}
