/*
 * Builds hit channels whose id outlives the string it came from.
 */
#include "data/records/hiteffect.h"

#include <set>

namespace Tavik {

static std::string_view keepForever(std::string_view text) {
    // Never freed, and set elements do not move, so views handed out earlier stay valid.
    static auto& kept = *new std::set<std::string, std::less<>>;
    auto known = kept.find(text);
    return known != kept.end() ? *known : *kept.emplace(text).first;
}

HitChannel::HitChannel(std::string_view id, SourceType sourceType)
    : id(keepForever(id)), sourceType(sourceType) {}

}
