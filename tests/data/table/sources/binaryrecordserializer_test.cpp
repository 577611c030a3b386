/*
 * Pins the byte layout of table files with worked hex strings and checks that reading undoes
 * writing. A list opens with a count of four bytes, a record with a one-byte count of its members,
 * and structs marked AS_BYTES are copied whole. Records describe themselves through fields, whose
 * order is the order in the file. Everything gathers the kinds of member for the round trip and
 * for the damage test, where broken bytes must end in a value or an exception.
 */
#include "data/table/sources/binaryrecordserializer.h"

#include <gtest/gtest.h>

#include <random>

#include "basics/utf8.h"
#include "core/decimal.h"
#include "core/names.h"
#include "data/records/dynamicskillaction.h"
#include "data/records/dynamicskillcondition.h"
#include "data/table/nullablestring.h"
#include "data/table/skilllevelpair.h"
#include "data/table/sources/bytestream.h"

namespace Tavik {

namespace {

using runtime::FieldList;

struct LevelCost {
    std::int32_t level = 0, costGold = 0, costBlueprints = 0;
    void fields(FieldList& f) { f("level", level)("costGold", costGold)("costBlueprints", costBlueprints); }
};

// AS_BYTES drops the member count and stores the memory itself. One Step takes 24 bytes: three
// integers, the bool with a gap of three bytes, and two more integers.
struct Step {
    static constexpr bool AS_BYTES = true;
    std::int32_t grade = 0, costGrade = 0, costCount = 0;
    bool needSameCard = false;
    std::int32_t attack = 0, health = 0;
    void fields(FieldList& f) {
        f("grade", grade)("costGrade", costGrade)("costCount", costCount)("needSameCard", needSameCard);
        f("attack", attack)("health", health);
    }
};

enum class Rarity : std::uint8_t { Common, Rare };
constexpr auto namesOf(Rarity) {
    return runtime::nameTable<Rarity>({{"Common", Rarity::Common}, {"Rare", Rarity::Rare}});
}

// One member of every kind.
struct Everything {
    std::string name;
    NullableString icon;
    Rarity rarity = Rarity::Common;
    bool isHidden = false;
    float rate = 0;
    std::uint32_t needed = 0;
    Decimal price;
    std::optional<DateTime> from;
    SkillLevelPair skill;
    List<std::string> tags;
    List<float> cooldowns;
    List<Step> steps;
    List<LevelCost> costs;
    OrderedMap<std::string, std::string> texts;
    std::optional<std::string> note;
    void fields(FieldList& f) {
        f("name", name)("icon", icon)("rarity", rarity)("isHidden", isHidden)("rate", rate)("needed", needed);
        f("price", price)("from", from)("skill", skill)("tags", tags)("cooldowns", cooldowns)("steps", steps);
        f("costs", costs)("texts", texts)("note", note);
        // Two trailing places with a type but no member. The reader steps over their bytes and the
        // writer leaves them out, so a written header counts 15.
        f.outdated<std::int32_t>().outdated<OrderedMap<Rarity, SkillLevelPair>>();
    }
};

// Holds values that are easily changed on the way: letters of two and four bytes in UTF-8, an
// unsigned number above the signed range, a decimal with a trailing zero, and a note that is empty
// but not absent.
Everything full() {
    Everything e;
    e.name = "Größe 🦇";
    e.icon = " x ";
    e.rarity = Rarity::Rare;
    e.isHidden = true;
    e.rate = 0.1f;
    e.needed = 4'000'000'000u;
    e.price = *Decimal::fromText("-50.0");
    e.from = DateTime(2026, 12, 24, 18, 30);
    e.skill = SkillLevelPair("fire;3");
    e.tags = {"", "a"};
    e.cooldowns = {1.5f, 0};
    e.steps = {{10, 0, 0, false, 5, 6}, {20, 10, 2, true, 7, 8}};
    e.costs = {{1, 100, 2}, {2, 250, 3}};
    e.texts.add("value_en", "Size");
    e.note = "";
    return e;
}

const BinaryRecordSerializer serializer;

Bytes fromHex(std::string_view text) {
    Bytes bytes;
    for (auto& part : runtime::splitText(text, ' '))
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(part, nullptr, 16)));
    return bytes;
}
std::string toHex(const Bytes& bytes) {
    std::string text;
    for (auto byte : bytes) {
        char part[4];
        std::snprintf(part, sizeof part, "%02X ", byte);
        text += part;
    }
    // Cuts the trailing space. Without bytes it subtracts 0, so the size does not wrap around.
    return text.substr(0, text.size() - !text.empty());
}

