/*
 * Picks the clip for a state that the base class reports and cross-fades to it, with mix and mute
 * rows that adjust single transitions. triggerState starts a fade at once if the running clip may
 * be interrupted; otherwise onFrame compares the state again when that clip has ended. _active is
 * a copy of the row whose clip runs.
 */
#include "ui/controls/triggers/animationtrigger.h"

namespace Tavik {

void ViewAnimationEventTrigger::fields(FieldList& f) {
    ViewEventTriggerBase::fields(f);
    f("myAnimation", myAnimation)("settings", settings)("defaultMixTime", defaultMixTime);
    f("mixSettings", mixSettings)("muteSettings", muteSettings);
}

// ---- the tables

template <class Row> static void dropTransitionsToSelf(std::vector<Row>& rows, std::string_view kind) {
    for (auto dropped = std::erase_if(rows, [](auto& row) { return row.from == row.to; }); dropped > 0;
         --dropped)
        LogUtil::logWarning(formatText("Invalid {0} Setting - Transition to self is not allowed", kind));
}

template <class Row>
static const Row* rowFor(const std::vector<Row>& rows, TriggerState from, TriggerState to) {
    auto last =
        std::find_if(rows.rbegin(), rows.rend(), [&](auto& row) { return row.from == from && row.to == to; });
    return last == rows.rend() ? nullptr : &*last;
}

std::optional<ViewAnimationEventTrigger::Settings> ViewAnimationEventTrigger::tryGetSetting(
    State state) const {
    std::optional<Settings> last;
    // A row without a clip is passed over, so it does not hide an earlier one that has a clip.
    for (auto& setting : settings)
        if (setting.state == state && setting.clip) last = setting;
    return last;
}

float ViewAnimationEventTrigger::getMixTime(State from, State to) const {
    auto* row = rowFor(mixSettings, from, to);
    return row ? row->mixTime : defaultMixTime;
}

bool ViewAnimationEventTrigger::isMuted(State from, State to) const {
    auto* row = rowFor(muteSettings, from, to);
    return row && row->muted;
}

// ---- transitions

bool ViewAnimationEventTrigger::transitionTo(State from, State to) {
    auto next = tryGetSetting(to);
    if (from == to || !next || isMuted(from, to)) return false;
    myAnimation->crossFade(next->clip, getMixTime(from, to));
    _active = next;
    return true;
}

void ViewAnimationEventTrigger::triggerState(State state) {
    // With nothing running, the state of the last frame stands in as the origin for the mix and
    // mute rows.
    if (!_active || _active->canInterrupt) transitionTo(_active ? _active->state : _lastFrameState, state);
}

void ViewAnimationEventTrigger::onFrame() {
    _lastFrameState = current();
    // derivedState never gives Submitted, so when its clip ends this fades back, for example from
    // Submitted to Normal. Where the transition is refused, as for a muted or equal state, the
    // ended clip is left in its last pose.
    if (!_active || myAnimation->isPlaying() || transitionTo(_active->state, current())) return;
    auto ended = std::exchange(_active, std::nullopt)->clip;
    ended->sample(myAnimation->object(), ended->length());
}

// ---- its life

void ViewAnimationEventTrigger::onCreated() {
    takeOwn(myAnimation);
    dropTransitionsToSelf(mixSettings, "Mix");
    dropTransitionsToSelf(muteSettings, "Mute");
    bool hasClip = false;
    for (auto& setting : settings) {
        if (!hasTracks(setting.clip)) continue;
        hasClip = true;
        if (!myAnimation->has(setting.clip->name)) myAnimation->addClip(setting.clip->name, setting.clip);
    }
    if (!hasClip) setEnabled(false);
}

void ViewAnimationEventTrigger::onStarted() {
    ViewEventTriggerBase::onStarted();
    if (myAnimation->playAutomatically && myAnimation->clip) return;
    // The base must start first, since it settles the state read here.
    _active = tryGetSetting(current());
    if (_active) myAnimation->crossFade(_active->clip, 0);
}

void ViewAnimationEventTrigger::onActivated() {
    ViewEventTriggerBase::onActivated();
    // If the base has just faded to this state, transitionTo refuses the second call as equal.
    triggerState(current());
}

void ViewAnimationEventTrigger::onDeactivated() {
    ViewEventTriggerBase::onDeactivated();
    if (myAnimation) myAnimation->stop();
    // Otherwise a clip that cannot be interrupted would hold back the next activation.
    _active.reset();
}

}
