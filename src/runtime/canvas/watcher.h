#pragma once
// A component that is also a BoxWatcher hears what has become of its object, also while it is disabled.
// Nobody has to tell: active objects are looked at twice a frame, before the late phase and after arranging.
#include "runtime/sceneobject.h"
#include "runtime/vector.h"

namespace runtime {

class BoxWatcher {
public:
    BoxWatcher();
    BoxWatcher(const BoxWatcher&) = delete;
    virtual ~BoxWatcher();

    virtual void onRectResized() {}
    virtual void onParentChanged() {}
    virtual void onChildrenChanged() {}  // one has come or gone, or they stand in another order

    static void tellAll();  // a part of the frame

private:
    struct Seen {
        Vec2 size;
        int parent = 0;
        std::size_t children = 0;  // a hash
    };
    static Seen lookAt(const SceneObject& object);
    void tell();
    std::optional<Seen> _seen;
    std::size_t _place;  // among all
};

}
