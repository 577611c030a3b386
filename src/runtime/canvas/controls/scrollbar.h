#pragma once
// Shows how much of a list is seen, and where; its handle can be pulled. While all is seen it hides.
#include "runtime/canvas/controls/slider.h"

namespace runtime {

class Scrollbar : public HandleControl {
public:
    Scrollbar();
    void fields(FieldList& f);
    float size = 0.2f;  // the part of the track that the handle covers

    float value() const { return _value; }  // from 0 to 1
    void setValue(float value);
    void show(float value, float part);  // sets both, and tells nobody

    void arrange() override;
    void change(CanvasLook& look) const override;
    void onPointerPressed(const PointerEvent& event) override;

private:
    void pullTo(float part) override;
    float _value = 0;
    float _grip = 0;  // where the finger holds the handle, from its middle
};

}
