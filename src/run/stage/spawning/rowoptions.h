#pragma once
// The options of a stage's row: single words, some followed by their numbers. Case does not matter.
//
//   RowOptions options(row.options);                      // "final", "offset", "0", "6"
//   if (auto offset = options.pointAfter("offset")) ...
#include <span>

#include "basics/names.h"
#include "runtime/names.h"

namespace Tavik {

class RowOptions {
public:
    explicit RowOptions(std::span<const std::string> words) : _words(words) {}

    bool has(std::string_view word) const { return from(word)._words.size() > 0; }
    // How many follow the word; 0 when it is not there.
    std::size_t countAfter(std::string_view word) const {
        return has(word) ? from(word)._words.size() - 1 : 0;
    }

    // None when they are missing, or are no numbers.
    std::optional<float> numberAt(std::size_t index) const;
    std::optional<float> numberAfter(std::string_view word) const { return from(word).numberAt(1); }
    std::optional<Vec2> pointAfter(std::string_view word) const;

private:
    RowOptions from(std::string_view word) const;
    std::span<const std::string> _words;
};

}
