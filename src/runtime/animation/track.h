#pragma once
// The one number of an object or component that a curve of a clip moves; clip.h tells how it is named.
#include <string_view>

#include "runtime/component.h"

namespace runtime {

class Track {
public:
    // A name that leads nowhere is logged, and gives a track that moves nothing.
    Track(SceneObject& animated, std::string_view name);

    float read() const;
    void write(float value) const;

    struct Handle;  // how to reach a number that needs a setter

private:
    bool findField(SceneObject& object, std::string_view name);
    bool findField(SceneComponent& component, std::string_view name);

    Ref<SceneComponent> _owner;
    const Handle* _handle = nullptr;
    const Type* _type = nullptr;  // without a handle: the plain field and its place
    void* _at = nullptr;
};

}
