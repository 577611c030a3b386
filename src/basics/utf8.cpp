/*
 * Converts between UTF-8, code points and 16-bit units. The two whole-text functions work one code
 * point at a time through takeCodePoint and appendCodePoint, and damaged input becomes REPLACEMENT
 * instead of stopping them.
 */
#include "basics/utf8.h"

namespace runtime {

// The text must not be empty, since its first byte is read unchecked.
char32_t takeCodePoint(std::string_view& text) {
    auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    char32_t first = byte(0);
    if (first < 0x80) {
        text.remove_prefix(1);
        return first;
    }
    int length = first >= 0xF0 && first < 0xF5   ? 4
                 : first >= 0xE0 && first < 0xF0 ? 3
                 : first >= 0xC2 && first < 0xE0 ? 2
                                                 : 0;
    constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
    // Keeps the payload bits of the lead byte: 0x1F for two bytes, 0x0F for three, 0x07 for four.
    char32_t c = first & (0x7F >> length);
    bool good = length && text.size() >= std::size_t(length);
    for (int i = 1; good && i < length; ++i) {
        good = (byte(i) & 0xC0) == 0x80;
        c = c << 6 | (byte(i) & 0x3F);
    }
    // Refuses overlong forms, such as E0 80 80 for 0, and also surrogates.
    good = good && c >= SMALLEST[length] && c <= 0x10FFFF && (c < 0xD800 || c > 0xDFFF);
    // Skipping one byte only lets a good character right after the damage still be read.
    text.remove_prefix(good ? length : 1);
    return good ? c : REPLACEMENT;
}

void appendCodePoint(std::string& text, char32_t c) {
    auto tail = [&](int shift) { text += char(0x80 | (c >> shift & 0x3F)); };
    if (c < 0x80) {
        text += char(c);
    } else if (c < 0x800) {
        text += char(0xC0 | c >> 6);
        tail(0);
    } else if (c < 0x10000) {
        text += char(0xE0 | c >> 12);
        tail(6), tail(0);
    } else {
        text += char(0xF0 | c >> 18);
        tail(12), tail(6), tail(0);
    }
}

std::size_t utf16Length(std::string_view text) {
    std::size_t units = 0;
    while (!text.empty()) units += takeCodePoint(text) >= 0x10000 ? 2 : 1;
    return units;
}

std::string fromUtf16(std::u16string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        bool high = c >= 0xD800 && c < 0xDC00, low = c >= 0xDC00 && c < 0xE000;
        // D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600.
        if (high && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            c = 0x10000 + ((c - 0xD800) << 10) + (text[++i] - 0xDC00);
        else if (high || low)
            c = REPLACEMENT;
        appendCodePoint(result, c);
    }
    return result;
}

}