// Returns an empty text when reading succeeds, so a failure that does not come shows up as a
// mismatch.
template <class T> std::string failureOf(std::string_view hex) {
    try {
        serializer.deserialize<T>(fromHex(hex));
    } catch (const Exception& e) {
        return e.message();
    }
    return "";
}

}

TEST(BinaryRecordSerializer, ReadsAndWritesTheWorkedBytes) {
    // Two rows, both with the member count 03 and three integers, low byte first: 1, 100, 2 and
    // then 2, 250, 3.
    const char* file =
        "02 00 00 00 03 01 00 00 00 64 00 00 00 02 00 00 00 03 02 00 00 00 FA 00 00 00 03 00 00 00";
    auto rows = serializer.deserialize<List<LevelCost>>(fromHex(file));
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[1].costGold, 250);
    EXPECT_EQ(toHex(serializer.serialize(rows)), file);

    // A header of 2 fills the first two members and leaves the third at its default. A header
    // above the record's own count is refused, since nothing tells the reader how long the surplus
    // is.
    auto shorter = serializer.deserialize<LevelCost>(fromHex("02 01 00 00 00 64 00 00 00"));
    EXPECT_EQ(shorter.costGold, 100);
    EXPECT_EQ(shorter.costBlueprints, 0);
    EXPECT_EQ(failureOf<LevelCost>("04 01 00 00 00"),
              "LevelCost property count is 3 but binary's header maked as 4, can't deserialize about "
              "versioning.");

    // FC FF FF FF is -4, the complement of 3: three UTF-8 bytes follow, after the length in UTF-16
    // units. A positive length means UTF-16, two bytes a unit. Both forms are read, but UTF-8 is
    // written.
    EXPECT_EQ(serializer.deserialize<std::string>(fromHex("FC FF FF FF 03 00 00 00 61 62 63")), "abc");
    EXPECT_EQ(serializer.deserialize<std::string>(fromHex("03 00 00 00 61 00 62 00 63 00")), "abc");
    EXPECT_EQ(toHex(serializer.serialize(std::string("abc"))), "FC FF FF FF 03 00 00 00 61 62 63");
    EXPECT_EQ(toHex(serializer.serialize(LocalizationKey{"abc"})), "FC FF FF FF 03 00 00 00 61 62 63");
    EXPECT_EQ(toHex(serializer.serialize(StringIntPair{"", 200})), "00 00 00 00 84 C8 00");
}

TEST(BinaryRecordSerializer, TellsAbsentFromEmpty) {
    using Rows = std::optional<List<Ptr<LevelCost>>>;
    EXPECT_FALSE(serializer.deserialize<Rows>(fromHex("FF FF FF FF")));
    EXPECT_TRUE(serializer.deserialize<Rows>(fromHex("00 00 00 00"))->empty());
    // FF is an absent record, 00 a present one without members. Written back, the second grows to
    // its full three members, so the bytes differ though the values do not.
    auto rows = serializer.deserialize<Rows>(fromHex("02 00 00 00 FF 00"));
    EXPECT_FALSE(rows->at(0));
    EXPECT_EQ(rows->at(1)->level, 0);
    EXPECT_EQ(toHex(serializer.serialize(rows)), "02 00 00 00 FF 03 00 00 00 00 00 00 00 00 00 00 00 00");
    EXPECT_EQ(toHex(serializer.serialize(std::optional<std::string>())), "FF FF FF FF");
    EXPECT_EQ(toHex(serializer.serialize(std::optional<DateTime>())),
              "00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00");
}

