#pragma once
// The base of the game's states. There is one of each class, made by the catalogue at the start.
#include "flow/gamestatemachine.h"

namespace Tavik {

template <class A> class OneInstance {
public:
    // The one that was made last. Throws while there is none.
    static A& instance() {
        if (!_instance) runtime::throwMissing(typeName<A>());
        return static_cast<A&>(*_instance);
    }

protected:
    OneInstance() { _instance = this; }
    ~OneInstance() {
        if (_instance == this) _instance = nullptr;
    }

private:
    static inline OneInstance* _instance = nullptr;
};

template <class A, class B = GameStateID> class SingletonGameFlowState : public GameFlowState<B>,
                                                                         public OneInstance<A> {};

}
