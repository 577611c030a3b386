/*
 * Connects the logic to the actor of a FigureImage in both directions. Properties come in through
 * changeFigure, setAnimation and addAnimation, where the last two turn a key into a motion by the
 * settings. What the actor tells comes back through onTold, which sorts it into three callbacks,
 * each behind its own switch.
 */
#include "ui/animation/skeletongraphic.h"

#include <algorithm>

#include "core/time/live.h"
#include "runtime/figures/figurerenderer.h"

namespace Tavik {

// Setting, adding and changing the figure share this one track, so each acts on what the others
// have started there.
constexpr int TRACK = 0;

void SkeletonGraphicBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("skeletonGraphic", _skeletonGraphic)("disableIfNotSkeletonDataAsset", disableIfNotSkeletonDataAsset);
    f("canChangeSkeletonDataAsset", canChangeSkeletonDataAsset)("canSetAnimation", canSetAnimation);
    f("canAddAnimation", canAddAnimation)("allowAnimationEventCallback", allowAnimationEventCallback);
    f("allowAnimationEndCallback", allowAnimationEndCallback);
    f("allowAnimationCompleteCallback", allowAnimationCompleteCallback)("settings", settings);
}

void SkeletonGraphicBinder::onCreated() {
    if (_skeletonGraphic) return;
    takeOwn(_skeletonGraphic);
    _skeletonGraphic->actor.onTold = ZephEngineBridge::live(
        this, [this](const std::string& motion, const std::string& word) { onTold(motion, word); });
}

void SkeletonGraphicBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeSkeletonDataAsset)
        monitorProperty("skeletonDataAsset", {this, &SkeletonGraphicBinder::changeFigure});
    if (canSetAnimation) monitor("animationPlay", &SkeletonGraphicBinder::setAnimation);
    if (canAddAnimation) monitor("animationAdd", &SkeletonGraphicBinder::addAnimation);
}

void SkeletonGraphicBinder::changeFigure(const IUIProperty& entry) {
    auto* figure = entry.value<Ptr<runtime::Figure>>();
    runtime::Actor& actor = _skeletonGraphic->actor;
    // A property that holds no figure takes the present one away.
    actor.setFigure(figure ? *figure : nullptr);
    if (actor.figure) {
        _skeletonGraphic->setEnabled(true);
        // This takes the track for the motion of the FigureImage, so a key that was set before the
        // figure is lost.
        actor.play(TRACK, _skeletonGraphic->motion, true);
    } else if (disableIfNotSkeletonDataAsset) {
        _skeletonGraphic->setEnabled(false);
    }
}

// ---- playing

bool SkeletonGraphicBinder::tryGetSetting(const std::string& key, AnimationSetting& setting) const {
    auto found = std::ranges::find(settings, key, &AnimationSetting::key);
    // Where the key is not found, the caller's setting stays untouched.
    if (found != settings.end()) setting = *found;
    return found != settings.end();
}

void SkeletonGraphicBinder::setAnimation(const std::string& key) {
    // Asked again here because the method is public and can be called without the property.
    if (!canSetAnimation) return;
    if (AnimationSetting setting; tryGetSetting(key, setting)) {
        runtime::Actor& actor = _skeletonGraphic->actor;
        // The track is emptied and the mix time set to 0, so that the new motion begins at once
        // instead of blending with the old one. play may give back nothing, hence the test.
        actor.clear(TRACK);
        if (auto playing = actor.play(TRACK, setting.animationName, setting.isLoop)) playing->mixTime = 0;
    } else {
        onAnimationEventCallback(key, "noKey");
        // Logic that waits for an end can go on, although nothing was played.
        onAnimationEndCallback(key);
    }
}

void SkeletonGraphicBinder::addAnimation(const std::string& key) {
    // Unlike setAnimation, this passes over an unknown key in silence.
    if (AnimationSetting setting; canAddAnimation && tryGetSetting(key, setting))
        _skeletonGraphic->actor.playNext(TRACK, setting.animationName, setting.isLoop);
}

// ---- telling the logic

void SkeletonGraphicBinder::onTold(const std::string& motion, const std::string& word) {
    // "done" and "ended" are reserved words here; any other word goes out as an event. The logic
    // hears the name of the motion, not its own key: with "idle" set to "stand", it is told
    // "stand".
    if (word == "done") return onAnimationCompleteCallback(motion);
    if (word == "ended") return onAnimationEndCallback(motion);
    onAnimationEventCallback(motion, word);
}

void SkeletonGraphicBinder::onAnimationEventCallback(const std::string& animationName,
                                                     const std::string& eventName) {
    if (allowAnimationEventCallback) call("animationEventCallback", animationName, eventName);
}

void SkeletonGraphicBinder::onAnimationEndCallback(const std::string& animationName) {
    if (allowAnimationEndCallback) call("animationEndCallback", animationName);
}

void SkeletonGraphicBinder::onAnimationCompleteCallback(const std::string& animationName) {
    if (allowAnimationCompleteCallback) call("animationCompleteCallback", animationName);
}

}
