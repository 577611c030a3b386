/*
 * Reads a map of strings to numbers from JSON, writes it back and compares the text, including the
 * order of the keys.
 */
#include "reactive/older/storedmap.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

namespace Tavik {

using Scores = StoredVoMap<std::string, int>;

static std::string readAndWritten(std::string_view text) {
    auto saved = runtime::parseJson(text, "save");
    return runtime::toJson(Scores(SerializationInfo(saved)).GetObjectData()).dump();
}

TEST(StoredVoMap, ComesBackFromItsTwoArrays) {
    const char* whole = R"({"keys":["b","a"],"values":[2,1]})";
    EXPECT_EQ(readAndWritten(whole), whole);
    // Surplus values are dropped, and a missing or null array gives an empty map. A key without a
    // value and a key given twice are refused.
    EXPECT_EQ(readAndWritten(R"({"keys":["b","a"],"values":[2,1,9]})"), whole);
    for (auto* lacking : {R"({"keys":["a"]})", R"({"keys":null,"values":[1]})"})
        EXPECT_EQ(readAndWritten(lacking), R"({"keys":[],"values":[]})");
    EXPECT_THROW(readAndWritten(R"({"keys":["a","b"],"values":[1]})"), Exception);
    EXPECT_THROW(readAndWritten(R"({"keys":["a","a"],"values":[1,2]})"), ArgumentException);
}

}
