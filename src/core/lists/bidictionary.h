#pragma once
// A dictionary that is read from both sides. Nothing is ever removed.
#include "basics/names.h"

namespace ZephEngine {

template <class A, class B> class BiDictionary {
public:
    // Throws ArgumentException, and adds nothing, when either is there already.
    void add(const A& a, const B& b) {
        _forward.add(a, b);
        try {
            _backward.add(b, a);
        } catch (...) {
            _forward.remove(a);
            throw;
        }
    }

    // Throws KeyNotFoundException when `a` was never added.
    const B& getForwards(const A& a) const { return _forward.get(a); }
    const B& operator[](const A& a) const { return getForwards(a); }

    // Whether `b` was added; `a` receives its partner, else the default value.
    bool tryGetBackwards(const B& b, A& a) const {
        const A* found = _backward.find(b);
        a = found ? *found : A{};
        return found;
    }

private:
    OrderedMap<A, B> _forward;
    OrderedMap<B, A> _backward;
};

}
