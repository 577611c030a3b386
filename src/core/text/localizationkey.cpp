/*
 * Turns keys into what is shown: texts through one replaceable function that all keys share,
 * picture names by cutting out marks.
 */
#include "core/text/localizationkey.h"

#include "basics/names.h"
#include "basics/text.h"

namespace ZephEngine {

static auto& lookup() {
    // Never deleted, so keys still work while other statics are destroyed.
    static auto* fn = new std::function<std::string(const std::string&)>;
    return *fn;
}

void LocalizationKey::setGetFunction(std::function<std::string(const std::string&)> fn) {
    lookup() = std::move(fn);
}

std::string LocalizationKey::localized() const { return lookup() ? lookup()(key) : key; }

bool LocalizationKey::hasValue() const { return !trimText(key).empty(); }

std::string LocalizationImageUrl::localized() const {
    constexpr std::string_view MARK = "_loc";
    std::string name = key;
    // The search resumes where the mark was cut, so a_loc_loc gives a.
    for (std::size_t at = 0; (at = name.find(MARK, at)) != std::string::npos;) name.erase(at, MARK.size());
    return name;
}

}
