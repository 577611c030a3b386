/*
 * Adds the component classes of this folder's icons, cards and tooltips to ComponentTypes in one
 * function without any state. The lists are written by hand, so a new class is registered here
 * only once its name is added to one.
 */
#include "gameui/packages.h"

#include "gameui/cards/characterdisplaybinder.h"
#include "gameui/icons/squareitemiconbinder.h"
#include "gameui/icons/squareuiiconbinder.h"
#include "gameui/tooltips/compactitemdescription.h"
#include "gameui/tooltips/tooltipui.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerGameUI() {
    ComponentTypes::add<SquareUIIconBinder, SquareGearIconComponent, SquareItemIconComponent,
                        SquareOverlayComponent>();
    ComponentTypes::add<SquareItemIconBinder, SquareItemIconUIComponent, CharacterDisplayBinder>();
    ComponentTypes::add<ViewToolTipAnchorBinder, ViewToolTipBinder, ToolTipPanelBinder>();
    ComponentTypes::add<CompactItemDescription, CompactItemDescriptionBinder>();
}

}
