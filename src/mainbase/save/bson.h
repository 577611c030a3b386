#pragma once
// Reads the outermost level of a BSON document:
//
//   Bson::forEachElement(bytes, [](std::string_view name, const std::optional<std::string_view>& text) { ...
//   });
//
// It goes by the length of each element. So one of a type for which the save has no use, such as the "_id"
// that a database adds, is passed over like any other.
#include <functional>
#include <optional>
#include <string_view>

namespace Tavik::Bson {

// The text is empty for a null, and none for an element of another type.
using Visit = std::function<void(std::string_view name, const std::optional<std::string_view>& text)>;
// Throws SerializationException where the bytes are no such document, after the elements that stand before.
void forEachElement(std::string_view bytes, const Visit& visit);

}
