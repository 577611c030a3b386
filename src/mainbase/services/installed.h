#pragma once
// The base of a small interface that somebody else fills in at the start.
#include "basics/names.h"

namespace Tavik {

template <class Interface> class Installed {
public:
    virtual ~Installed() = default;

    static Interface& current() { return *slot(); }  // throws while there is none
    static void setCurrent(Ptr<Interface> implementation) { slot() = std::move(implementation); }

private:
    static Ptr<Interface>& slot() {
        static auto* const implementation = new Ptr<Interface>;
        return *implementation;
    }
};

}
