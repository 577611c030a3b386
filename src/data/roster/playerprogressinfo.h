#pragma once
// How much experience an account needs to leave each of its levels.
#include "data/table/infomanager.h"

namespace Tavik {

struct PlayerProgressInfo : ConfigInfo<std::int32_t, PlayerProgressInfo> {
    static constexpr std::string_view DATA_PREFIX = "PlayerProgressInfo";
    std::int32_t level = 0, nextLvExp = 0;

    std::int32_t _key() const { return level; }
    void fields(FieldList& f) { f("level", level)("nextLvExp", nextLvExp); }
};

}
