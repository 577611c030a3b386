/*
 * Describes one row of the table of profiles, together with the choices for gender and sexuality.
 * Rows are found by their key, which cards name in personalId, so several cards can lead to the
 * same profile.
 */
#pragma once
// Who a character is: the profile that all cards of one person share.
#include "data/table/infomanager.h"

namespace Tavik {

// The names carry no numbers of their own, so a new one belongs at the end, where it does not
// shift the others.
NAMED_ENUM(CharacterGender, std::int32_t, Unknown, Male, Female, Transgender, GenderNeutral, NonBinary,
           Agender, Pangender, Genderqueer, TwoSpirit, ThirdGender, All, Other);

NAMED_ENUM(CharacterSexuality, std::int32_t, Unknown, Straight, Gay, Lesbian, Bisexuality, Pansexuality,
           Asexuality, Demisexuality, All, Other);

struct CharacterPersonalInfo : ConfigInfo<std::string, CharacterPersonalInfo> {
    static constexpr std::string_view DATA_PREFIX = "Character/CharacterPersonalInfo";
    std::string key;  // the personalId of cards
    LocalizationKey realName, backgroundDescription;
    CharacterGender gender{};
    CharacterSexuality sexuality{};
    // Each starts at 0, so a 0 can also mean that nothing was filled in.
    std::int32_t age = 0, height = 0, weight = 0, bloodType = 0, bust = 0, waist = 0, hip = 0;

    const std::string& _key() const { return key; }
    // Pairs each member with its name in the table; a new member has to be added here as well to
    // be read.
    void fields(FieldList& f) {
        f("key", key)("realName", realName)("backgroundDescription", backgroundDescription);
        f("gender", gender)("sexuality", sexuality)("age", age)("height", height)("weight", weight);
        f("bloodType", bloodType)("bust", bust)("waist", waist)("hip", hip);
    }
};

}
