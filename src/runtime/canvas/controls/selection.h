#pragma once
// The one object of the canvas that keys and pads speak to.
//
//   arrow keys, cross of the pad    move the selection to the next control that a finger could reach
//   Return, the pad's A             "Submit"
//   Escape, the pad's B or Back     "Cancel"
//
// A press anywhere else ends the selection. Handlers hear all of this as PointerHandlers (gestures.h).
// keys.h has the short ways.
#include "runtime/sceneobject.h"

namespace runtime {

class Selection {
public:
    static Ref<SceneObject> selected();
    // Tells the old one, then the new one. None ends the selection.
    static void select(const Ref<SceneObject>& object);
    // Whether the player has moved it with keys since he last used a pointer; only then it is marked.
    static bool isByKeys();
    // Selects and marks it where the player last used keys or a pad, and nothing within reach is selected.
    static void offer(SceneObject& control);

    static bool isSubmitHeld();
    static bool wasSubmitPressed();  // in this frame
    static bool wasCancelPressed();

    // Parts of the frame.
    static void onPressed(const Ref<SceneObject>& hit);
    static void step();
};

}
