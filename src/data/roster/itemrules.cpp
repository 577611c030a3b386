/*
 * Knows the blueprints of gear by five exact ids, so a new kind of gear needs its own entry here.
 */
#include "data/roster/itemrules.h"

#include <algorithm>

namespace Tavik {

bool ItemUtil::checkItemIsBlueprint(std::string_view itemName) {
    constexpr std::string_view BLUEPRINTS[] = {"blueprint_chip", "blueprint_gloves", "blueprint_armor",
                                               "blueprint_core", "blueprint_shoes"};
    return std::ranges::find(BLUEPRINTS, itemName) != std::end(BLUEPRINTS);
}

}
