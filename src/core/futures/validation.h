#pragma once
// How a step ended: with a value, or with the exception that ended it.
#include <exception>
#include <string>
#include <utility>

#include "basics/names.h"
#include "basics/text.h"

namespace ZephEngine {

// What can be told without the type of the value.
class ValidationBase {
public:
    ValidationBase() = default;
    explicit ValidationBase(std::exception_ptr exception)
        : _hasException(true), _exception(std::move(exception)) {}

    bool hasException() const { return _hasException; }
    const std::exception_ptr& exception() const { return _exception; }  // empty for a success

private:
    bool _hasException = false;
    std::exception_ptr _exception;
};

template <class T> class Validation : public ValidationBase {
public:
    Validation() = default;  // a success that holds the type's default, as a failure does
    static Validation success(T value) {
        Validation record;
        record._value = std::move(value);
        return record;
    }
    static Validation failure(std::exception_ptr exception) {
        Validation record;
        static_cast<ValidationBase&>(record) = ValidationBase(std::move(exception));
        return record;
    }

    const T& value() const { return _value; }

    // The value's text, or the message of the exception alone.
    std::string toText() const { return hasException() ? messageOf(exception()) : runtime::toText(_value); }

private:
    template <class> friend class FutureState;
    T _value{};
};

}
