#pragma once
// Names one state of a machine by a number. Each machine has a type of identifiers of its own, with a
// constant for each state:
//
//   struct WaveDeployerStateID : StateID {
//       using StateID::StateID;
//       static const WaveDeployerStateID Idle, Spawn, End;
//   };
//
// Machines keep pointers to these constants; where there may be no state, a null pointer says so.
#include <string>
#include <typeinfo>

namespace Tavik {

class StateID {
public:
    explicit StateID(int value) : value(value) {}
    StateID(const StateID&) = delete;
    virtual ~StateID() = default;

    const int value;

    // The same number of the same type.
    bool operator==(const StateID& o) const {
        return this == &o || (value == o.value && typeid(*this) == typeid(o));
    }
    std::size_t hash() const { return static_cast<std::size_t>(value); }
    virtual std::string toText() const { return "StateID: " + std::to_string(value); }
};

// For identifiers that may be missing.
inline bool sameState(const StateID* a, const StateID* b) { return a == b || (a && b && *a == *b); }

// What a state is told when it is entered. Each state that wants to know something has a type of its own.
struct StateParam {
    virtual ~StateParam() = default;
};

}
