#pragma once
// Keys of texts that code asks for by name.
#include <string_view>

namespace Tavik::GameStrings::Dungeon {

inline constexpr std::string_view TUTORIAL_TAP_TO_MOVE = "ui_dungeon_tap_to_move";
inline constexpr std::string_view TUTORIAL_MOVE_TO_COLLECT_EXP = "ui_dungeon_move_to_collect_exp";

}
