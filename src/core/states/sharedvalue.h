#pragma once
// A value that one state leaves for others, who need not know the very type it was stored as.
//
//   SharedValue param = makePtr<EngineAudioSystemCreateParam>();
//   param.as<Ptr<AudioSystemCreateParam>>();
//
// Every text is a std::string. An object, behind a Ptr or a Ref, can be read as any class that it is, and
// nullptr as an empty Ptr or Ref. All else is read as what was stored.
#include <any>

#include "basics/names.h"
#include "runtime/ref.h"

namespace Tavik {

class SharedValue {
public:
    SharedValue() = default;
    template <class T> SharedValue(T value) : _value(stored(std::move(value))) {}

    // None when it is no T.
    template <class T> std::optional<T> as() const {
        if (auto* same = std::any_cast<T>(&_value)) return *same;
        if constexpr (runtime::SharedPointer<T>) {
            if (!_value.has_value()) return T();
            auto* object = std::any_cast<Object>(&_value);
            using Target = typename T::element_type;
            if (void* part = object ? object->partOfType(typeid(Target)) : nullptr)
                return T(object->whole, static_cast<Target*>(part));
        } else if constexpr (IS_REF<T>) {
            auto* object = std::any_cast<SceneRef>(&_value);
            if (!_value.has_value() || (object && !*object)) return T();
            using Pointer = decltype(T().orNull());
            if (auto* part = object ? dynamic_cast<Pointer>(object->orNull()) : nullptr) return T(part);
        }
        return std::nullopt;
    }

private:
    using SceneRef = runtime::Ref<runtime::Object>;
    template <class T> static constexpr bool IS_REF = requires(T ref) { ref.orNull(); };

    struct Object {
        std::shared_ptr<void> whole;
        const std::type_info* type;

        // Finds a base as a catch clause does. None when the object is no such thing.
        void* partOfType(const std::type_info& wanted) const {
            void* part = whole.get();
            return wanted.__do_catch(type, &part, 1) ? part : nullptr;
        }
    };

    template <class T> static std::any stored(T value) {
        if constexpr (std::is_null_pointer_v<T>)
            return {};
        else if constexpr (std::is_convertible_v<T, std::string_view>)
            return toText(value);
        else if constexpr (runtime::SharedPointer<T>)
            return value ? std::any(objectOf(value)) : std::any();
        else if constexpr (IS_REF<T>)
            return SceneRef(dynamic_cast<runtime::Object*>(value.orNull()));
        else
            return value;
    }
    template <class T> static Object objectOf(const std::shared_ptr<T>& pointer) {
        T& object = *pointer;
        const void* whole = &object;
        if constexpr (std::is_polymorphic_v<T>) whole = dynamic_cast<const void*>(&object);
        return {std::shared_ptr<void>(pointer, const_cast<void*>(whole)), &typeid(object)};
    }

    std::any _value;
};

}
