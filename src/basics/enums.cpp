/*
 * Reads the source text of an enumerator list into names and numbers, counting as the compiler
 * does.
 */
#include "basics/text.h"

namespace runtime {

std::vector<EnumName> readEnumerators(std::string_view list) {
    std::vector<EnumName> names;
    for (std::int64_t next = 0; !trimText(list).empty();) {
        auto item = list.substr(0, list.find(','));
        // The last item has no comma behind it, so the step is capped at what is left.
        list.remove_prefix(std::min(item.size() + 1, list.size()));
        auto equals = item.find('=');
        if (equals != item.npos) next = parseNumber<std::int64_t>(item.substr(equals + 1)).value();
        names.push_back({trimText(item.substr(0, equals)), next++});
    }
    return names;
}

}
