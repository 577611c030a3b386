#pragma once
// A few buttons side by side, of which one is on:
//
//   StatefulSegmentElement kind{*this, "kind", 2};
//   _handles += kind.valueChangedEvent().register_([this](int chosen) { ... });
#include "ui/element/sequence.h"
#include "ui/element/states.h"

namespace Tavik {

// "on", "off", or "disabled", where it takes no click.
struct StatefulSegmentButtonElement : StateButtonElement<std::string> {
    using StateButtonElement::StateButtonElement;
    void setOn(bool value) { setCurrentState(value ? "on" : "off"); }
};

class StatefulSegmentElement : public StaticUISequence<StatefulSegmentButtonElement> {
public:
    // The first is on.
    StatefulSegmentElement(Parent parent, std::string_view path, int count);
    explicit StatefulSegmentElement(int count) : StatefulSegmentElement({}, {}, count) {}

    int value() const { return getProperty<int>("value"); }
    void setValue(int chosen);  // nothing for the same again; one that is no index turns all off
    IVoEvent<int>& valueChangedEvent() { return _valueChangedEvent; }

private:
    VoEvent<int> _valueChangedEvent;
};

}
