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
    friend constexpr StatusFlag operator|(StatusFlag a, StatusFlag b) { return StatusFlag(int(a) | int(b)); }
    using KeyComparer = std::equal_to<CharacterRecord>;

    std::string key;  // its own; empty for no character
    std::string cardId;
    std::int32_t level = 0, grade = 0, exp = 0;
    std::int64_t getTime = 0;  // Unix time in seconds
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
    bool has(StatusFlag flags) const;  // every one of them
    void setFlag(StatusFlag flags, bool value) {
        status = StatusFlag(value ? int(status) | int(flags) : int(status) & ~int(flags));
    }

    void setUpgradable(bool value) { isUpgradable = value; }
    void setAbleToLevelUp(bool value) { isAbleToLevelUp = value; }

    // Health and attack of its level and grade. Both 0 for no character.
    std::pair<float, float> getCharacterHpAndAtk() const;
    // Whom its card shows. Empty for no character and for a card that is in no table.
    std::string getPersonalId() const;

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

struct CharacterRecordExtensions {
    static bool hasFlag(CharacterRecord::StatusFlag value, CharacterRecord::StatusFlag flag) {
        return (value | flag) == value;
    }
};

inline bool CharacterRecord::has(StatusFlag flags) const {
    return CharacterRecordExtensions::hasFlag(status, flags);
}

}
