/*
 * Reads JSON into nested structs and writes them back, using the members that each struct names in
 * its fields() method. Node covers the kinds of member in play: numbers, an enum with named
 * values, a type with its own text form, a struct kept as a list, an optional and a list of
 * further nodes. One test follows a text into a Node, out again and back; the other feeds in bad
 * texts and compares the place and reason in each message.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/error.h"
#include "basics/json.h"

using namespace runtime;

namespace {

enum class Size : std::uint8_t { Small, Large };
constexpr auto namesOf(Size) { return nameTable<Size>({{"Small", Size::Small}, {"Large", Size::Large}}); }

struct Tint {
    int value = 0;
    std::string toText() const { return "#" + std::to_string(value); }
    // An empty result becomes the reader's "is no Tint" error: "red" lacks the '#', while "#7"
    // gives 7.
    static std::optional<Tint> fromText(std::string_view text) {
        if (!text.starts_with('#')) return std::nullopt;
        return Tint{std::stoi(std::string(text.substr(1)))};
    }
};
struct Point {
    // Written as a bare list in the order of fields(), so [0.1,2]; a third value is an error.
    static constexpr bool AS_LIST = true;
    float x = 0, y = 0;
    void fields(FieldList& f) { f("x", x)("y", y); }
};
struct Node {
    std::string name;
    std::int16_t level = 1;
    std::uint64_t mask = 0;
    Size size = Size::Small;
    Tint tint;
    Point at;
    std::optional<std::string> note;
    std::vector<Node> parts;
    void fields(FieldList& f) {
        f("name", name)("level", level)("mask", mask)("size", size)("tint", tint)("at", at)("note", note)(
            "parts", parts);
    }
};

Node read(const char* text) { return fromJson<Node>(parseJson(text, "bat.json"), "bat.json"); }

}

TEST(Fields, ReadAndWriteWhatAPersonWrites) {
    // The mask is 2^64 - 1, which neither a signed integer nor a double can hold exactly.
    auto node = read(R"({
        // a comment
        "name": "bat", "size": "Large", "mask": 18446744073709551615, "tint": "#7", "at": [0.1, 2],
        "parts": [{"name": "wing", "note": ""}, {"level": -3}]})");
    EXPECT_EQ(node.parts.at(0).note, "");
    EXPECT_EQ(node.parts.at(1).level, -3);
    EXPECT_EQ(node.level, 1);
    EXPECT_EQ(node.at.x, 0.1f);
    auto again = fromJson<Node>(toJson(node), "again");
    EXPECT_TRUE(sameValue(typeOf<Node>(), &node, &again));
    Node defaults;
    // Members equal to those of the defaults are left out, so only the level remains.
    EXPECT_EQ(writeJson(typeOf<Node>(), &node.parts[1], &defaults).dump(), R"({"level":-3})");
    EXPECT_EQ(toJson(node.at).dump(), "[0.1,2]");
    EXPECT_EQ(toJson(Point{NAN, -INFINITY}).dump(), "[null,null]");  // still a file that can be read
}

TEST(Fields, ErrorsNameThePlace) {
    struct Case {
        const char *text, *message;
    };
    for (auto [text, message] : {
             Case{R"({"parts": [{"levle": 1}]})", "bat.json.parts[0]: no field \"levle\" in Node"},
             Case{R"({"level": 40000})", "bat.json.level: number too large"},
             Case{R"({"level": 1.5})", "bat.json.level: whole number expected"},
             Case{R"({"size": "Huge"})", "bat.json.size: \"Huge\" is no Size"},
             Case{R"({"tint": "red"})", "bat.json.tint: \"red\" is no Tint"},
             Case{R"({"at": [1, 2, 3]})", "bat.json.at: a list of up to 2 values expected"},
         }) {
        try {
            read(text);
            FAIL() << text;
        } catch (const FormatException& e) {
            EXPECT_EQ(e.message(), message);
        }
    }
    try {
        // The second line has two spaces, six characters of "name" and a space, so the 1 found in
        // place of a colon is at column 10.
        read("{\n  \"name\" 1}");
        FAIL();
    } catch (const FormatException& e) {
        EXPECT_TRUE(e.message().starts_with("bat.json:2:10: ")) << e.message();
    }
}
