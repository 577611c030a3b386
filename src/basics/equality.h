#pragma once
// Equality, hash and order of element types, as maps, properties and sorted views use them.
//
// A type's own == counts, also behind a shared pointer; a shared object without one equals only itself. A
// number that is none equals itself and comes before every other. Texts are ordered by their bytes.
#include <cmath>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace runtime {

template <class T>
concept SharedPointer = std::is_base_of_v<std::shared_ptr<typename T::element_type>, T>;
template <class T>
concept OwnHash = requires(const T& value) {
    { value.hash() } -> std::convertible_to<std::size_t>;
};

// An == that only works by converting both sides is no better a match than the decoy, and so is ambiguous.
namespace decoy {
struct Anything {
    Anything(const auto&) {}
};
bool operator==(Anything, Anything) = delete;
template <class T>
concept OwnEquals = requires(const T& value) {
    { value == value } -> std::convertible_to<bool>;
};
}
using decoy::OwnEquals;

template <class T> struct DefaultEquals {
    bool operator()(const T& a, const T& b) const {
        if constexpr (std::is_floating_point_v<T>)
            return a == b || (a != a && b != b);
        else if constexpr (SharedPointer<T>) {
            if (a.get() == b.get()) return true;
            if constexpr (OwnEquals<typename T::element_type>)
                return a && b && *a == *b;
            else
                return false;
        } else
            return a == b;
    }
};

template <class T> struct DefaultHash {
    std::size_t operator()(const T& value) const {
        if constexpr (std::is_floating_point_v<T>)
            return value == value ? std::hash<T>()(value) : 1;
        else if constexpr (OwnHash<T>)
            return value.hash();
        else if constexpr (SharedPointer<T>) {
            if constexpr (OwnEquals<typename T::element_type>)
                return value ? DefaultHash<std::remove_cv_t<typename T::element_type>>()(*value) : 0;
            else
                return std::hash<const void*>()(value.get());
        } else
            return std::hash<T>()(value);
    }
};
template <> struct DefaultEquals<std::string> {
    bool operator()(std::string_view a, std::string_view b) const { return a == b; }
};
template <> struct DefaultHash<std::string> {
    std::size_t operator()(std::string_view value) const { return std::hash<std::string_view>()(value); }
};

// Below 0, 0 or above 0.
template <class T> int compareDefault(const T& a, const T& b) {
    if constexpr (std::is_floating_point_v<T>) {
        if (a != a || b != b) return int(a == a) - int(b == b);
    }
    return a < b ? -1 : b < a ? 1 : 0;
}

}
