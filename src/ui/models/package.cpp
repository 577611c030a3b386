/*
 * Registers the component types for showing models with ComponentTypes: the studio with its
 * loading camera, the two controllers, and the binders.
 */
#include "runtime/assets/componenttypes.h"
#include "ui/models/modelbinders.h"
#include "ui/models/studio.h"
#include "ui/packages.h"

namespace Tavik {

void registerModels() {
    ComponentTypes::add<AnimatedModelStudio, LoadingCameraBlits>();
    ComponentTypes::add<AnimatedModelController, SkeletonAnimatedModelController>();
    ComponentTypes::add<AnimatedModelBinder, ViewAnimatedModelTextureBinder,
                        ViewStaticAnimatedModelTexture>();
}

}
