#pragma once
// Colours that mean something all over the game: how good a thing is, and the frames and buttons that screens
// choose by name.
#include <cstdint>

#include "data/config/gameconfig.h"
#include "runtime/names.h"
#include "runtime/vector.h"

namespace Tavik::GameStyle {

// The frame behind an icon.
NAMED_ENUM(ColorState, std::int32_t, None, Gray, Green, Blue, Purple, Orange, Red);

NAMED_ENUM(ButtonColor, std::int32_t, Grey, Red, Green, Blue, Purple, Gold);

NAMED_ENUM(ButtonToggleState, std::int32_t, Off, On);

// Throws ArgumentOutOfRangeException for what is no currency.
ColorState getCurrencyColorState(GameConfig::CurrencyKey::Type type);

namespace GradeColor {

constexpr Color fromBytes(int red, int green, int blue) {
    return {red / 255.f, green / 255.f, blue / 255.f, 1};
}
inline constexpr Color G1 = fromBytes(0x6D, 0x6D, 0x6D), G2 = fromBytes(0x21, 0xEE, 0x86),
                       G3 = fromBytes(0x2D, 0x58, 0xDF), G4 = fromBytes(0x87, 0x1F, 0xE0),
                       G5 = fromBytes(0xF5, 0x91, 0x15), G6 = fromBytes(0xB2, 0x28, 0x1A), G7 = G6;

const Color& getCharacterColor32(int grade);  // by a full grade, such as 41
const Color& getGearColor(int grade);         // by a main grade of one digit

}

}
