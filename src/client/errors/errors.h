#pragma once
// Failures that the player has to see, and the ways on that he can be offered.
#include "basics/names.h"

namespace Tavik {

// A set of flags. With none of the first four there is no button.
NAMED_ENUM(ErrorResolution, std::int32_t, NoHandle = 0, Ignore = 1, Retry = 2, SoftRestart = 4,
           HardRestart = 8, Freeze = 16);
constexpr ErrorResolution operator|(ErrorResolution a, ErrorResolution b) {
    return ErrorResolution(std::int32_t(a) | std::int32_t(b));
}

namespace ErrorResolutionExtension {
constexpr bool isFlagExist(ErrorResolution option, ErrorResolution flag) { return (option | flag) == option; }
// What to tell the player when nothing is known but the ways on.
std::string getErrorMessage(ErrorResolution options);
}

namespace ErrorMessage {
inline std::string getLocalizationKey(const std::string& messageName) { return "ERROR_" + messageName; }
}

namespace ErrorCode {
int getErrorCode(std::string_view name);  // of an error of the server; -1 for an unknown one
}

// Its message is the name of a text: "NETWORK_ERROR".
struct ZephException : Exception {
    using Exception::Exception;
    // A code from 0 on stands in brackets before the text.
    static std::string getLocalized(const std::string& messageName, int code);
    virtual std::string localized() const { return getLocalized(message(), -1); }
};

struct SanityCheckException : ZephException {
    using ZephException::ZephException;
};

struct NetworkConnectionException : ZephException {
    NetworkConnectionException() : ZephException("NO_NETWORK_CONNECTION") {}
};

// A request got no answer, or one with an error status.
struct WebRequestException : ZephException {
    WebRequestException(std::int64_t responseCode, std::string url, std::string error);
    std::string localized() const override { return getLocalized("NETWORK_ERROR", -1); }

    std::int64_t responseCode;
    std::string url, error;
};

// The game's own server has refused a request.
struct ZephServerException : Exception {
    // Takes the reason from the "message" of a JSON answer, else the whole answer.
    ZephServerException(std::int64_t responseCode, std::string url, const std::string& body);

    std::int64_t responseCode;
    std::string url, serverMessage;
};

struct WebRequestAbortedException : OperationCanceledException {
    WebRequestAbortedException();
};

struct FileLoadException : Exception {
    FileLoadException(const std::string& message, std::string fileName, std::exception_ptr inner)
        : Exception(message), fileName(std::move(fileName)), inner(std::move(inner)) {}

    std::string fileName;
    std::exception_ptr inner;
};

struct NotImplementedException : Exception {
    using Exception::Exception;
};

// Ends whatever was going on when the player chose a restart.
struct RestartGameException final : Exception {
    explicit RestartGameException(ErrorResolution resolution);
    ErrorResolution resolution;
};

// The failure as an E, if it is one. It lasts as long as `error` does.
template <class E> const E* errorAs(const std::exception_ptr& error) {
    try {
        if (error) std::rethrow_exception(error);
    } catch (const E& found) {
        return &found;
    } catch (...) {
    }
    return nullptr;
}

}
