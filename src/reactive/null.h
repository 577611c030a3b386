#pragma once

namespace Tavik {

// Whether a pointer, an optional value or a reference holds nothing. Plain values are never null.
template <class T> bool isNull(const T& value) {
    if constexpr (requires { static_cast<bool>(value), *value; })
        return !value;
    else
        return false;
}

}
