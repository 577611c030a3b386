/*
 * Adds the fitting components to ComponentTypes in one function, registerFitters; a new component
 * of this kind joins one of its lists.
 */
#include "runtime/assets/componenttypes.h"
#include "ui/fitting/fitters.h"
#include "ui/fitting/fixtures.h"
#include "ui/fitting/growableheight.h"
#include "ui/fitting/screenaspectfitter.h"
#include "ui/packages.h"

namespace Tavik {

void registerFitters() {
    ComponentTypes::add<ScreenAspectFitter, UISafeArea, ChangeCanvasMatch, DragThresholdFitter>();
    ComponentTypes::add<DisableRatioFitter, ViewGrowableMinHeightController>();
    ComponentTypes::add<VoScopeOverrider, LayoutCanvasGroupAlphaChanger, SimpleEmitParticle>();
}

}
