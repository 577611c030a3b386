/*
 * Adds the list binders, the activations and the tweens to ComponentTypes in one call.
 * ListBinderBase is not among them, since its pure virtual methods keep it from being made on its
 * own.
 */
#include "ui/lists/package.h"

#include "runtime/assets/componenttypes.h"
#include "ui/lists/appearing/activation.h"
#include "ui/lists/appearing/tweens.h"
#include "ui/lists/keyedlist.h"
#include "ui/lists/statefullist.h"
#include "ui/lists/statickeyedlist.h"
#include "ui/lists/staticlist.h"
#include "ui/lists/window/gridlist.h"
#include "ui/lists/window/layoutlists.h"
#include "ui/lists/window/linelist.h"
#include "ui/lists/window/scrollbinders.h"

namespace Tavik {

void registerLists() {
    using namespace UI;
    ComponentTypes::add<ViewListBinder, ViewKeyedListBinder, ViewAnimationKeyedListBinder>();
    ComponentTypes::add<ViewStaticListBinder, ViewDynamicFallbackStaticListBinder>();
    ComponentTypes::add<ViewStaticKeyedListBinder, ViewAsyncStaticKeyedListBinder>();
    ComponentTypes::add<ViewInfiniteListBinder, ViewInfiniteGridListBinder>();
    ComponentTypes::add<ViewScrollCallbackBinder, ViewGridScrollBinder>();
    ComponentTypes::add<ViewAlphaTweenedActivation, ViewPositionTweenedActivation>();
    ComponentTypes::add<CanvasGroupAlphaTween, ColorAlphaTween, PositionFromTween, PositionToTween,
                        ScaleTween>();
    // The two layout group binders add no members to the classes they derive from, but each is a
    // type of its own and so is registered separately.
    ComponentTypes::add<ViewStatefulTemplateListBinder, ViewInfiniteListLayoutGroupBinder,
                        ViewInfiniteGridListLayoutGroupBinder>();
}

}
