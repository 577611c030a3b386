/*
 * Plays a one-shot sound when the base class reports a state that has a row, having loaded the
 * sounds at creation.
 */
#include "ui/controls/triggers/audiotrigger.h"

#include "platform/audio/audio.h"

namespace Tavik {

void ViewAudioEventTrigger::fields(FieldList& f) {
    ViewEventTriggerBase::fields(f);
    f("settings", settings);
}

void ViewAudioEventTrigger::onCreated() {
    // Blank rows go first, so that they neither get loaded nor hide an earlier row for the same
    // state.
    std::erase_if(settings, [](auto& setting) { return trimText(setting.eventName).empty(); });
    for (auto& setting : settings) ViewAudio::loadAudio(setting.eventName);
    if (settings.empty()) setEnabled(false);
}

void ViewAudioEventTrigger::triggerState(State state) {
    auto last = std::ranges::find(settings.rbegin(), settings.rend(), state, &Settings::state);
    if (last != settings.rend()) ViewAudio::playOneShot(last->eventName);
}

}
