#pragma once
// For the views of icons and cards, whose files may leave out any part: what is not there is passed over.
#include "runtime/canvas/label.h"
#include "ui/graphics/statefulobjects.h"

namespace Tavik {

inline void showPart(const Ref<SceneObject>& part, bool isShown) {
    if (part) part->setActive(isShown);
}

// A component is shown with its object.
template <class T> void showPart(const Ref<T>& part, bool isShown) {
    if (part) part->object().setActive(isShown);
}

inline void writePart(const Ref<runtime::Label>& part, std::string text) {
    if (part) part->setText(std::move(text));
}

template <class T> void changePart(const Ref<T>& part, const std::string& state) {
    if (part) part->doChangeState(state);
}

}
