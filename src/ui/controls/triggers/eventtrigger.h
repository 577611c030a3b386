#pragma once
// The base of what gives a control a look or a sound of its own. From pointers, the selection and
// "interactable" it works out one state, and tells each change to `triggerState`.
#include "runtime/canvas/gestures.h"
#include "ui/view/binder.h"

namespace Tavik {

// Submitted is told at a click, but never stays.
NAMED_ENUM(TriggerState, std::uint8_t, Normal, Highlighted, Pressed, Selected, Disabled, Submitted);
// Who says that it is selected: nobody, "selectElement", or the canvas.
NAMED_ENUM(TriggerSelectType, int, None, Binder, EventSystem);

class ViewEventTriggerBase : public ViewBinder, public runtime::PointerHandler {
public:
    using State = TriggerState;
    using SelectType = TriggerSelectType;
    static constexpr int stateCount = int(State::Submitted) + 1;

    void fields(FieldList& f);
    bool monitorInteractable = false;
    SelectType selectType = SelectType::None;

    State current() const { return _current; }
    void setCurrent(State state);
    void onInteractableChange(bool value) { update(_isInteractable, value); }
    void onSelectChange(bool value) { update(_isSelected, value); }

    void onStarted() override;
    void onActivated() override;
    void onDeactivated() override;
    void monitorProperties() override;

    int gestures() const override { return HOVER | PRESS | CLICK; }
    void onPointerPressed(const PointerEvent& event) override;
    void onPointerReleased(const PointerEvent& event) override;
    void onPointerClicked(const PointerEvent&) override { onSubmitted(); }
    void onSubmitted() override;
    void onPointerEntered(const PointerEvent&) override { update(_isHighlighting, true); }
    void onPointerExited(const PointerEvent&) override { update(_isHighlighting, false); }
    void onSelected() override;
    void onDeselected() override;

protected:
    virtual void triggerState(State state) = 0;  // `current` is still the old one
    virtual void updateState();

private:
    void update(bool& flag, bool value);
    State derivedState() const;

    State _current = State::Normal;
    bool _hasStarted = false;
    bool _isInteractable = false, _isPressed = false, _isHighlighting = false, _isSelected = false;
};

}
