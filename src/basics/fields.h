#pragma once
// Describes stored types. A class names its fields once, base class first:
//
//   void fields(FieldList& f) { Unit::fields(f); f("speed", _speed)("drops", _drops); }
//
// That runs once per type, on a sample object, and fills a table of name, place and type. Readers, writers,
// copiers, animation tracks and checkers are ordinary code that walks the table. What a field can be:
//
//   Bool, Int, Float, Text   as in C++
//   Enum                     an enumeration with a name table (enums.h)
//   Word                     a value with toText() and static std::optional<T> fromText(std::string_view);
//                            with storedText() where it shows itself by another text
//   Optional                 std::optional or Ptr of any of these; a list of at most one
//   List                     a vector of any of these, or what keeps one and hands it out by storedItems()
//   Map                      an OrderedMap or the like, whose keys are texts, enumerations or words
//   Record                   a class with fields; one with AS_LIST is written as a list: [1, 2]; one that is
//                            a word too is written as that, and read from both forms
//   Ref                      a reference into a tree of scene objects
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "basics/enums.h"
#include "basics/equality.h"
#include "basics/typename.h"

namespace Tavik {
class SerializationInfo;
}

namespace runtime {

enum class Kind : std::uint8_t { Bool, Int, Float, Text, Enum, Word, Optional, List, Map, Record, Ref };

struct Type;
struct Field {
    std::string_view name;
    std::uint32_t offset;
    const Type* type;
};

struct Type {
    Kind kind{};
    bool isSigned = false;   // Int, Enum
    bool plain = false;      // a copy of the bytes is a copy
    bool holdsRefs = false;  // itself or somewhere inside
    bool asList = false;     // Record
    bool asBytes = false;    // Record with AS_BYTES: lists of it are stored as one block of memory
    bool ready = false;
    std::uint32_t size = 0;
    std::string_view name;
    void (*construct)(void* at) = nullptr;
    void (*destroy)(void* at) = nullptr;
    // None for what is copied part by part.
    void (*assign)(void* to, const void* from) = nullptr;

    const Type* element = nullptr;  // List, Optional: how many there are, where the first one is
    std::size_t (*count)(const void* list) = nullptr;
    void* (*items)(void* list) = nullptr;
    void (*setCount)(const Type& type, void* list, std::size_t count) = nullptr;

    const Type* key = nullptr;  // Map; its values are of the type `element`
    void (*each)(const void* map,
                 const std::function<void(const void* key, const void* value)>& visit) = nullptr;
    // `fill` receives a new key and a new value; false when the map has such a key already.
    bool (*add)(void* map, const std::function<void(void* key, void* value)>& fill) = nullptr;

    std::span<const EnumName> names;                // Enum
    std::string (*text)(const void* at) = nullptr;  // Word, and a Record that is one too
    bool (*parse)(void* at, std::string_view text) = nullptr;

    std::vector<Field> fields;  // Record
    // Record: values that stored ones may hold after the last field. Each calls `read` with a place to put
    // it.
    using Read = std::function<void(const Type& type, void* at)>;
    std::vector<void (*)(const Read& read)> outdated;
    // Record with a constructor that picks its members from a save (core/serializationinfo.h).
    void (*readSaved)(void* at, const Tavik::SerializationInfo& info) = nullptr;
    const Field* find(std::string_view field) const;

    void (*repoint)(void* at) = nullptr;  // Ref: from a tree into its copy
    // Ref: to the object or its component; false when none fits.
    bool (*bind)(void* at, void* sceneObject) = nullptr;