TEST(BinaryRecordSerializer, KeepsEveryKindOfMember) {
    auto e = full();
    auto again = serializer.deserialize<Everything>(serializer.serialize(e));
    EXPECT_TRUE(runtime::sameValue(runtime::typeOf<Everything>(), &e, &again));
    EXPECT_EQ(again.price.toText(), "-50.0");
    EXPECT_EQ(again.from, e.from);
    EXPECT_EQ(again.skill.level, 3);

    // Plain structs are stored as they lie in memory, gaps included.
    auto steps = serializer.serialize(e.steps);
    ASSERT_EQ(steps.size(), 4u + 48u);
    // 4 bytes of count, 24 of the first step and 12 of integers lead to offset 40: the second
    // step's needSameCard, which is 1, and its gap of zeros.
    EXPECT_EQ(toHex(Bytes(steps.begin() + 40, steps.begin() + 44)), "01 00 00 00");
}

// ninth must have the value 9, which the bytes spell out. An absent list, a missing list, a header
// of 0 and an absent record all leave defaults in place of what they lack.
template <class Cell> static void expectTypeThenTexts(typename Cell::Type ninth, const std::string& name) {
    EXPECT_EQ(toHex(serializer.serialize(Cell{ninth, {"3"}})),
              "02 09 00 00 00 01 00 00 00 FE FF FF FF 01 00 00 00 33");
    const std::pair<const char*, Cell> cases[] = {
        {"02 09 00 00 00 01 00 00 00 01 00 00 00 33 00", {ninth, {"3"}}},
        {"02 09 00 00 00 FF FF FF FF", {ninth, {}}},
        {"01 09 00 00 00", {ninth, {}}},
        {"00", {}},
        {"FF", {}},
    };
    for (auto& [bytes, expected] : cases) {
        auto read = serializer.deserialize<Cell>(fromHex(bytes));
        EXPECT_EQ(std::tie(read.type, read.param), std::tie(expected.type, expected.param)) << bytes;
    }
    EXPECT_TRUE(
        failureOf<Cell>("03").starts_with(name + " property count is 2 but binary's header maked as 3"));
}

TEST(BinaryRecordSerializer, ConditionsAndActionsOfSkillsAreATypeAndItsTexts) {
    expectTypeThenTexts<DynamicSkillCondition>(DynamicSkillCondition::Type::EveryCharacterSkillCastCount,
                                               "DynamicSkillCondition");
    expectTypeThenTexts<DynamicSkillAction>(DynamicSkillAction::Type::ChangeMainWeapon, "DynamicSkillAction");
}

