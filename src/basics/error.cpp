/*
 * Builds the messages of the exception kinds, throws for checked accesses, and looks into
 * exceptions that are held as an exception_ptr. To reach the message, messageOf throws the held
 * exception again and catches it at once.
 */
#include "basics/error.h"

#include "basics/text.h"

namespace runtime {

// The base is built before the member, so the message is put together before the text is moved
// away.
ArgumentNullException::ArgumentNullException(std::string parameter)
    : ArgumentException("Value cannot be null. (Parameter '" + parameter + "')"),
      parameter(std::move(parameter)) {}

ArgumentOutOfRangeException::ArgumentOutOfRangeException(std::string parameter)
    : ArgumentException("Specified argument was out of the range of valid values. (Parameter '" + parameter +
                        "')"),
      parameter(std::move(parameter)) {}

IndexOutOfRangeException::IndexOutOfRangeException(std::size_t index, std::size_t count)
    : Exception("Index " + std::to_string(index) + " is outside of " + std::to_string(count) + " elements.") {
}

ObjectDisposedException::ObjectDisposedException(std::string objectName)
    : InvalidOperationException("Cannot access a disposed object. Object name: '" + objectName + "'."),
      objectName(std::move(objectName)) {}

void throwMissing(std::string_view type) {
    throw NullReferenceException(std::string(type) + " is missing or was destroyed.");
}

void throwNoObject() { throw ArgumentException("A member function needs an object."); }

void throwOutside(std::size_t index, std::size_t count) { throw IndexOutOfRangeException(index, count); }

std::string messageOf(const std::exception_ptr& error) {
    if (!error) return {};
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        return e.what();
    } catch (...) {
        return "not an exception";
    }
}

std::exception_ptr caughtError(const std::exception& error) {
    try {
        // A bare throw with nothing being handled would end the program, hence the question first.
        if (std::current_exception()) throw;
    } catch (const std::exception& current) {
        // The same address means the same object, so the pointer keeps the full type even where
        // `error` is seen as a base. Otherwise only a plain Exception with the text is left.
        if (&current == &error) return std::current_exception();
    } catch (...) {
    }
    return std::make_exception_ptr(Exception(toText(error)));
}

const std::type_info* typeOfError(const std::exception_ptr& error) {
    return error ? error.__cxa_exception_type() : nullptr;
}

}
