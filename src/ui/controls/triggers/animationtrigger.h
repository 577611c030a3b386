#pragma once
// Fades from clip to clip as the state of a control changes:
//
//   "ClipPlayer": {}, "ViewAnimationEventTrigger": {"defaultMixTime": 0.1, "settings": [
//       {"state": "Normal", "clip": "UI/Kit[rest]"},
//       {"state": "Submitted", "clip": "UI/Kit[hop]", "canInterrupt": false}]}
//
// A clip that cannot be interrupted plays to its end; then it catches up with the state. Of two rows for the
// same thing the later holds.
#include "runtime/animation/clipplayer.h"
#include "ui/controls/triggers/eventtrigger.h"

namespace Tavik {

class ViewAnimationEventTrigger : public ViewEventTriggerBase {
public:
    struct Settings {
        State state = State::Normal;
        runtime::SharedClip clip;
        bool canInterrupt = true;
        void fields(FieldList& f) { f("state", state)("clip", clip)("canInterrupt", canInterrupt); }
    };
    struct MixSettings {
        State from = State::Normal, to = State::Normal;
        float mixTime = 0;
        void fields(FieldList& f) { f("from", from)("to", to)("mixTime", mixTime); }
    };
    struct MuteSettings {
        State from = State::Normal, to = State::Normal;
        bool muted = true;
        void fields(FieldList& f) { f("from", from)("to", to)("muted", muted); }
    };

    void fields(FieldList& f);
    Ref<runtime::ClipPlayer> myAnimation;
    std::vector<Settings> settings;
    float defaultMixTime = 0;
    std::vector<MixSettings> mixSettings;
    std::vector<MuteSettings> muteSettings;

    std::optional<Settings> tryGetSetting(State state) const;
    float getMixTime(State from, State to) const;
    bool isMuted(State from, State to) const;
    bool transitionTo(State from, State to);  // false where nothing was started

    void onCreated() override;  // without any clip it disables itself
    void onStarted() override;
    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

protected:
    void triggerState(State state) override;

private:
    std::optional<Settings> _active;  // whose clip runs
    State _lastFrameState = State::Normal;
};

}
