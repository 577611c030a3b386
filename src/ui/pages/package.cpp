/*
 * Registers the page scroller, its snap container and its two modules.
 */
#include "runtime/assets/componenttypes.h"
#include "ui/packages.h"
#include "ui/pages/pagemodules.h"

namespace Tavik {

void registerPages() {
    ComponentTypes::add<PageScroller, ScrollSnapContainer, ScrollRectPageScroller, AutoPageScroller>();
}

}
