#pragma once
// Reads and writes the simple values of table files. Reading past the end throws.
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Tavik {

class ByteReader {
public:
    explicit ByteReader(std::span<const std::uint8_t> bytes) : _left(bytes) {}

    void raw(void* to, std::size_t size);
    template <class T> T number() {
        T value;
        raw(&value, sizeof value);
        return value;
    }
    std::optional<std::string> text();  // none: absent
    std::int32_t variableInt();         // 1 byte for small numbers
    // The number of elements that follow, -1 for an absent list. Throws when the bytes left cannot hold them.
    std::int32_t count(std::size_t smallestElement);

private:
    [[noreturn]] static void tooLong(std::int32_t length);
    std::string utf16(std::int32_t units);
    std::string utf8(std::int32_t length);

    std::span<const std::uint8_t> _left;
};

class ByteWriter {
public:
    void raw(const void* from, std::size_t size);
    template <class T> void number(T value) { raw(&value, sizeof value); }
    void text(std::string_view value);
    void absentText() { number<std::int32_t>(-1); }
    void variableInt(std::int32_t value);

    std::vector<std::uint8_t> bytes;
};

}
