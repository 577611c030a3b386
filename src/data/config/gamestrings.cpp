/*
 * Looks up the player's texts for talent stats by keys built from the stat type.
 */
#include "data/config/gamestrings.h"

#include "data/roster/talentinfo.h"

namespace Tavik::GameStrings {

static std::string textOf(const char* keyPattern, TalentStatType type) {
    return LocalizationKey{formatText(keyPattern, type)}.localized();
}

std::string Talent::getTalentStatTypeName(TalentStatType talentStatType) {
    return textOf("talent_{0}_name", talentStatType);
}
// The localized text is itself a pattern, into which the value goes last.
std::string Talent::getTalentStatTypeValueDesc(TalentStatType talentStatType, int value) {
    return formatText(textOf("talent_{0}_description", talentStatType), value);
}

}
