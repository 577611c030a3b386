/*
 * Works on values known only by an address and a Type: it creates, copies and compares them, moves
 * their references and reads integers of different widths. The copying, comparing and repointing
 * functions walk the description recursively, finding the next address from a field's offset or an
 * item's index. FieldList::add fills the tables of records, while pointersTo builds two
 * descriptions by hand at run time. An address must hold a constructed value of exactly the type
 * given, since nothing here can check that.
 */
#include "basics/fields.h"

#include <cstring>
#include <map>

#include "basics/error.h"

namespace runtime {

const Field* Type::find(std::string_view field) const {
    for (auto& f : fields)
        if (f.name == field) return &f;
    return nullptr;
}

std::shared_ptr<void> Type::create() const {
    void* value = ::operator new(size);
    construct(value);
    // The deleter keeps the address of this Type, so the description must outlive the value. Those
    // of typeOf are static and those of pointersTo are never freed.
    return {value, [this](void* at) {
                destroy(at);
                ::operator delete(at);
            }};
}

const Type& pointersTo(const Type& type) {
    using Pointer = Pointers::value_type;
    struct Made {
        Type pointer, list;
    };
    // Entries of a std::map stay where they are when others are added, so the returned reference
    // and the inner `element` pointers remain valid.
    static auto* const all = new std::map<const Type*, Made>;
    auto [found, isNew] = all->try_emplace(&type);
    auto& [pointer, list] = found->second;
    if (!isNew) return list;

    describeMemory<Pointer>(pointer);
    // With no `assign` set, copyValue goes through the count and the item: a copy gets a new
    // target of its own, whereas a Ptr described by typeOf shares it.
    pointer.kind = Kind::Optional;
    pointer.name = type.name;
    pointer.element = &type;
    pointer.count = [](const void* at) -> std::size_t { return *static_cast<const Pointer*>(at) != nullptr; };
    pointer.items = [](void* at) { return static_cast<Pointer*>(at)->get(); };
    pointer.setCount = [](const Type& t, void* at, std::size_t n) {
        *static_cast<Pointer*>(at) = n ? t.element->create() : nullptr;
    };

    describeMemory<Pointers>(list);
    list.kind = Kind::List;
    list.name = type.name;
    list.element = &pointer;
    list.count = [](const void* at) { return static_cast<const Pointers*>(at)->size(); };
    list.items = [](void* at) -> void* { return static_cast<Pointers*>(at)->data(); };
    list.setCount = [](const Type&, void* at, std::size_t n) { static_cast<Pointers*>(at)->resize(n); };
    return list;
}

FieldList& FieldList::add(std::string_view name, const void* at, const Type& type) {
    // find returns the first match, so a second field of that name, say in a derived class, could
    // never be reached by it.
    if (_type.find(name))
        throw InvalidOperationException(std::string(_type.name) + " lists \"" + std::string(name) +
                                        "\" twice");
    auto offset = static_cast<const char*>(at) - _sample;
    _type.fields.push_back({name, static_cast<std::uint32_t>(offset), &type});
    // Passes the flag up to the record, so that repointValue can stop at the top of a value
    // without references.
    _type.holdsRefs |= type.holdsRefs;
    return *this;
}

static void* moved(void* at, const Field& f) { return static_cast<char*>(at) + f.offset; }
static const void* moved(const void* at, const Field& f) { return static_cast<const char*>(at) + f.offset; }

// The order matters: plain bytes first, then the type's own assignment, then part by part. The two
// addresses must be different values, as a map is emptied before the source is read.
void copyValue(const Type& type, void* to, const void* from) {
    if (type.plain) return void(std::memcpy(to, from, type.size));
    if (type.assign) return type.assign(to, from);
    if (type.kind == Kind::Record) {
        for (auto& f : type.fields) copyValue(*f.type, moved(to, f), moved(from, f));
    } else if (type.kind == Kind::Map) {
        type.resize(to, 0);
        type.each(from, [&](const void* key, const void* value) {
            type.add(to, [&](void* newKey, void* newValue) {
                copyValue(*type.key, newKey, key);
                copyValue(*type.element, newValue, value);
            });
        });
    } else {
        auto count = type.count(from);
        type.resize(to, count);
        for (std::size_t i = 0; i < count; ++i)
            copyValue(*type.element, type.item(to, i), type.item(from, i));
    }
}

bool sameValue(const Type& type, const void* a, const void* b) {
    switch (type.kind) {
        case Kind::Text:
            return *static_cast<const std::string*>(a) == *static_cast<const std::string*>(b);
        case Kind::Word:
            return type.text(a) == type.text(b);
        case Kind::Optional:
        case Kind::List: {
            auto count = type.count(a);
            if (count != type.count(b)) return false;
            for (std::size_t i = 0; i < count; ++i)
                if (!sameValue(*type.element, type.item(a, i), type.item(b, i))) return false;
            return true;
        }
        case Kind::Map: {
            std::vector<std::pair<const void*, const void*>> entries;
            type.each(a, [&](const void* key, const void* value) { entries.emplace_back(key, value); });
            std::size_t i = 0;
            // Entries are compared by position, so order counts. With unequal sizes `same` is
            // false from the start, which also keeps entries[i] from being read past its end.
            bool same = entries.size() == type.count(b);
            type.each(b, [&](const void* key, const void* value) {
                same = same && sameValue(*type.key, entries[i].first, key) &&
                       sameValue(*type.element, entries[i].second, value);
                ++i;
            });
            return same;
        }
        case Kind::Record:
            for (auto& f : type.fields)
                if (!sameValue(*f.type, moved(a, f), moved(b, f))) return false;
            return true;
        // Bytes decide here, so 0.0 and -0.0 count as different.
        default:
            return std::memcmp(a, b, type.size) == 0;
    }
}

void repointValue(const Type& type, void* at) {
    // More than a shortcut: an Int would otherwise fall through to the last branch, where its
    // `count` is null.
    if (!type.holdsRefs) return;
    if (type.kind == Kind::Ref) {
        type.repoint(at);
    } else if (type.kind == Kind::Record) {
        for (auto& f : type.fields) repointValue(*f.type, moved(at, f));
    } else {
        for (std::size_t i = 0, count = type.count(at); i < count; ++i)
            repointValue(*type.element, type.item(at, i));
    }
}

std::int64_t readInteger(const Type& type, const void* at) {
    std::uint64_t value = 0;
    std::memcpy(&value, at, type.size);
    // Shifts the value's top bit to bit 63 and back, which spreads the sign. The single byte 0xFF
    // gives 255 and 56 unused bits: -1 when signed, 255 when not.
    int unused = 64 - 8 * static_cast<int>(type.size);
    return type.isSigned ? static_cast<std::int64_t>(value << unused) >> unused
                         : static_cast<std::int64_t>(value);
}

// Stores first and checks by reading back, so `at` is changed even on false. 300 in one unsigned
// byte leaves 44, which differs; -1 in an unsigned 64-bit type reads back as -1 and passes.
bool writeInteger(const Type& type, void* at, std::int64_t value) {
    std::memcpy(at, &value, type.size);
    return readInteger(type, at) == value;
}

}