    std::shared_ptr<void> create() const;  // a value as it is at first
    void resize(void* list, std::size_t count) const { setCount(*this, list, count); }
    const void* item(const void* list, std::size_t i) const {
        return static_cast<const char*>(items(const_cast<void*>(list))) + i * element->size;
    }
    void* item(void* list, std::size_t i) const {
        return static_cast<char*>(items(list)) + i * element->size;
    }
};

// The description of T; made at the first call.
template <class T> const Type& typeOf();
// That of a list of shared pointers to values of the type, for code that only knows their description.
using Pointers = std::vector<std::shared_ptr<void>>;
const Type& pointersTo(const Type& type);

// Copies a value of the type: the fields of a record, the elements of a list. Copies of a Ptr share its
// target.
void copyValue(const Type& type, void* to, const void* from);
bool sameValue(const Type& type, const void* a, const void* b);
// Moves every reference inside the value from the tree that is being copied into the copy.
void repointValue(const Type& type, void* at);

// An Int or Enum of any width. Little-endian machines only.
std::int64_t readInteger(const Type& type, const void* at);
bool writeInteger(const Type& type, void* at, std::int64_t value);  // false when it does not fit

// What `fields` receives: it notes where the members lie inside one sample object.
class FieldList {
public:
    template <class M> FieldList& operator()(std::string_view name, const M& member) {
        return add(name, &member, typeOf<M>());
    }
    // After all fields: one more value that files may hold. It is passed over, and never written.
    template <class M> FieldList& outdated() {
        _type.outdated.push_back([](const Type::Read& read) {
            M value{};
            read(typeOf<M>(), &value);
        });
        return *this;
    }

private:
    template <class T> friend void describe(Type& type);
    FieldList(Type& type, const void* sample) : _type(type), _sample(static_cast<const char*>(sample)) {}
    FieldList& add(std::string_view name, const void* at, const Type& type);
    Type& _type;
    const char* _sample;
};

template <class T>
concept Word = requires(const T& value) {
    { value.toText() } -> std::convertible_to<std::string>;
    { T::fromText(std::string_view()) } -> std::convertible_to<std::optional<T>>;
};

template <class T>
concept HasFields = requires(T& value, FieldList& f) {
    value.fields(f);
};

template <Word T> void describeWord(Type& t) {
    t.text = [](const void* at) {
        auto& value = *static_cast<const T*>(at);
        if constexpr (requires { value.storedText(); })
            return std::string(value.storedText());
        else
            return std::string(value.toText());
    };
    t.parse = [](void* at, std::string_view text) {
        std::optional<T> value = T::fromText(text);
        if (value) *static_cast<T*>(at) = std::move(*value);
        return value.has_value();
    };
}

template <class T> void constructAt(void* at) { ::new (at) T(); }
template <class T> void destroyAt(void* at) { static_cast<T*>(at)->~T(); }
template <class T> void assignAt(void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

// Fits a parameter of that very type, and none that takes any value.
struct OnlySerializationInfo {
    explicit OnlySerializationInfo(const Tavik::SerializationInfo& info) : info(info) {}
    OnlySerializationInfo(const OnlySerializationInfo&) = delete;
    operator const Tavik::SerializationInfo&() const { return info; }
    const Tavik::SerializationInfo& info;
};
template <class T>
concept HasReadingConstructor = !std::is_aggregate_v<T> && std::is_constructible_v<T, OnlySerializationInfo>;

template <class T> void readSavedAt(void* at, const Tavik::SerializationInfo& info) {
    if constexpr (std::is_move_assignable_v<T>) {
        *static_cast<T*>(at) = T(OnlySerializationInfo(info));
    } else {
        destroyAt<T>(at);
        try {
            ::new (at) T(OnlySerializationInfo(info));
        } catch (...) {
            constructAt<T>(at);
            throw;
        }
    }
}

template <class T> auto& vectorAt(void* at) {
    if constexpr (requires(T & list) { list.storedItems(); })
        return static_cast<T*>(at)->storedItems();
    else
        return *static_cast<T*>(at);
}

template <class T> void describeMemory(Type& t) {
    t.size = sizeof(T);
    t.plain = std::is_trivially_copyable_v<T>;
    t.construct = constructAt<T>;
    t.destroy = destroyAt<T>;
}

template <class T> void describe(Type& t) {
    t.name = typeName<T>();
    describeMemory<T>(t);

    if constexpr (std::is_same_v<T, bool>) {
        t.kind = Kind::Bool;
    } else if constexpr (std::is_integral_v<T>) {
        t.kind = Kind::Int;
        t.isSigned = std::is_signed_v<T>;
    } else if constexpr (std::is_floating_point_v<T>) {
        t.kind = Kind::Float;
    } else if constexpr (std::is_same_v<T, std::string>) {
        t.kind = Kind::Text;
        t.assign = assignAt<T>;
    } else if constexpr (std::is_enum_v<T>) {
        t.kind = Kind::Enum;
        t.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
        t.names = enumNames<T>();
    } else if constexpr (Word<T> && !HasFields<T>) {
        t.kind = Kind::Word;
        t.assign = assignAt<T>;
        describeWord<T>(t);
    } else if constexpr (SharedPointer<T>) {
        using Target = std::remove_const_t<typename T::element_type>;
        t.kind = Kind::Optional;
        t.assign = assignAt<T>;
        t.element = &typeOf<Target>();
        t.count = [](const void* at) -> std::size_t { return *static_cast<const T*>(at) != nullptr; };
        t.items = [](void* at) -> void* { return const_cast<Target*>(static_cast<T*>(at)->get()); };
        t.setCount = [](const Type& type, void* at, std::size_t n) {
            *static_cast<T*>(at) = std::static_pointer_cast<Target>(n ? type.element->create() : nullptr);
        };
    } else if constexpr (requires(T & o) {
                             o.emplace();
                             o.has_value();
                         }) {
        t.kind = Kind::Optional;
        t.element = &typeOf<typename T::value_type>();
        t.holdsRefs = t.element->holdsRefs || !t.element->ready;
        t.count = [](const void* at) -> std::size_t { return static_cast<const T*>(at)->has_value(); };
        t.items = [](void* at) -> void* { return &**static_cast<T*>(at); };
        t.setCount = [](const Type&, void* at, std::size_t n) {
            if (n)
                static_cast<T*>(at)->emplace();
            else
                static_cast<T*>(at)->reset();
        };
    } else if constexpr (
        requires(T & list) {
            list.resize(1);
            list.data();
        } ||
        requires(T & list) { list.storedItems(); }) {
        t.kind = Kind::List;
        t.element = &typeOf<typename T::value_type>();
        t.holdsRefs = t.element->holdsRefs || !t.element->ready;  // not ready: a list inside its own element
        t.count = [](const void* at) -> std::size_t { return static_cast<const T*>(at)->size(); };
        t.items = [](void* at) -> void* { return vectorAt<T>(at).data(); };
        t.setCount = [](const Type&, void* at, std::size_t n) { vectorAt<T>(at).resize(n); };
    } else if constexpr (requires { typename T::mapped_type; }) {
        t.kind = Kind::Map;
        t.key = &typeOf<typename T::key_type>();
        t.element = &typeOf<typename T::mapped_type>();
        t.count = [](const void* at) -> std::size_t { return static_cast<const T*>(at)->size(); };
        t.setCount = [](const Type&, void* at, std::size_t) { static_cast<T*>(at)->clear(); };
        t.each = [](const void* at, const auto& visit) {
            for (auto [key, value] : *static_cast<const T*>(at)) visit(&key, &value);
        };
        t.add = [](void* at, const auto& fill) {
            typename T::key_type key{};
            typename T::mapped_type value{};
            fill(&key, &value);
            if (static_cast<T*>(at)->contains(key)) return false;
            static_cast<T*>(at)->add(std::move(key), std::move(value));
            return true;
        };
    } else if constexpr (requires(T & r) { r.repoint(); }) {
        t.kind = Kind::Ref;
        t.assign = assignAt<T>;
        t.holdsRefs = true;
        t.repoint = [](void* at) { static_cast<T*>(at)->repoint(); };
        t.bind = [](void* at, void* object) { return static_cast<T*>(at)->bind(object); };
    } else {
        t.kind = Kind::Record;
        t.asList = requires { T::AS_LIST; };
        t.asBytes = requires { T::AS_BYTES; };
        if constexpr (Word<T>) describeWord<T>(t);
        if constexpr (HasReadingConstructor<T>) t.readSaved = readSavedAt<T>;
        if constexpr (HasFields<T> || !HasReadingConstructor<T>) {
            auto sample = t.create();
            FieldList list(t, sample.get());
            static_cast<T*>(sample.get())->fields(list);
        }
    }
    t.ready = true;
}

// The address is known before the description is complete, so a type may contain lists of itself.
template <class T> const Type& typeOf() {
    static Type type;
    static bool begun = false;
    if (!begun) {
        begun = true;
        describe<T>(type);
    }
    return type;
}

}
