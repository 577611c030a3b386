#pragma once
// Draws the way that its object has come in the last moments.
//
//   {"Trail": {"time": 0.3, "width": [[0, 0.2], [1, 0]], "color": [[0, "#ffe070"], [1, "#ff400000"]]}}
#include "runtime/curve.h"
#include "runtime/draw/painter.h"
#include "runtime/draw/renderer.h"

namespace runtime {

class Trail : public Renderer {
public:
    static constexpr auto FRAME_ROW = BAND_EFFECTS;

    float time = 0.5f;  // seconds until a place is forgotten
    bool usesUnscaledTime = false;
    float minDistance = 0.05f;  // between the places that it remembers
    bool emits = true;
    // From the object, 0, to the end, 1.
    Curve width{{0, 0.2f}, {1, 0}};
    Gradient color;
    Blend blend = Blend::Normal;
    void fields(FieldList& f);

    // Forgets the way, as after a leap.
    void clear() { _places.clear(); }
    int placeCount() const { return int(_places.size()); }

    void onActivated() override;
    void onLateFrame() override;
    Rect bounds() const override;
    void paint(Painter& painter) override;

private:
    struct Place {
        Vec2 at;
        double time;
    };
    double now() const;
    std::vector<Place> _places;  // the oldest first; the last one moves with the object
};

}
