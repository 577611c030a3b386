/*
 * Lets a component play clips by name or by pointer through one Playback, which it advances every
 * late frame by scaled or unscaled time.
 */
#include "runtime/animation/clipplayer.h"

#include "runtime/sceneobject.h"
#include "runtime/time/time.h"

namespace runtime {

void ClipPlayer::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("clip", clip)("clips", clips);
    f("playAutomatically", playAutomatically)("useUnscaledTime", useUnscaledTime);
}

void ClipPlayer::addClip(std::string name, SharedClip added) {
    _added.set(std::move(name), std::move(added));
}

// Added clips go first and by the name they were added under, so they hide listed ones; the
// default clip comes last.
SharedClip ClipPlayer::find(std::string_view name) const {
    if (auto* added = _added.find(std::string(name))) return *added;
    for (auto& listed : clips)
        if (listed && listed->name == name) return listed;
    return clip && clip->name == name ? clip : nullptr;
}

void ClipPlayer::crossFade(const SharedClip& next, float seconds) {
    // Not isActive(): a component before this one may ask from its own onActivated.
    if (next && enabled() && object().isActive()) _playback.start(next, object(), seconds);
}

void ClipPlayer::onActivated() {
    // A clip that another component has started during the same activation is left running.
    if (playAutomatically && !isPlaying()) play();
}

void ClipPlayer::onLateFrame() {
    _playback.advance(useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime());
}

}
