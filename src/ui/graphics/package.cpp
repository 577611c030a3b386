/*
 * Registers the graphic binders with ComponentTypes, family by family, and then gives the sprite
 * binders their two ways to load. A new binder joins the family of what it binds, such as fills,
 * raw images or places.
 */
#include "ui/graphics/package.h"

#include "platform/assets/assetmanager.h"
#include "runtime/assets/componenttypes.h"
#include "ui/graphics/canvasbinders.h"
#include "ui/graphics/fillbinder.h"
#include "ui/graphics/placebinders.h"
#include "ui/graphics/rawimagebinder.h"
#include "ui/graphics/spritebinder.h"
#include "ui/graphics/statefullooks.h"
#include "ui/graphics/statefulobjects.h"
#include "ui/graphics/worldbinders.h"

namespace Tavik {

void registerGraphicBinders() {
    using namespace UI;
    ComponentTypes::add<ViewStatefulBinder, ViewStatefulGraphicColorBinder,
                        ViewStatefulCanvasRendererColorBinder, ViewStatefulImageBinder, StatefulSpriteBinder,
                        ViewStatefulImageMaterialBinder, ViewStatefulRawImageMaterialBinder,
                        StatefulParticleSystemStartColorBinder>();
    ComponentTypes::add<ViewImageBinder, ViewAspectFittedImageBinder, SpriteBinder, FillableSpriteBinder,
                        FlippableSpriteBinder>();
    // ViewSlicedFilledImageBinder adds nothing to its base, but is listed as a type of its own.
    ComponentTypes::add<ViewImageFillBinder, ViewImageFillTweenedBinder, ViewSlicedFilledImageBinder,
                        ViewSlicedFillImageTweenBinder>();
    ComponentTypes::add<ViewRawImageBinder, ViewAspectFittedRawImageBinder, ViewRawImageMaterialBinder>();
    ComponentTypes::add<ViewRectBinder, TransformScaleBinder, ViewCutoutMaskBinder>();
    ComponentTypes::add<ParticleSystemBinder, ColliderBinder, ColliderInteractableBinder>();
    ComponentTypes::add<VoStatefulUIColor, VoStatefulUIImage, VoStatefulGroup, VoStatefulGroupBinder>();
    ComponentTypes::add<ViewCanvasBinder, RayCastTargetBinder, ViewSiblingIndexBinder, ViewBehaviorBinder,
                        ViewSlicedFillImageColorBinder, ViewMaterialBinder>();

    // AssetManager is handed over as two functions, one plain and one asynchronous.
    // ViewRawImageBinder has a loader too, set by its own setLoader; until then it logs an error
    // for a named texture.
    BaseSpriteBinder::setSpriteLoader(AssetManager::getSprite);
    BaseSpriteBinder::setSpriteAsyncLoader(AssetManager::getSpriteAsync);
}

}
