/*
 * Finds options by cutting the list at the first match of a word, so that its numbers stand at 1
 * and 2; without a match the rest is empty and gives none.
 */
#include "run/stage/spawning/rowoptions.h"

namespace Tavik {

RowOptions RowOptions::from(std::string_view word) const {
    auto found = std::ranges::find_if(_words, [&](auto& other) { return equalsIgnoringCase(other, word); });
    return RowOptions({found, _words.end()});
}

std::optional<float> RowOptions::numberAt(std::size_t index) const {
    return index < _words.size() ? parseNumber<float>(_words[index]) : std::nullopt;
}

std::optional<Vec2> RowOptions::pointAfter(std::string_view word) const {
    auto x = from(word).numberAt(1), y = from(word).numberAt(2);
    return x && y ? std::optional(Vec2{*x, *y}) : std::nullopt;
}

}
