#pragma once
// Lets a control be heard:
//
//   "ViewAudioEventTrigger": {"settings": [{"state": "Submitted", "eventName": "smallclick"}]}
//
// It must stand before the button's binder, whose click may hide the object.
#include "ui/controls/triggers/eventtrigger.h"

namespace Tavik {

class ViewAudioEventTrigger : public ViewEventTriggerBase {
public:
    struct Settings {
        State state = State::Normal;
        std::string eventName;
        void fields(FieldList& f) { f("state", state)("eventName", eventName); }
    };

    void fields(FieldList& f);
    std::vector<Settings> settings;  // of two for one state the later holds

    void onCreated() override;  // without any sound it disables itself

protected:
    void triggerState(State state) override;
};

}
