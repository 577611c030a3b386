/*
 * Registers the animation components and the files for motions and controllers, so that assets can
 * refer to them.
 */
#include "runtime/animation/animator.h"
#include "runtime/animation/clipplayer.h"
#include "runtime/assets/assets.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/packages.h"

namespace runtime {

void registerAnimation() {
    ComponentTypes::add<ClipPlayer, Animator>();
    registerClips();
    Assets::addRecord<AnimatorController>(".animator.json");
}

}
