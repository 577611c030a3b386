/*
 * Maps currencies and grades to their colours.
 */
#include "data/config/gamestyle.h"

#include <algorithm>

#include "runtime/names.h"

namespace Tavik::GameStyle {

ColorState getCurrencyColorState(GameConfig::CurrencyKey::Type type) {
    using enum GameConfig::CurrencyKey::Type;
    // Runs first, so that Gray below is left for defined types alone, None among them.
    if (!enumDefined(type)) throw ArgumentOutOfRangeException("type");
    if (type == SoftCurrency || type == PaidSoftCurrency) return ColorState::Blue;
    if (type == HardCurrency || type == PaidHardCurrency) return ColorState::Purple;
    return ColorState::Gray;
}

// 41 / 10 gives grade 4; a full grade below 10 gives 0, which getGearColor raises to 1.
const Color& GradeColor::getCharacterColor32(int grade) { return getGearColor(grade / 10); }

const Color& GradeColor::getGearColor(int grade) {
    static constexpr Color COLORS[] = {G1, G2, G3, G4, G5, G6, G7};
    return COLORS[std::clamp(grade, 1, 7) - 1];
}

}
