/*
 * Decides when the items of a list appear, while the subclasses decide how: by fading or by
 * moving. A new item starts at once or, when staggered, is reset and waits until onFrame takes it
 * as due. Removing an item or setting it to its complete view also drops it from those that wait.
 * Items without the tween are passed over.
 */
#include "ui/lists/appearing/activation.h"

#include "ui/lists/appearing/tweens.h"

namespace Tavik::UI {

void ViewListActivation::fields(FieldList& f) {
    SceneComponent::fields(f);
    Stagger::fields(f);
}

void ViewListActivation::onFrame() {
    for (auto& item : takeDue(Pace::CatchingUp))
        if (item) start(*item, true);
}

ZephScope& ViewListActivation::beginCreateSubUI(ZephScope& scope) {
    if (isStaggered()) {
        reset(scope);
        addPending(scope);
    } else {
        start(scope, true);
    }
    return scope;
}

void ViewListActivation::beginRemoveSubUI(ZephScope& scope) {
    // Only an item that was still waiting is completed here; in both cases reset comes last.
    if (dropPending(scope)) complete(scope);
    reset(scope);
}

void ViewListActivation::setSubUIToCompleteView(ZephScope& scope) {
    dropPending(scope);
    complete(scope);
}

void ViewListActivation::endRelease() {
    // What rearm hands back is completed at once, without starting its tween.
    for (auto& item : rearm())
        if (item) complete(*item);
}

// ---- fading

void ViewAlphaTweenedActivation::fields(FieldList& f) {
    ViewListActivation::fields(f);
    f("targetAlpha", targetAlpha);
}

void ViewAlphaTweenedActivation::start(ZephScope& scope, bool activate) {
    // The second argument is the reverse of activate: an item that appears passes false.
    if (auto tween = scope.object().get<AlphaTween>()) tween->start(targetAlpha, !activate);
}

void ViewAlphaTweenedActivation::reset(ZephScope& scope) {
    if (auto tween = scope.object().get<AlphaTween>()) tween->resetTween();
}

void ViewAlphaTweenedActivation::complete(ZephScope& scope) {
    auto tween = scope.object().get<AlphaTween>();
    if (!tween) return;
    tween->targetAlpha = targetAlpha;  // one that never started does not know it yet
    tween->completeTween();
}

// ---- flying

void ViewPositionTweenedActivation::fields(FieldList& f) {
    ViewListActivation::fields(f);
    f("tweenPosition", tweenPosition);
}

void ViewPositionTweenedActivation::deactivate(ZephScope& scope) {
    if (auto tween = scope.object().get<PositionTween>()) tween->moved().object().setActive(false);
}

void ViewPositionTweenedActivation::start(ZephScope& scope, bool activate) {
    auto tween = scope.object().get<PositionTween>();
    if (!tween) return;
    // Undoes deactivate, and comes before start so that the tween begins on an active object.
    if (activate) tween->moved().object().setActive(true);
    // The position is that of tweenPosition or, if none is set, of this component itself, read
    // anew at each start.
    tween->start((tweenPosition ? *tweenPosition : transform()).position());
}

void ViewPositionTweenedActivation::reset(ZephScope& scope) {
    if (auto tween = scope.object().get<PositionTween>()) tween->resetTween();
}

void ViewPositionTweenedActivation::complete(ZephScope& scope) {
    if (auto tween = scope.object().get<PositionTween>()) tween->completeTween();
}

}
