#pragma once
// A target that is meant for longer than a frame. Monsters share their bodies: when one is dead and gone, his
// comes back from its pool as somebody else. From then on this is nobody.
//
//   KeptTarget<ITarget> _target = target;
//   ...
//   if (_target) aimAt(_target->targetingPosition());
#include "battle/combat/target.h"
#include "battle/entities/unitentity.h"

namespace Tavik {

// Who lives in that body now.
UnitEntity entityOf(const ITarget& target);

template <class T> class KeptTarget {
public:
    KeptTarget(std::nullptr_t = nullptr) {}
    KeptTarget(const Ref<T>& target) : _body(target), _entity(target ? entityOf(*target) : UnitEntity()) {}

    explicit operator bool() const { return _body && entityOf(*_body) == _entity; }
    operator Ref<T>() const { return *this ? _body : Ref<T>(); }
    T* operator->() const { return Ref<T>(*this).operator->(); }

private:
    Ref<T> _body;
    UnitEntity _entity;
};

}
