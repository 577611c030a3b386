#pragma once
// Says that a file could be loaded from none of several places, and why from each.
#include <vector>

#include "basics/names.h"

namespace Tavik {

struct FileMultipleLoadException : Exception {
    FileMultipleLoadException(const std::string& message, std::vector<std::exception_ptr> innerExceptions)
        : Exception(describe(message, innerExceptions)), innerExceptions(std::move(innerExceptions)) {}

    std::vector<std::exception_ptr> innerExceptions;

private:
    static std::string describe(std::string text, const std::vector<std::exception_ptr>& causes) {
        text += "\nRethrown by:";
        for (auto& cause : causes) text += "\n" + messageOf(cause);
        return text;
    }
};

}
