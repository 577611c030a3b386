/*
 * Puts items into words and builds display items from the arguments of their code.
 */
#include "data/older/gameitem.h"

#include "data/conditions/conditionfactory.h"

namespace ZephGameEngine {

std::string GameItem::toText() const {
    return formatText("{0}: templateId={1}, uniqueKey={2}, itemType={3}", typeName(typeid(*this)), templateId,
                      uniqueKey(), enforcedType());
}

// Icon and rarity are required, so the list must hold at least two arguments. The joined list
// becomes the templateId: "star" and "3" give "star,3".
DisplayItem::DisplayItem(const List<std::string>& arguments)
    : ItemKind(joinText(arguments, ",")), rarity(numberArgument<int>(arguments[1])), iconName(arguments[0]) {
    if (arguments.size() > 2) amount = arguments[2];
    if (arguments.size() > 3) displayName = ZephEngine::LocalizationKey(arguments[3]);
    if (arguments.size() > 4) description = ZephEngine::LocalizationKey(arguments[4]);
}

}
