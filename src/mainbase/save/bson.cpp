/*
 * Walks once through the bytes of a BSON document and hands each element of the outermost level to
 * the visitor. Rest holds what is still unread, and its take checks each length before it cuts, so
 * a false size ends in an exception, not in a read past the end. Nested documents are stepped over
 * and never opened.
 */
#include "mainbase/save/bson.h"

#include <algorithm>
#include <iterator>

#include "basics/error.h"

namespace Tavik::Bson {

namespace {

void demand(bool isSound) {
    if (!isSound) throw runtime::SerializationException("The save is no BSON document.");
}

// What is still to be read of the document.
struct Rest {
    std::string_view bytes;

    std::string_view take(std::int64_t size) {
        demand(size >= 0 && size <= std::ssize(bytes));
        auto taken = bytes.substr(0, std::size_t(size));
        bytes.remove_prefix(std::size_t(size));
        return taken;
    }
    // The cast keeps bytes from 0x80 up positive; otherwise 0xFF could become -1 and miss its row
    // in SIZES.
    int takeByte() { return static_cast<unsigned char>(take(1)[0]); }
    std::int64_t takeSize() {
        std::uint32_t size = 0;
        // The lowest byte comes first: 2C 01 00 00 gives 300. A set top bit makes the size
        // negative, which take refuses.
        for (int shift = 0; shift < 32; shift += 8) size |= std::uint32_t(takeByte()) << shift;
        return std::int32_t(size);
    }
    // Both end with a zero, which is no part of the text.
    std::string_view takeName() {
        // Without a zero, find gives npos. Then min takes all that is left, and takeByte throws.
        auto name = take(std::int64_t(std::min(bytes.find('\0'), bytes.size())));
        demand(takeByte() == 0);
        return name;
    }
    std::string_view takeText() {
        // The stored size counts the closing zero: a text of three bytes has size 4.
        auto text = take(takeSize() - 1);
        demand(takeByte() == 0);
        return text;
    }
};

enum Type {
    TEXT = 0x02,
    DOCUMENT = 0x03,
    LIST = 0x04,
    BYTES = 0x05,
    NOTHING = 0x0A,
    PATTERN = 0x0B,
    POINTER = 0x0C,
    CODE = 0x0D,
    SYMBOL = 0x0E,
    CODE_WITH_SCOPE = 0x0F,
};
// All others have a fixed size.
constexpr std::pair<int, int> SIZES[] = {{0x01, 8}, {0x06, 0}, {0x07, 12}, {0x08, 1}, {0x09, 8}, {0x10, 4},
                                         {0x11, 8}, {0x12, 8}, {0x13, 16}, {0x7F, 0}, {0xFF, 0}};

void skip(int type, Rest& rest) {
    constexpr int ID_SIZE = 12;
    switch (type) {
        case DOCUMENT:
        case LIST:
        case CODE_WITH_SCOPE:  // the size of these three counts itself
            rest.take(rest.takeSize() - 4);
            break;
        case BYTES:  // and one for their kind
            rest.take(rest.takeSize() + 1);
            break;
        case PATTERN:  // and its options
            rest.takeName();
            rest.takeName();
            break;
        case POINTER:
            rest.takeText();
            rest.take(ID_SIZE);
            break;
        case CODE:
        case SYMBOL:
            rest.takeText();
            break;
        default:
            auto* known = std::ranges::find(SIZES, type, &std::pair<int, int>::first);
            // Without a known length there is no way to find the next element, so an unknown type
            // ends the reading.
            demand(known != std::end(SIZES));
            rest.take(known->second);
    }
}

}

void forEachElement(std::string_view bytes, const Visit& visit) {
    Rest rest{bytes};
    // The size counts its own four bytes and the closing zero, so the smallest document is 05 00
    // 00 00 00.
    demand(rest.takeSize() == std::ssize(bytes));
    while (int type = rest.takeByte()) {  // a zero ends it
        auto name = rest.takeName();
        if (type == TEXT) {
            visit(name, rest.takeText());
        } else if (type == NOTHING) {
            visit(name, "");
        } else {
            skip(type, rest);
            visit(name, std::nullopt);
        }
    }
    demand(rest.bytes.empty());
}

}
