/*
 * Gives property names their ids and keeps values under them, with a text form for files. An id is
 * the name's place in one list that only grows, so it holds for as long as the program runs but
 * may differ in the next run for names beyond the built-in ones.
 */
#include "runtime/draw/material.h"

#include <algorithm>
#include <deque>

#include "basics/text.h"

namespace runtime {

static std::deque<std::string>& propertyNames() {  // a deque: views of the names last
    // In the order of KnownProperty, whose numbers are the places here: "_FillAmount" is 2, as
    // FILL_AMOUNT is.
    static auto& all =
        *new std::deque<std::string>{"_FlashOpacity", "_Color",     "_FillAmount", "_Length", "_BarColor",
                                     "_FrameColor",   "_StartTime", "_State",      "_FlipX"};
    return all;
}

int propertyId(std::string_view name) {
    auto& all = propertyNames();
    auto found = std::find(all.begin(), all.end(), name);
    if (found == all.end()) found = all.insert(found, std::string(name));
    return static_cast<int>(found - all.begin());
}

std::string_view propertyName(int id) {
    auto& all = propertyNames();
    return id >= 0 && id < static_cast<int>(all.size()) ? std::string_view(all[id]) : "";
}

std::string PropertyValue::toText() const {
    // All four parts are written even for a single number; a texture is not.
    std::string text(propertyName(id));
    for (float part : {value.r, value.g, value.b, value.a}) text += " " + runtime::toText(part);
    return text;
}

std::optional<PropertyValue> PropertyValue::fromText(std::string_view text) {
    auto words = splitText(trimText(text), ' ');
    std::erase(words, "");
    // A name and one to four parts. Missing parts stay 0, so "_FillAmount 0.5" sets only r, and a
    // colour with # must stand alone.
    if (words.size() < 2 || words.size() > 5) return std::nullopt;
    PropertyValue result{propertyId(words[0]), {0, 0, 0, 0}, nullptr};
    if (words[1][0] == '#') {
        auto color = Color::fromText(words[1]);
        if (!color || words.size() > 2) return std::nullopt;
        result.value = *color;
        return result;
    }
    float* parts[] = {&result.value.r, &result.value.g, &result.value.b, &result.value.a};
    for (std::size_t i = 1; i < words.size(); ++i) {
        auto number = parseNumber<float>(words[i]);
        if (!number) return std::nullopt;
        *parts[i - 1] = *number;
    }
    return result;
}

void PropertyValues::remove(int id) {
    std::erase_if(_all, [&](auto& v) { return v.id == id; });
}

// Looks before it adds, so an id occurs once. The reference holds only until the list changes.
PropertyValue& PropertyValues::obtain(int id) {
    for (auto& v : _all)
        if (v.id == id) return v;
    return _all.emplace_back(PropertyValue{id, {0, 0, 0, 0}, nullptr});
}

PropertyValues& globalValues() {
    static auto& values = *new PropertyValues;
    return values;
}

}
