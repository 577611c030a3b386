#pragma once
// Small questions that screens and services ask of lists and texts.
#include "basics/names.h"
#include "core/schedule/cancel.h"

namespace Tavik {

struct ArrayExtension {
    static bool isValidIndex(const auto& array, std::int64_t index) {
        return index >= 0 && index < std::ssize(array);
    }
};

struct StringExtension {
    static std::string hasValueOrReturn(const std::string& str, const std::string& defaultValue) {
        return str.empty() ? defaultValue : str;
    }
    static bool isNullOrWhiteSpace(std::string_view str) { return trimText(str).empty(); }
};

struct TaskCancelActionExtension {
    // Cancels the task that the field stood for, then keeps the new one.
    static void safeAssign(ZephEngine::TaskCancelAction& lhs, const ZephEngine::TaskCancelAction& rhs) {
        lhs.dispatch();
        lhs = rhs;
    }
};

}
