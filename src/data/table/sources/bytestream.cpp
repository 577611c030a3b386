/*
 * Reads and writes the basic values of the binary tables: raw numbers, counts, texts and integers
 * of variable length. ByteReader keeps the bytes not yet read in _left, checks each length against
 * them before it allocates or copies, and moves on behind what it took. ByteWriter appends to
 * `bytes` and uses only some of the forms that the reader accepts.
 */
#include "data/table/sources/bytestream.h"

#include "basics/names.h"
#include "basics/utf8.h"

namespace Tavik {

// What introduces a variable-length integer that is more than one byte.
enum VariableCode : std::int8_t {
    // A first byte from -120 to 127 is the number itself, which leaves these eight as codes.
    UINT8 = -121,
    INT8 = -122,
    UINT16 = -123,
    INT16 = -124,
    UINT32 = -125,
    INT32 = -126,
    UINT64 = -127,
    INT64 = -128
};

void ByteReader::raw(void* to, std::size_t size) {
    if (size > _left.size()) throw SerializationException("The data ends inside a value.");
    // Skipped for size 0, as memcpy must not be given a null pointer even then.
    if (size) std::memcpy(to, _left.data(), size);
    _left = _left.subspan(size);
}

void ByteReader::tooLong(std::int32_t length) {
    throw SerializationException(
        formatText("Length header size is larger than buffer size, length: {0}.", length));
}

std::int32_t ByteReader::count(std::size_t smallestElement) {
    auto count = number<std::int32_t>();
    // -1 passes, as it stands for an absent list or map. The product is taken in 64 bits, so a
    // large count cannot wrap around and slip through.
    if (count < -1 || (count > 0 && std::uint64_t(count) * smallestElement > _left.size())) tooLong(count);
    return count;
}

std::optional<std::string> ByteReader::text() {
    auto header = number<std::int32_t>();
    if (header == -1) return std::nullopt;
    // From 0 up the header counts UTF-16 units. Below -1 it is the complement of a length in UTF-8
    // bytes: -6 means 5 bytes.
    return header < 0 ? utf8(~header) : utf16(header);
}

std::string ByteReader::utf16(std::int32_t units) {
    if (std::size_t(units) * 2 > _left.size()) tooLong(units);
    std::u16string text(units, u'\0');
    raw(text.data(), text.size() * 2);
    return runtime::fromUtf16(text);
}

std::string ByteReader::utf8(std::int32_t length) {
    // The length of the same text in UTF-16 units. It is only checked for being plausible; the
    // decoding goes by the bytes.
    auto units = number<std::int32_t>();
    if (units > std::int64_t(_left.size()) * 3 + 3) tooLong(length);
    if (std::size_t(length) > _left.size()) throw SerializationException("The data ends inside a text.");
    std::string_view text(reinterpret_cast<const char*>(_left.data()), length);
    _left = _left.subspan(length);

    std::string clean;
    clean.reserve(text.size());
    while (!text.empty()) runtime::appendCodePoint(clean, runtime::takeCodePoint(text));
    return clean;
}

std::int32_t ByteReader::variableInt() {
    auto first = number<std::int8_t>();
    // Wider numbers are accepted as long as their value fits: a UINT32 of 7 gives 7, one of
    // 3000000000 throws.
    auto fitting = [](auto value) {
        if (!std::in_range<std::int32_t>(value))
            throw OverflowException("Arithmetic operation resulted in an overflow.");
        return static_cast<std::int32_t>(value);
    };
    switch (first) {
        case UINT8:
            return number<std::uint8_t>();
        case INT8:
            return number<std::int8_t>();
        case UINT16:
            return number<std::uint16_t>();
        case INT16:
            return number<std::int16_t>();
        case UINT32:
            return fitting(number<std::uint32_t>());
        case INT32:
            return number<std::int32_t>();
        case UINT64:
            return fitting(number<std::uint64_t>());
        case INT64:
            return fitting(number<std::int64_t>());
        default:
            return first;
    }
}

void ByteWriter::raw(const void* from, std::size_t size) {
    auto* first = static_cast<const std::uint8_t*>(from);
    bytes.insert(bytes.end(), first, first + size);
}

void ByteWriter::text(std::string_view value) {
    // Empty text needs a case of its own: the complement of length 0 is -1, which the reader takes
    // for an absent text.
    if (value.empty()) return number<std::int32_t>(0);
    // "abc" becomes -4, then 3 for its UTF-16 units, then its three bytes.
    number(~static_cast<std::int32_t>(value.size()));
    number(static_cast<std::int32_t>(runtime::utf16Length(value)));
    raw(value.data(), value.size());
}

void ByteWriter::variableInt(std::int32_t value) {
    // 100 takes one byte. -125 would be mistaken for a code and so goes behind INT8, 200 takes
    // three bytes with INT16, and 70000 takes five with INT32.
    if (value >= -120 && value <= 127) {
        number(static_cast<std::int8_t>(value));
    } else if (value < 0 && value >= -128) {
        number(INT8);
        number(static_cast<std::int8_t>(value));
    } else if (value >= -32768 && value <= 32767) {
        number(INT16);
        number(static_cast<std::int16_t>(value));
    } else {
        number(INT32);
        number(value);
    }
}

}
