/*
 * Parses both texts and merges only top-level members, so a nested object is replaced whole.
 */
#include "data/table/changed.h"

#include <nlohmann/json.hpp>

#include "basics/json.h"

namespace Tavik {

std::string changed(const char* row, const char* changes) {
    auto json = runtime::parseJson(row, "row");
    json.update(runtime::parseJson(changes, "changes"));
    return json.dump();
}

}
