#pragma once
// Monsters by the ids that waves and stage events name.
#include "data/table/infomanager.h"

namespace Tavik {

struct MonsterInfo : ConfigInfo<std::string, MonsterInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/MonsterInfo";
    std::string monsterId;
    std::string assetPath;  // of its template, and the key of the template's pool

    const std::string& _key() const { return monsterId; }
    void fields(FieldList& f) { f("monsterId", monsterId)("assetPath", assetPath); }
};

}
