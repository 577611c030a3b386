#pragma once
// The exception kinds of the game, and what can be asked of an exception that travels as a value.
#include <exception>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

namespace runtime {

class Exception : public std::exception {
public:
    Exception() = default;
    explicit Exception(std::string message) : _message(std::move(message)) {}
    const char* what() const noexcept override { return _message.c_str(); }
    const std::string& message() const { return _message; }

private:
    std::string _message = "Something went wrong.";
};

struct ArgumentException : Exception {
    using Exception::Exception;
};
struct ArgumentNullException : ArgumentException {
    explicit ArgumentNullException(std::string parameter);
    std::string parameter;
};
struct ArgumentOutOfRangeException : ArgumentException {
    explicit ArgumentOutOfRangeException(std::string parameter);
    std::string parameter;
};
struct IndexOutOfRangeException : Exception {
    using Exception::Exception;
    IndexOutOfRangeException(std::size_t index, std::size_t count);
};
struct KeyNotFoundException : Exception {
    using Exception::Exception;
};
struct InvalidOperationException : Exception {
    using Exception::Exception;
};
struct ObjectDisposedException : InvalidOperationException {
    explicit ObjectDisposedException(std::string objectName);
    std::string objectName;
};
struct NotSupportedException : Exception {
    using Exception::Exception;
};
struct NullReferenceException : Exception {
    using Exception::Exception;
};
struct InvalidCastException : Exception {
    using Exception::Exception;
};
struct FormatException : Exception {
    using Exception::Exception;
};
struct OverflowException : Exception {
    using Exception::Exception;
};
struct SerializationException : Exception {
    using Exception::Exception;
};
struct OperationCanceledException : Exception {
    using Exception::Exception;
};

// Out of line, so that a checked access costs one compare and a cold call.
[[noreturn, gnu::cold]] void throwMissing(std::string_view type);
[[noreturn, gnu::cold]] void throwNoObject();  // to call a member function on
[[noreturn, gnu::cold]] void throwOutside(std::size_t index, std::size_t count);

// A failure that is handed on as a value. An empty one has no message and no type.
std::string messageOf(const std::exception_ptr& error);
const std::type_info* typeOfError(const std::exception_ptr& error);
template <class E> bool isKind(const std::exception_ptr& error) {
    if (!error) return false;
    try {
        std::rethrow_exception(error);
    } catch (const E&) {
        return true;
    } catch (...) {
        return false;
    }
}

// The exception that is being handled, if that is `error`; else one that tells its kind and message.
std::exception_ptr caughtError(const std::exception& error);
// Keeps kind and message, also of an exception that was caught as one of its bases.
template <class E> std::exception_ptr makeError(const E& error) {
    if constexpr (std::is_base_of_v<std::exception, E>) {
        if (typeid(error) != typeid(E)) return caughtError(error);
    }
    return std::make_exception_ptr(error);
}

}
