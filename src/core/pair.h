#pragma once
// Two values as one key: pairs are equal member by member and ordered by `a`, then by `b`.
#include "basics/names.h"

namespace ZephEngine {

template <class A, class B> struct Pair {
    A a{};
    B b{};

    bool operator==(const Pair& o) const { return DefaultEquals<A>()(a, o.a) && DefaultEquals<B>()(b, o.b); }
    bool operator<(const Pair& o) const {
        return DefaultEquals<A>()(a, o.a) ? compareDefault(b, o.b) < 0 : compareDefault(a, o.a) < 0;
    }
    std::size_t hash() const { return DefaultHash<A>()(a) ^ DefaultHash<B>()(b); }
    std::string toText() const { return formatText("({0}, {1})", a, b); }
};
template <class A, class B> Pair(A, B) -> Pair<A, B>;

}
