/*
 * Splits the text of a reference into key and part; an unclosed bracket gives none.
 */
#include "runtime/assets/reference.h"

namespace runtime {

std::optional<AssetReference> AssetReference::fromText(std::string_view text) {
    auto open = text.find('[');
    if (open == std::string_view::npos) return AssetReference(std::string(text));
    if (!text.ends_with(']')) return std::nullopt;
    // "Atlas/Gear[sword]": 17 characters, bracket at 10, leaves 5 for "sword".
    return AssetReference(std::string(text.substr(0, open)),
                          std::string(text.substr(open + 1, text.size() - open - 2)));
}

}
