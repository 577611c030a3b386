#pragma once
// Keeps at most one of several elements marked as selected. It owns none of them: clear it before the
// selected one ends.
#include "reactive/older/single.h"

namespace Tavik {

class ISelectableElement {
public:
    virtual ~ISelectableElement() = default;
    virtual void setIsSelected(bool value) = 0;
};

template <class T> class SelectionToggler {
public:
    // With `allowDeselect`, selecting the selected one again leaves none selected.
    explicit SelectionToggler(bool allowDeselect = false) : allowDeselect(allowDeselect) {}
    virtual ~SelectionToggler() = default;

    // Null selects none. False where the element was selected and stays so.
    virtual bool select(T* element) {
        bool isAgain = element && element == current();
        if (isAgain && !allowDeselect) return false;
        clear();
        if (element && !isAgain) setCurrent(*element);
        return true;
    }
    // Leaves the one before marked.
    void setCurrent(T& element) {
        currentElement.setContent(&element);
        element.setIsSelected(true);
    }
    virtual void clear() {
        if (!current()) return;
        current()->setIsSelected(false);
        currentElement.unSet();
    }
    T* current() const { return currentElement.tryGetContent().value_or(nullptr); }

    ZephEngine::observable::MutableSingleSeq<T*> currentElement;
    const bool allowDeselect;
};

}
