#pragma once
// A character that the player owns. A value: stores hand out copies, and a change counts when it is written
// back.
#include "basics/fields.h"
#include "basics/names.h"

namespace Tavik {

struct CharacterRecord {
    enum class StatusFlag : std::int32_t { None = 0, Seen = 1, Locked = 2, InTeam = 4 };
    // Without names: saves hold the number.
    friend constexpr std::array<runtime::EnumName, 0> namesOf(StatusFlag) { return {}; }

    std::string key;  // its own; empty for no character
    std::string cardId;
    std::int32_t level = 0, grade = 0, exp = 0;
    std::int64_t getTime = 0;
    StatusFlag status = StatusFlag::None;
    // Not saved: its place in the store, and what could be done with it now.
    std::int32_t indexOfDormitory = 0;
    bool isUpgradable = false, isAbleToLevelUp = false;

    CharacterRecord() = default;
    CharacterRecord(std::string key, std::string cardId, std::int64_t getTime, int level, int grade)
        : key(std::move(key)),
          cardId(std::move(cardId)),
          level(level),
          grade(grade),
          getTime(getTime),
          indexOfDormitory(-1) {}

    bool isValid() const { return !key.empty(); }
    bool isSeen() const { return has(StatusFlag::Seen); }
    bool inTeam() const { return has(StatusFlag::InTeam); }
    // Whether every one of the flags is set.
    bool has(StatusFlag flags) const { return (int(status) & int(flags)) == int(flags); }
    void setFlag(StatusFlag flags, bool value) {
        status = StatusFlag(value ? int(status) | int(flags) : int(status) & ~int(flags));
    }

    // The key alone tells characters apart.
    bool operator==(const CharacterRecord& o) const { return key == o.key; }
    bool operator==(std::string_view otherKey) const { return key == otherKey; }
    std::size_t hash() const { return key.empty() ? 0 : std::hash<std::string>()(key); }
    std::string toText() const {
        return formatText("[G{0:0}] {1} (lv.{2:00}) : {3}", grade, cardId, level, key);
    }

    void fields(FieldList& f) {
        f("key", key)("cardId", cardId)("level", level)("grade", grade)("exp", exp);
        f("getTime", getTime)("status", status);
    }
};

}