TEST(BinaryRecordSerializer, PassesOverWhatTheGameComputes) {
    auto bytes = serializer.serialize(full());
    // Raises the member count from 15 to 17 and appends bytes for the two outdated places: the
    // integer 7, then a map of one entry, which the reader can only get past by following its
    // type.
    bytes[0] += 2;
    for (auto byte : fromHex("07 00 00 00 01 00 00 00 01 04 FF FF FF FF FF FF FF FF 00 00 00 00 01"))
        bytes.push_back(byte);
    EXPECT_EQ(serializer.deserialize<Everything>(bytes).needed, 4'000'000'000u);
}

TEST(BinaryRecordSerializer, EmptyCellsReadAsAbsent) {
    for (auto text : {"", "   ", "Null", "NULL"}) {
        Bytes bytes = serializer.serialize(std::string(text));
        // The 1 in front turns a bare string into a NullableString record of one member.
        bytes.insert(bytes.begin(), 1);
        auto cell = serializer.deserialize<NullableString>(bytes);
        EXPECT_TRUE(cell.isNullOrEmpty()) << text;
        EXPECT_EQ(cell.toText(), "NULL");
    }
    EXPECT_EQ(failureOf<NullableString>("02 FF FF FF FF"),
              "NullableString property count is 1 but binary's header maked as 2, can't deserialize about "
              "versioning.");
}

TEST(BinaryRecordSerializer, SmallIntegersTakeOneByte) {
    struct Case {
        std::int32_t value;
        const char* hex;
    };
    // From -120 to 127 the value is its own byte. Lower bytes of the signed range serve as codes:
    // 86 announces one signed byte, 84 two and 82 four. So -120 is 88, but -121, which would be
    // 87, becomes 86 87.
    for (auto [value, hex] : {Case{5, "05"},
                              {-100, "9C"},
                              {200, "84 C8 00"},
                              {40000, "82 40 9C 00 00"},
                              {-200, "84 38 FF"},
                              {-121, "86 87"},
                              {127, "7F"},
                              {128, "84 80 00"},
                              {-120, "88"},
                              {32767, "84 FF 7F"},
                              {32768, "82 00 80 00 00"},
                              {-32769, "82 FF 7F FF FF"}}) {
        ByteWriter out;
        out.variableInt(value);
        EXPECT_EQ(toHex(out.bytes), hex);
        EXPECT_EQ(ByteReader(out.bytes).variableInt(), value);
    }
    // The reader also takes forms that the writer does not choose above: 87 with one unsigned
    // byte, and 80 with eight bytes. Here those eight hold 2147483648, one more than the result
    // can carry.
    EXPECT_EQ(ByteReader(fromHex("87 FF")).variableInt(), 255);
    EXPECT_THROW(ByteReader(fromHex("80 00 00 00 80 00 00 00 00")).variableInt(), OverflowException);
}

TEST(BinaryRecordSerializer, DamagedCountsFailBeforeAnythingIsAllocated) {
    const char* message = "Length header size is larger than buffer size, length: 1000000.";
    // 40 42 0F 00 is 1000000, while only four bytes follow. The second case puts the same count
    // one level deeper, behind an outer count of 1.
    EXPECT_EQ(failureOf<List<LevelCost>>("40 42 0F 00 00 00 00 00"), message);
    EXPECT_EQ(failureOf<List<List<Step>>>("01 00 00 00 40 42 0F 00 00 00 00 00"), message);
    EXPECT_EQ(failureOf<std::string>("40 42 0F 00 00 00 00 00"), message);
    // In a string -2 would announce UTF-8, but the one negative count a list accepts is -1 for
    // absent.
    EXPECT_EQ(failureOf<List<std::string>>("FE FF FF FF"),
              "Length header size is larger than buffer size, length: -2.");
    // 1D sets the scale to 29, one above the 28 that a decimal allows.
    EXPECT_EQ(failureOf<Decimal>("00 00 1D 00 00 00 00 00 00 00 00 00 00 00 00 00"),
              "Value was either too large or too small for a Decimal.");
}

// Whatever happens to a file, reading it ends in a value or an exception.
TEST(BinaryRecordSerializer, SurvivesDamagedFiles) {
    auto good = serializer.serialize(List<Everything>{full(), Everything(), full()});
    std::mt19937 random(7);
    int failures = 0;
    for (int round = 0; round < 20'000; ++round) {
        auto bytes = good;
        // Damages the file one to four times. Erasing can empty it, and the check then ends the
        // loop before a remainder by a size of 0 is taken.
        for (int i = 1 + random() % 4; i > 0 && !bytes.empty(); --i) {
            auto at = random() % bytes.size();
            switch (random() % 4) {
                case 0:
                    bytes[at] = static_cast<std::uint8_t>(random());
                    break;
                case 1:
                    bytes[at] = random() % 2 ? 0xFF : 0x7F;
                    break;
                case 2:
                    bytes.erase(bytes.begin() + at);
                    break;
                case 3:
                    bytes.resize(at + 1);
                    break;
            }
        }
        try {
            serializer.deserialize<List<Everything>>(bytes);
        } catch (const Exception& e) {
            ++failures;
            EXPECT_FALSE(e.message().empty());
        }
    }
    // More than half of the rounds must fail, which shows that the damage really reaches what the
    // reader checks.
    EXPECT_GT(failures, 10'000);
}

}
