/*
 * Tests the way of a table from JSON to bytes and back, the faults reported on that way, and rules
 * that the tables of the game must keep. The small table TeaInfo serves the compiler tests, either
 * as text in place or through Folder, which compiles a folder on disk. The rows live in
 * TeaInfo::manager(), which the tests share, so they are reset or loaded anew before they matter.
 * The last tests walk through the types of the real tables by means of eachType and isBlank.
 */
#include "data/table/compiler/tablecompiler.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "data/table/compiler/tablechecks.h"
#include "data/table/loadtable.h"
#include "support/testfolder.h"

namespace Tavik {

namespace {

enum class Taste : std::uint8_t { Sweet, Bitter };
constexpr auto namesOf(Taste) {
    return runtime::nameTable<Taste>({{"Sweet", Taste::Sweet}, {"Bitter", Taste::Bitter}});
}

struct Effect {
    std::int32_t heal = 0, seconds = 0;
    void fields(FieldList& f) { f("heal", heal)("seconds", seconds); }
};
// A table with one field of each troublesome sort: an enumeration of one byte, a decimal, a list
// of records, and extraData for members that are no fields.
struct TeaInfo : ConfigInfo<std::string, TeaInfo> {
    static constexpr std::string_view DATA_PREFIX = "Drinks/TeaInfo";
    std::string teaId;
    Taste taste = Taste::Sweet;
    Decimal price;
    List<Effect> effects;
    PropertyBlock extraData;
    const std::string& _key() const { return teaId; }
    void fields(FieldList& f) {
        f("teaId", teaId)("taste", taste)("price", price)("effects", effects)("extraData", extraData);
    }
};

// Written exactly as tableAsJson prints it, since a test compares the texts: members with their
// default value are left out, the price keeps its last zero, and the line break at the end belongs
// to it. value_en and value_de are no fields of TeaInfo and must come back all the same.
constexpr const char* TEAS = R"([
  {"teaId":"mint","price":"0.50","effects":[{"heal":5},{"seconds":3}]},
  {"teaId":"wormwood","taste":"Bitter","value_en":"Wormwood","value_de":"Wermut"}
])"
                             "\n";

struct Folder {
    // Creates only the folder for input, so that a test can tell by the existence of out whether
    // anything was written.
    Folder() { std::filesystem::create_directories(path + "/in"); }
    void write(const std::string& name, const std::string& text) { folder.write("in/" + name, text); }
    TableFaults compile() {
        // Compiling leaves the rows in the manager, so a second run has to start from an empty
        // table.
        resetTable<TeaInfo>();
        return compileTables(path + "/in", path + "/out", {table<TeaInfo>()}, {});
    }
    const TestFolder folder;
    // Must stay below folder: members are initialized in the order of their declaration, and this
    // one reads it.
    std::string path = folder.path;
};

}

TEST(TableCompiler, CompilesAndShowsTheSameTable) {
    TableFaults faults;
    auto bytes = compileTable(table<TeaInfo>(), TEAS, faults);
    EXPECT_EQ(faults, TableFaults());
    EXPECT_EQ(tableAsJson(table<TeaInfo>(), bytes), TEAS);
}

TEST(TableCompiler, RefusesAFieldThatStandsTwice) {
    TableFaults faults;
    // heal may stand in two objects of a list, but price stands twice in one object, with another
    // member between. The row is counted from 1 here.
    compileTable(table<TeaInfo>(), R"([{"teaId": "mint", "effects": [{"heal": 1}, {"heal": 2}]},
                                       {"teaId": "sage", "price": 9, "effects": [{}], "price": 10}])",
                 faults);
    EXPECT_EQ(faults, TableFaults{R"(Drinks/TeaInfo, row 2: "price" stands twice)"});
}

TEST(TableCompiler, TellsEveryFaultWithItsPlace) {
    TableFaults faults;
    // One run gathers the faults of several rows, as a bad value does not end it. A place names
    // the row by its key where there is one, and elements of lists are counted from 0: effects[1]
    // is the second.
    compileTable(table<TeaInfo>(), R"([
        {"teaId": "mint", "taste": "Sour"},
        {"teaId": "sage", "effects": [{}, {"heal": "much"}]},
        {"teaId": "sage"}, {"teaId": "sage"}, {"price": 1}, 7])",
                 faults);
    EXPECT_EQ(faults, (TableFaults{
                          R"(Drinks/TeaInfo["mint"].taste: "Sour" is no Taste)",
                          R"(Drinks/TeaInfo["sage"].effects[1].heal: whole number expected)",
                          R"(Drinks/TeaInfo["sage"]: has the key of Drinks/TeaInfo["sage"])",
                          R"(Drinks/TeaInfo[1]: the row has no key)",
                          R"(Drinks/TeaInfo[5]: an object expected)",
                      }));
}

TEST(TableReport, TellsWhatTablesLackOfEachOther) {
    loadTable<TeaInfo>(R"([{"teaId": "mint"}])");
    TableReport report;
    // refill is no field of TeaInfo: the place takes the name as given and only uses it in the
    // message. mint is loaded and leaves no fault, sage does.
    eachRow<TeaInfo>(report, [](auto&, const Place& at) {
        at("refill").requireRow<TeaInfo>("mint");
        at("refill").requireRow<TeaInfo>("sage");
    });
    EXPECT_EQ(report.faults,
              (List<std::string>{R"(Drinks/TeaInfo["mint"].refill: Drinks/TeaInfo has no row "sage")"}));
}

