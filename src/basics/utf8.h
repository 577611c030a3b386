#pragma once
// Texts are UTF-8 throughout. Files of the tables count them in 16-bit units, and drawing needs code points.
#include <cstdint>
#include <string>
#include <string_view>

namespace runtime {

constexpr char32_t REPLACEMENT = 0xFFFD;

// Takes the next code point off the front of the text; a damaged one counts as REPLACEMENT and one byte.
char32_t takeCodePoint(std::string_view& text);
void appendCodePoint(std::string& text, char32_t c);

// The length in 16-bit units.
std::size_t utf16Length(std::string_view text);
std::string fromUtf16(std::u16string_view text);  // an unpaired surrogate becomes REPLACEMENT

}
