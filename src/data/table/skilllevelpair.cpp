/*
 * Splits a cell at ';' into id and level. A blank cell keeps the empty id and level 0, but its
 * rawData stays, so pairs made from "" and "null" are not equal.
 */
#include "data/table/skilllevelpair.h"

#include "basics/names.h"
#include "data/table/nullablestring.h"

namespace Tavik {

SkillLevelPair::SkillLevelPair(std::string_view text) : rawData(text) {
    if (isNullOrEmpty(text)) return;
    auto parts = splitText(text, ';');
    id = parts[0];
    level = 1;
    // Parts behind the second are ignored.
    if (parts.size() < 2) return;
    auto number = parseNumber<std::int32_t>(parts[1]);
    if (!number) throw FormatException("Input string was not in a correct format: \"" + rawData + "\"");
    level = *number;
}

bool SkillLevelPair::isNullOrEmpty(std::string_view text) { return NullableString::isBlank(text); }

// Empty only for a bad level; a blank cell still gives a pair.
std::optional<SkillLevelPair> SkillLevelPair::fromText(std::string_view text) {
    try {
        return SkillLevelPair(text);
    } catch (const FormatException&) {
        return std::nullopt;
    }
}

}
