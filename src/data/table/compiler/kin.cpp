/*
 * Writes out rows that borrow from others. Family indexes the rows with "kin" by name, then
 * completes each other row: what its kin give is laid down first, its own fields go over that,
 * then records are left out and texts replaced. Kin are completed by the same method, recursively.
 * Factors are only collected on the way and applied once, to the finished row. A record in a list
 * is known by the value of its first field, so the order of fields matters.
 */
#include "data/table/compiler/kin.h"

#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "basics/names.h"

namespace Tavik {

using runtime::Json;
using runtime::Kind;
using runtime::Type;

namespace {

constexpr const char *KIN = "kin", *LIKE = "like", *WITHOUT = "without", *WITH = "with", *TIMES = "times";

// Takes a field out of a record; null when there is none.
Json take(Json& record, const char* name) {
    Json cell = record.value(name, Json());
    record.erase(name);
    return cell;
}

bool isRecord(const Json& json) { return json.is_object() && !json.empty(); }
bool isListOfRecords(const Json& json) {
    return json.is_array() && !json.empty() && std::all_of(json.begin(), json.end(), isRecord);
}

void layOver(Json& record, const Json& changes);

// layOver has checked that both lists hold records with at least one field, so front() has a
// value. {"waveId": "bats", "hp": 30} over {"waveId": "bats", "enemy": "bat", "hp": 20} sets hp to
// 30 and keeps the enemy.
void layListOver(Json& records, const Json& changes) {
    for (auto& change : changes) {
        auto isSame = [&](auto& record) { return record.front() == change.front(); };
        if (auto same = std::find_if(records.begin(), records.end(), isSame); same != records.end())
            layOver(*same, change);
        else
            records.push_back(change);
    }
}

void layOver(Json& record, const Json& changes) {
    for (auto& [name, cell] : changes.items()) {
        // An empty list is no list of records, so "waveInfos": [] replaces what the kin gave
        // instead of being merged into it.
        if (isListOfRecords(cell) && isListOfRecords(record[name]))
            layListOver(record[name], cell);
        else
            record[name] = cell;
    }
}

// False when no list of the record has one of that name.
bool leaveOut(Json& record, const Json& name) {
    auto isNamed = [&](const Json& item) { return item.front() == name; };
    std::size_t gone = 0;
    for (auto& cell : record)
        if (isListOfRecords(cell)) gone += std::erase_if(cell.get_ref<Json::array_t&>(), isNamed);
    return gone > 0;
}

bool holdsOnlyTexts(const Json& json) {
    return json.is_object() && std::all_of(json.begin(), json.end(), std::mem_fn(&Json::is_string));
}

void replaceTexts(Json& json, const Json& replacements) {
    // Only a whole text matches: {"bat": "moth"} changes "bat" and leaves "bats". Each text is
    // looked up once, so {"a": "b", "b": "a"} swaps the two. Names of fields are not touched.
    if (json.is_string()) json = replacements.value(json.get<std::string>(), json);
    if (json.is_structured())
        for (auto& item : json) replaceTexts(item, replacements);
}

using Factors = std::map<std::string, double>;  // by the name of a field

// A whole number stays whole, and what was something does not become nothing. What gets too large for its
// field is refused when the row is read.
Json multiplied(double value, double factor, Kind kind) {
    constexpr double TOO_LARGE_TO_ROUND = 1e18;
    double product = value * factor;
    // Beyond this, llround could leave the range of a 64-bit integer, so the product stays a
    // floating-point number.
    if (std::abs(product) >= TOO_LARGE_TO_ROUND) return product;
    if (kind != Kind::Int) return std::round(product * 1e4) / 1e4;
    // 20 times 1.5 is 30. 1 times 0.2 would round to 0 and becomes 1, while 0 stays 0.
    return value > 0 ? std::max(std::llround(product), 1LL) : std::llround(product);
}

// The names of the factors that have met a number join `used`.
void multiply(const Type& type, Json& json, const Factors& factors, std::set<std::string>& used) {
    if (type.kind == Kind::Optional) return multiply(*type.element, json, factors, used);
    if (type.kind == Kind::List && json.is_array())
        for (auto& item : json) multiply(*type.element, item, factors, used);
    if (type.kind != Kind::Record || !json.is_object()) return;
    for (auto& [name, cell] : json.items()) {
        auto* field = type.find(name);
        // A name the type does not know is passed over. A factor that has met only such names is
        // reported by writeOut as unused.
        if (!field) continue;
        if (auto factor = factors.find(name); factor != factors.end() && cell.is_number()) {
            cell = multiplied(cell, factor->second, field->type->kind);
            used.insert(name);
        } else {
            multiply(*field->type, cell, factors, used);
        }
    }
}

// All kin of one table.
class Family {
public:
    // Keeps pointers into `rows`, which must outlive the family.
    Family(const Json& rows, std::string where) : _where(std::move(where)) {
        for (auto& row : rows)
            if (row.contains(KIN) && !_kin.emplace(row[KIN], &row).second)
                fail(row[KIN], "two kin have this name");
    }

