/*
 * Hands the component types of the animation package to ComponentTypes in one call.
 */
#include "ui/animation/package.h"

#include "runtime/assets/componenttypes.h"
#include "ui/animation/animatedstates.h"
#include "ui/animation/animationbinder.h"
#include "ui/animation/animatorbinder.h"
#include "ui/animation/flipbook.h"
#include "ui/animation/onactivation.h"
#include "ui/animation/skeletongraphic.h"
#include "ui/animation/tweens.h"

namespace Tavik {

// Only types are handed over, and no binder is created here. The using directive holds for this
// function alone, so the short names from UI do not spread over the rest of Tavik.
void registerAnimationBinders() {
    using namespace UI;
    ComponentTypes::add<ViewAnimationBinder, ViewAnimatorBinder, ViewAnimatedStatefulBinder>();
    // The first of these stands outside Tavik, so its namespace is written out in full.
    ComponentTypes::add<ZephCore::Dorvath::UI::ViewSpriteSheetImageEnableAnimation,
                        VoEnableAnimationTrigger>();
    ComponentTypes::add<ViewAlphaTweenBinder, ViewCanvasGroupAlphaTweenBinder, ViewTextAlphaTweenBinder,
                        SpriteRendererAlphaTweenBinder, ParticleMaxAlphaTweenBinder>();
    ComponentTypes::add<AnchoredPositionTweenBinder, AnchoredDestPositionTweenBinder, AnchorMinMaxTweenBinder,
                        RotationTweenBinder, ScaleTweenBinder, UniformScaleTweenBinder,
                        ViewImageFillTweenBinder>();
    ComponentTypes::add<LayoutScaleTweenBinder, LayoutUniformScaleTweenBinder, SkeletonGraphicBinder>();
}

}