TEST(TableCompiler, WritesAFolderOnlyWhenAllIsRight) {
    Folder folder;
    folder.write("Drinks/TeaInfo.json", TEAS);
    // The misspelt name alone must keep the sound TeaInfo.json from being written as well.
    folder.write("Drinks/TaeInfo.json", "[]");
    auto faults = folder.compile();
    ASSERT_EQ(faults.size(), 1u);
    EXPECT_TRUE(faults[0].ends_with("TaeInfo.json: no table has this name"));
    EXPECT_FALSE(std::filesystem::exists(folder.path + "/out"));

    std::filesystem::remove(folder.path + "/in/Drinks/TaeInfo.json");
    EXPECT_EQ(folder.compile(), TableFaults());
    // The price was written as 0.50, so decimals are equal whatever zeros they end with.
    EXPECT_EQ(TeaInfo::manager().get("mint")->price, *Decimal::fromText("0.5"));
    // Drops the rows that compiling left behind; otherwise the count below would not prove that
    // they came from the written file.
    resetTable<TeaInfo>();
    ByteConfigInfoSource source(folderContent(folder.path + "/out/ConfigData"),
                                makePtr<BinaryRecordSerializer>());
    TeaInfo::manager().loadConfig(source, makePtr<GetByteConfigInfoParam>("TeaInfo", "Drinks/TeaInfo.bytes"));
    EXPECT_EQ(TeaInfo::manager().count(), 2);
}

namespace {

// Whether a new value of the type is 0 or empty in all its parts, those of its lists included.
bool isBlank(const runtime::Type& type, const char* at) {
    using runtime::Kind;
    // A record is judged field by field, so padding between its fields does not matter; other
    // plain values must be 0 in all their bytes.
    switch (type.kind) {
        case Kind::Text:
            return reinterpret_cast<const std::string*>(at)->empty();
        case Kind::Word:
            return type.text(at).empty() || type.text(at) == "0";
        // An empty list also has a new element of its type examined, which lives until the end of
        // this expression. A type that contained itself through a list would therefore never come
        // to an end.
        case Kind::List:
            return type.count(at) == 0 &&
                   isBlank(*type.element, static_cast<char*>(type.element->create().get()));
        case Kind::Optional:
        case Kind::Map:
            return type.count(at) == 0;
        case Kind::Record:
            return std::all_of(type.fields.begin(), type.fields.end(),
                               [&](auto& f) { return isBlank(*f.type, at + f.offset); });
        default:
            return std::all_of(at, at + type.size, [](char byte) { return byte == 0; });
    }
}

// Calls visit with the type and all that it is made of.
void eachType(const runtime::Type& type, const std::function<void(const runtime::Type&)>& visit) {
    // A type that occurs in several places is visited each time, so visit must bear repeats; the
    // sets of names below do.
    visit(type);
    for (auto* part : {type.key, type.element})
        if (part) eachType(*part, visit);
    for (auto& f : type.fields) eachType(*f.type, visit);
    // Older forms of a type count too, since files may still hold them. Each reader hands its old
    // type to the callback, and the value beside it is not needed.
    for (auto& readOutdated : type.outdated)
        readOutdated([&](const runtime::Type& old, void*) { eachType(old, visit); });
}

}

// An enumeration without a type of its own is 4 bytes wide: it must not become so by chance.
TEST(Tables, EnumerationsKeepTheirWidthInFiles) {
    using Names = std::set<std::string_view>;
    std::map<std::uint32_t, Names> byWidth;
    for (auto& table : gameTables())
        eachType(*table.rowType, [&](auto& type) {
            if (type.kind == runtime::Kind::Enum) byWidth[type.size].insert(type.name);
        });
    // The lists are complete, so an enumeration that gains, loses or changes a narrow type must be
    // entered here. Only names are collected; the fields that use them do not show.
    EXPECT_EQ(byWidth[1],
              (Names{"Category", "CostType", "DirectionType", "Effect", "IAPProductType",
                     "PurchaseConfirmType", "PurchaseLimitType", "RicochetType", "SkillEmitMode",
                     "SkillEmitOrigin", "SkillOrbitType", "StageEventType", "Theme", "TransformationSpace"}));
    EXPECT_EQ(byWidth[2], (Names{"ProductRewardCommandType"}));
    // Reading byWidth[1] and byWidth[2] above creates these entries if they are missing, so 3
    // means exactly one further width.
    EXPECT_EQ(byWidth.size(), 3u);  // the others: 4
}

// Files leave out members, and these must read as 0: a row type that starts otherwise would change them.
TEST(Tables, NewRowsAreBlank) {
    auto tables = gameTables();
    for (auto& table : systemTables()) tables.push_back(table);
    for (auto& table : tables) {
        // row owns the new value and must outlive the check, which works on a bare pointer into
        // it.
        auto row = table.rowType->create();
        EXPECT_TRUE(isBlank(*table.rowType, static_cast<char*>(row.get()))) << table.dataPrefix;
    }
}

}
