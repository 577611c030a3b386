#pragma once
// How a step ended: with a value, or with the exception that ended it.
#include <exception>
#include <string>
#include <utility>

#include "basics/text.h"

namespace ZephEngine {

// What can be read without knowing the type of the value.
class ValidationBase {
public:
    bool hasException() const { return _hasException; }
    const std::exception_ptr& exception() const { return _exception; }  // empty for a success

protected:
    ValidationBase() = default;
    explicit ValidationBase(std::exception_ptr exception)
        : _hasException(true), _exception(std::move(exception)) {}

private:
    bool _hasException = false;
    std::exception_ptr _exception;
};

template <class T> class Validation : public ValidationBase {
public:
    static Validation success(T value) { return Validation(std::move(value)); }
    static Validation failure(std::exception_ptr exception) { return Validation(std::move(exception), T{}); }

    const T& value() const { return _value; }  // a failure holds the type's default

    // The same record for a type that T converts to.
    template <class B> Validation<B> as() const {
        return hasException() ? Validation<B>::failure(exception()) : Validation<B>::success(_value);
    }

    // The value's text, or the message of the exception alone.
    std::string toText() const {
        return hasException() ? runtime::messageOf(exception()) : runtime::toText(_value);
    }

private:
    explicit Validation(T value) : _value(std::move(value)) {}
    Validation(std::exception_ptr exception, T value)
        : ValidationBase(std::move(exception)), _value(std::move(value)) {}

    T _value;
};

}
