#pragma once
// Binders of one line, for parts whose fields are plain data:
//
//   struct ViewImageFillBinder : FieldBinder<"fillPercent", &Image::fillAmount> {};
#include <algorithm>

#include "ui/view/binder.h"

namespace Tavik {

template <std::size_t N> struct FixedText {
    char text[N];
    consteval FixedText(const char (&letters)[N]) { std::copy_n(letters, N, text); }
};

// Shows a property as a field of another component of its object.
template <FixedText NAME, auto FIELD> struct FieldBinder;
template <FixedText NAME, class Part, class T, T Part::*FIELD> struct FieldBinder<NAME, FIELD> : ViewBinder {
    void monitorProperties() override {
        ViewBinder::monitorProperties();
        monitor(NAME.text, &FieldBinder::show);
    }
    void show(const T& value) {
        if (auto part = object().template get<Part>(); isThere(part, typeName<Part>()))
            (*part).*FIELD = value;
    }
};

}
