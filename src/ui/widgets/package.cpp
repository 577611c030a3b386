/*
 * Makes the widget components known to ComponentTypes, all in a single call of registerWidgets.
 * The types come from three nested namespaces, which the using directives at the top of the
 * function open, so that the lists can name them plainly.
 */
#include "runtime/assets/componenttypes.h"
#include "ui/choice/segmentbinders.h"
#include "ui/choice/viewcarousel.h"
#include "ui/packages.h"
#include "ui/widgets/dragging.h"
#include "ui/widgets/enableoncreated.h"
#include "ui/widgets/flipeffect.h"
#include "ui/widgets/highlights.h"
#include "ui/widgets/holefollower.h"
#include "ui/widgets/layouts.h"
#include "ui/widgets/rearranging.h"
#include "ui/widgets/rectfollowing.h"
#include "ui/widgets/refreshlayout.h"
#include "ui/widgets/sinksparent.h"
#include "ui/widgets/tooltipcontroller.h"
#include "ui/widgets/toucheffect.h"

namespace Tavik {

void registerWidgets() {
    using namespace UI;
    using namespace UI::Utils::RectFollowing;
    ComponentTypes::add<LayoutImage, ZephGridLayoutGroup, AdaptiveGridLayoutGroup,
                        SkewedVerticalLayoutGroup>();
    ComponentTypes::add<TransformSizeChildUpdate, TransformSizeUpdate, ScrollRectValueLayoutUpdate>();
    ComponentTypes::add<HoverGraphic, SelectedGraphic, GraphicFlipEffect, EnableOnCreated>();
    ComponentTypes::add<ScrollViewDeselectOnDrag, ScrollViewMergeWithParentScrollView>();
    ComponentTypes::add<TouchEffect, TouchEffectController, TooltipController>();
    // RectFollowerBase is left out because it is abstract: its _doUpdate is pure, and RectFollower
    // supplies it. A new kind of follower needs its own entry here.
    ComponentTypes::add<RectFollowingTarget, RectFollower>();
    ComponentTypes::add<HoleFollower, SinksParent, RefreshLayoutGroupBinder, ListBinderLayout>();
    ComponentTypes::add<ViewCarousel, ViewCarouselBinder, ViewStatefulSegmentBinder,
                        ViewStatefulSegmentButtonBinder>();
}

}
