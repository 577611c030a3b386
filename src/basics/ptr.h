#pragma once
// A shared pointer and a list whose ordinary use is checked: what is missing throws.
#include <memory>
#include <vector>

#include "basics/error.h"
#include "basics/typename.h"

namespace runtime {

template <class T> class Ptr : public std::shared_ptr<T> {
    using Base = std::shared_ptr<T>;

public:
    using Base::Base;
    Ptr() = default;
    Ptr(const Base& p) : Base(p) {}
    Ptr(Base&& p) : Base(std::move(p)) {}
    T& operator*() const {
        if (!*this) [[unlikely]]
            throwMissing(typeName<T>());
        return *this->get();
    }
    T* operator->() const { return &**this; }
};

template <class T, class... Args> Ptr<T> makePtr(Args&&... args) {
    return std::make_shared<T>(std::forward<Args>(args)...);
}

// The target as a T, or empty when it is something else.
template <class T, class U> Ptr<T> castPtr(const std::shared_ptr<U>& p) {
    return std::dynamic_pointer_cast<T>(p);
}

template <class T> class List : public std::vector<T> {
    using Base = std::vector<T>;

public:
    using Base::Base;
    List() = default;
    List(Base items) : Base(std::move(items)) {}
    decltype(auto) operator[](std::size_t i) {
        check(i);
        return Base::operator[](i);
    }
    decltype(auto) operator[](std::size_t i) const {
        check(i);
        return Base::operator[](i);
    }

private:
    void check(std::size_t i) const {
        if (i >= this->size()) [[unlikely]]
            throwOutside(i, this->size());
    }
};

}