    Json writeOut(const Type& type, const Json& row) {
        Factors factors;
        std::set<std::string> used;
        Json whole = complete(row, factors);
        multiply(type, whole, factors, used);
        for (auto& [name, factor] : factors)
            if (!used.contains(name)) fail(name, "the row has no such number to multiply");
        return whole;
    }

private:
    [[noreturn]] void fail(const Json& what, std::string_view why) const {
        throw FormatException(formatText("{0}: {1}: {2}", _where, what.dump(), why));
    }

    // The record with what it takes from its kin. What they and it are multiplied by joins `factors`.
    Json complete(Json own, Factors& factors) {
        own.erase(KIN);
        Json like = take(own, LIKE), without = take(own, WITHOUT), with = take(own, WITH);
        gather(take(own, TIMES), factors);
        for (auto& cell : own)
            if (isListOfRecords(cell)) completeInner(cell);

        // {"stageId": "stage_7", "like": "marsh"} starts as {"stageId": null}, takes mapId and
        // waveInfos from marsh, and gets "stage_7" in first place when its own fields are laid
        // over. Without the placeholder it would begin with mapId, and an inner record could no
        // longer be matched by its own name.
        Json whole = Json::object();
        if (!own.empty()) whole[own.begin().key()] = nullptr;  // it still begins with its own name
        for (auto& name : like) layOver(whole, completeKin(name, factors));
        layOver(whole, own);
        // Leaving out comes before replacing, so "without" takes the names as they are before this
        // record's "with" changes them.
        for (auto& name : without)
            if (!leaveOut(whole, name)) fail(name, "there is nothing of this name to leave out");
        if (with.is_null()) return whole;
        if (!holdsOnlyTexts(with)) fail(with, "a text for each text expected");
        replaceTexts(whole, with);
        return whole;
    }

    Json completeKin(const Json& name, Factors& factors) {
        auto kin = _kin.find(name);
        if (kin == _kin.end()) fail(name, "no kin has this name");
        // `_open` is the path to this kin: if a is like b and b is like a, a is met again while
        // still open, and the recursion ends here. Two kin may share a third, since a name is
        // taken off once its kin is complete.
        if (std::ranges::count(_open, name)) fail(name, "it is like itself");
        _open.push_back(name);
        Json whole = complete(*kin->second, factors);
        _open.pop_back();
        return whole;
    }

    void completeInner(Json& records) {
        for (auto& record : records) {
            if (!record.contains(LIKE)) continue;
            // Factors work by name on a whole row, so an inner record gets a set of its own, which
            // must stay empty, also of what its kin bring.
            Factors factors;
            Json whole = complete(record, factors);
            if (!factors.empty()) fail(record.front(), "only a whole row can have \"times\"");
            record = std::move(whole);
        }
    }

    // A factor that comes from a rule is a text.
    void gather(const Json& times, Factors& factors) const {
        for (auto& [name, cell] : times.items()) {
            // Ladders are written out before kin, and turn a rule such as "{1 *1.5}" into a text
            // such as "1.5". A text that does not parse gives a discarded value, which is no
            // number and fails below.
            Json factor = cell.is_string() ? Json::parse(cell.get<std::string>(), nullptr, false) : cell;
            if (!times.is_object() || !factor.is_number()) fail(times, "a number for each name expected");
            if (factor <= 0) fail(times, "numbers above 0 expected");
            // Starts at 1, so that factors multiply: 1.5 from the row and 2 from its kin make 3.
            factors.try_emplace(name, 1).first->second *= factor.get<double>();
        }
    }

    std::string _where;
    std::map<Json, const Json*> _kin;
    std::vector<Json> _open;  // those that are being completed
};

}

Json writeOutKin(const Type& list, const Json& rows, const std::string& where) {
    Family family(rows, where);
    Json all = Json::array();
    for (auto& row : rows)
        if (!row.contains(KIN)) all.push_back(row.is_object() ? family.writeOut(*list.element, row) : row);
    return all;
}

}
