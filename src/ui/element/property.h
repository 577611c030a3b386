#pragma once
// What stands under a name on a screen: a value in its box, or a command (command.h).
//
//   if (const float* part = entry.value<float>()) ...
//
// A value has exactly the type with which it was set; who asks for another one finds nothing.
#include <typeinfo>

#include "basics/names.h"

namespace Tavik {

class IUIProperty {
public:
    virtual ~IUIProperty() = default;
    // Lets go of what it holds.
    virtual void clear() = 0;

    // None where it is a command, or a value of another type. The next set changes it: take a copy.
    template <class T> const T* value() const;
    // Of the value, or of the command's callback.
    const std::type_info& type() const { return _type; }
    bool isCommand() const { return _isCommand; }

protected:
    IUIProperty(const std::type_info& type, bool isCommand) : _type(type), _isCommand(isCommand) {}
    // All kinds of entries share one kind of pointer, which spares the compiler a class for each.
    static Ptr<IUIProperty> share(IUIProperty* made);

private:
    const std::type_info& _type;
    bool _isCommand;
};

template <class T> class UIProperty final : public IUIProperty {
public:
    static Ptr<IUIProperty> create(const T& value) { return share(new UIProperty(value)); }

    T value;
    // Tells nobody; that is the map's business.
    void setValue(const T& newValue) { value = newValue; }
    void clear() override {
        if constexpr (std::is_default_constructible_v<T>) value = T();
    }

private:
    explicit UIProperty(const T& value) : IUIProperty(typeid(T), false), value(value) {}
};

template <class T> const T* IUIProperty::value() const {
    return !_isCommand && _type == typeid(T) ? &static_cast<const UIProperty<T>*>(this)->value : nullptr;
}

}
