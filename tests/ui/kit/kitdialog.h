#pragma once
// The least dialog there is: it asks a number, and its close button answers yes.
#include "ui/panel/asyncpopup.h"

namespace Tavik::test {

// `Base` is one of the popups whose answer is a future, `frame` a popup of the kit.
template <template <class, class> class Base> struct KitDialog : Base<int, bool> {
    explicit KitDialog(const std::string& frame) { this->initialize("UI/Kit/" + frame); }

    using Base<int, bool>::enquire;
    void _setData(const int&) override {}
    void onClickClose(const Sender&) override { this->hideAndResolve(true); }
};

}
