/*
 * Turns each row with a range into as many rows as the range has steps. writeOutLadders and
 * writeOut call each other to reach the lists inside of records. For each row, findLadder looks
 * for the range, and rowAt then fills the cells in written order, numbers through valueAt or
 * totalOf and texts through fillBraces. Only the list of finished rows is handed on from one row
 * to the next, for the totals.
 */
#include "data/table/compiler/ladders.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>
#include <regex>

#include "basics/names.h"

namespace Tavik {

using runtime::Json;
using runtime::Kind;
using runtime::Type;

namespace {

// The rows that one written row stands for.
struct Ladder {
    std::string where, field;  // the one with the range
    int first = 0, step = 1, count = 0;
};

// None when no field holds a range.
std::optional<Ladder> findLadder(const Type& row, const Json& json, const std::string& where) {
    // Six digits at most, so stoi cannot overflow and the count stays well within an int.
    static const std::regex range(R"(\s*(-?\d{1,6})\s*(?:,\s*(-?\d{1,6})\s*)?\.\.\s*(-?\d{1,6})\s*)");
    for (auto& [name, cell] : json.items()) {
        auto* field = row.find(name);
        std::smatch parts;
        // The range may stand under a name the type lacks, but in a known field only where that is
        // a whole number; the same text in a text field stays a text.
        if ((field && field->type->kind != Kind::Int) || !cell.is_string()) continue;
        auto text = cell.get<std::string>();
        if (!std::regex_match(text, parts, range)) continue;
        int first = std::stoi(parts[1]), last = std::stoi(parts[3]);
        int step = parts[2].matched ? std::stoi(parts[2]) - first : 1;
        // "10, 20 .. 70" has step 10 and (70 - 10) / 10 + 1 = 7 rows. "1, 3 .. 6" has 3 rows and
        // ends at 5. A range that falls is not taken as one.
        if (step > 0 && last >= first) return Ladder{where, name, first, step, (last - first) / step + 1};
    }
    return {};
}

// The value for one of the rows; none when the text is no rule.
std::optional<double> valueAt(const Ladder& ladder, int row, const std::string& rule) {
    static const std::regex growth(R"(\s*(-?\d{1,9}(?:\.\d+)?)\s*([-+*])\s*(\d{1,9}(?:\.\d+)?)\s*)");
    static const std::regex values(R"(\s*-?\d{1,9}(?:\.\d+)?\s*(?:,\s*-?\d{1,9}(?:\.\d+)?\s*)+)");
    std::smatch parts;
    // `row` counts from 0. Each value is worked out from the start, not from the row before, so
    // rounding does not add up: "100 *1.1" is 133.1 for row 3 and 146.41 for row 4.
    if (rule == ladder.field) return ladder.first + row * ladder.step;
    if (std::regex_match(rule, parts, growth)) {
        double first = std::stod(parts[1]), step = std::stod(parts[3]);
        if (parts[2] == "*") return first * std::pow(step, row);
        return first + row * (parts[2] == "-" ? -step : step);
    }
    if (!std::regex_match(rule, values)) return {};
    std::vector<double> each;
    // Goes on just after each comma, and stod stops at the next one by itself. After the last
    // value find gives npos, which min turns into the end of the rule.
    for (std::size_t at = 0; at < rule.size(); at = std::min(rule.find(',', at), rule.size() - 1) + 1)
        each.push_back(std::stod(rule.substr(at)));
    if (int(each.size()) != ladder.count) return {};
    return each[row];
}

// Without the traces of binary fractions: 0.3, not 0.30000000000000004.
std::string shortText(double value) { return Json(std::round(value * 1e4) / 1e4).dump(); }

// The word for one of the rows; none when the text is no list of as many words as there are rows.
std::optional<std::string> wordAt(const Ladder& ladder, int row, const std::string& rule) {
    auto words = splitText(rule, '|');
    // A single word is no list, so "{name}" in a ladder of one row keeps its braces.
    if (words.size() < 2 || int(words.size()) != ladder.count) return {};
    return std::string(trimText(words[row]));
}

// What a number in a text grows to; none when it is no rule. Where the text writes a decimal comma, so does
// this.
std::optional<std::string> numberAt(const Ladder& ladder, int row, const std::string& rule) {
    static const std::regex decimalComma(R"((\d),(\d))"), thousands(R"([1-9]\d{0,2},\d{3}(?!\d))");
    auto value = valueAt(ladder, row, rule);
    bool hasComma = !value;
    // Tried only after the plain reading, so "1,2" in a ladder of two rows is a list. "0,5 +0,1"
    // is read as "0.5 +0.1"; row 1 gets 0.6 and shows it as "0,6".
    if (hasComma) value = valueAt(ladder, row, std::regex_replace(rule, decimalComma, "$1.$2"));
    if (!value) return {};
    // "1,000 +500" would otherwise start at 1. "0,125 +0,1" passes, since a number in thousands
    // does not begin with 0.
    if (hasComma && std::regex_search(rule, thousands))
        throw FormatException(formatText(
            "{0}: \"{1}\" has a comma before three digits; write thousands without one", ladder.where, rule));
    auto number = shortText(*value);
    if (number.ends_with(".0")) number.resize(number.size() - 2);
    if (hasComma) std::ranges::replace(number, '.', ',');
    return number;
}

std::string fillBraces(const Ladder& ladder, int row, const std::string& text) {
    std::string filled;
    std::size_t at = 0;
    for (;;) {
        auto open = text.find('{', at), close = text.find('}', open);
        if (open == std::string::npos || close == std::string::npos) return filled + text.substr(at);
        auto rule = text.substr(open + 1, close - open - 1);
        filled += text.substr(at, open - at);
        // What is neither number nor word keeps its braces, such as a placeholder "{0}" or a name
        // that belongs to an outer ladder.
        if (auto number = numberAt(ladder, row, rule))
            filled += *number;
        else
            filled += wordAt(ladder, row, rule).value_or("{" + rule + "}");
        at = close + 1;
    }
}

Json fillTexts(const Ladder& ladder, int row, Json json) {
    if (json.is_string()) return fillBraces(ladder, row, json.get<std::string>());
    if (json.is_structured())
        for (auto& item : json) item = fillTexts(ladder, row, item);
    return json;
}

// None when the row does not hold that number, or not yet.
std::optional<double> totalOf(const std::string& field, const Json& rowsBefore, const Json& row) {
    if (!row.contains(field) || !row[field].is_number()) return {};
    // `rowsBefore` holds all finished rows of the list, also those from before this ladder; one
    // without the field adds 0. Costs of 50, 75 and 100 give totals of 50, 125 and 225.
    double total = row[field];
    for (auto& before : rowsBefore) total += before.value(field, 0.0);
    return total;
}

Json rowAt(const Ladder& ladder, int index, const Type& type, const Json& written, const Json& rowsBefore) {
    static constexpr std::string_view TOTAL = "total ";
    Json row = Json::object();
    for (auto& [name, cell] : written.items()) {
        auto* field = type.find(name);
        // A counter such as "step" is no field of the table, so it is dropped once its range has
        // been read.
        if (name == ladder.field && !field) continue;
        bool isNumber = field && (field->type->kind == Kind::Int || field->type->kind == Kind::Float);
        if (!isNumber || !cell.is_string()) {
            row[name] = fillTexts(ladder, index, cell);
            continue;
        }
        auto rule = cell.get<std::string>();
        // The cell with the range holds the range itself, which valueAt does not read as a rule,
        // so it is asked by the name of the field.
        auto value = name == ladder.field ? valueAt(ladder, index, name) : valueAt(ladder, index, rule);
        if (rule.starts_with(TOTAL)) value = totalOf(rule.substr(TOTAL.size()), rowsBefore, row);
        if (!value)
            throw FormatException(formatText("{0}.{1}: \"{2}\" is no rule for {3} rows", ladder.where, name,
                                             rule, ladder.count));
        // Rounded before it is stored, so a later "total" adds up the numbers that the table
        // really holds.
        if (field->type->kind == Kind::Int)
            row[name] = std::llround(*value);
        else
            row[name] = std::round(*value * 1e4) / 1e4;
    }
    return row;
}

Json writeOut(const Type& type, const Json& json, const std::string& where) {
    if (type.kind == Kind::Optional) return writeOut(*type.element, json, where);
    if (type.kind == Kind::List && json.is_array()) return writeOutLadders(type, json, where);
    if (type.kind != Kind::Record || !json.is_object()) return json;
    Json row = json;
    for (auto& [name, cell] : row.items())
        if (auto* field = type.find(name)) cell = writeOut(*field->type, cell, where + "." + name);
    return row;
}

}

Json writeOutLadders(const Type& list, const Json& rows, const std::string& where) {
    const Type* type = list.element;
    while (type->kind == Kind::Optional) type = type->element;
    Json all = Json::array();
    for (std::size_t i = 0; i < rows.size(); ++i) {
        auto place = formatText("{0}[{1}]", where, i);
        // Inner lists come first. Their ladders fill their own braces and leave unknown ones, such
        // as "{level}", for the ladder of this row to fill in each copy.
        auto row = writeOut(*type, rows[i], place);
        auto ladder =
            type->kind == Kind::Record && row.is_object() ? findLadder(*type, row, place) : std::nullopt;
        if (!ladder) {
            all.push_back(row);
            continue;
        }
        for (int step = 0; step < ladder->count; ++step) all.push_back(rowAt(*ladder, step, *type, row, all));
    }
    return all;
}

}
