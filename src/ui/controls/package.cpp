/*
 * Enters the component classes of the controls in the ComponentTypes registry, group by group,
 * through a single call.
 */
#include "runtime/assets/componenttypes.h"
#include "ui/controls/buttonkinds.h"
#include "ui/controls/draggablelongpress.h"
#include "ui/controls/inputfieldbinder.h"
#include "ui/controls/lookbinders.h"
#include "ui/controls/scrolling/binders.h"
#include "ui/controls/scrolling/pinchablescrollrect.h"
#include "ui/controls/triggers/animationtrigger.h"
#include "ui/controls/triggers/audiotrigger.h"
#include "ui/controls/valuebinders.h"
#include "ui/packages.h"

namespace Tavik {

// A new component class of the controls needs its header above and its name in one of these lists.
// BusyButtonElement is absent because it is an element, built in code, and no component.
void registerControls() {
    ComponentTypes::add<ViewSelectableBinder, ViewSwipeBinder, ViewButtonBinder, ViewButtonMobileSupport>();
    ComponentTypes::add<ViewPointerDownBinder, ViewButtonHoldBinder, ViewButtonLongPressBinder,
                        ViewButtonUpDownBinder>();
    ComponentTypes::add<ViewToggleBinder, ViewSliderBinder, ViewDropdownBinder>();
    // The second class adds nothing to the first, but is a type of its own and needs its own
    // entry.
    ComponentTypes::add<ViewInputFieldBinder, ViewSdfTextInputFieldBinder>();
    ComponentTypes::add<ViewCanvasGroupBinder, ViewGraphicColorBinder, ViewGraphicInteractableBinder,
                        ViewImageInteractableBinder>();
    // The last two are not binders but the parts that do the work of pinching and zooming.
    ComponentTypes::add<ViewScrollRectBinder, ViewPinchableScrollRectBinder, PinchInputDetector,
                        PinchableScrollRect>();
    ComponentTypes::add<ViewAnimationEventTrigger, ViewAudioEventTrigger>();
    ComponentTypes::add<ViewDraggableLongPressBinder, ViewTextDropdownBinder>();
}

}
