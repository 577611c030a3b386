#pragma once
// The handle of something that takes part in the battle: a hero, a monster, a crate, the team itself.
//
//   if (auto* level = entity.tryGet<LevelComponentData>()) level->setExp(0);
//   entity.set(DeathComponentData::createInstance());
//
// Keep the entity, not its component: a reference to a component is good for the rest of the frame, even when
// the entity ends meanwhile. Who must keep one longer takes `getPtr`.
#include <cstdint>

#include "basics/names.h"
#include "battle/entities/unittypeid.h"

namespace Tavik {

class UnitComponentData;

struct UnitEntity {
    MEMBER_ENUM(Tag, std::uint8_t, None, Character, Monster, MapObject, Boss, Team);
    static constexpr std::int32_t NullIndex = -1, ErrorIndex = -2, DisposedIndex = -3;
    static const UnitEntity Null, Error, Disposed;

    // Like the three above, the handle of all zeros is never valid.
    std::int32_t index = 0;
    std::int32_t version = 0;
    Tag tag = Tag::None;

    constexpr UnitEntity() = default;
    constexpr UnitEntity(std::int32_t index, std::int32_t version, Tag tag = Tag::None)
        : index(index), version(version), tag(tag) {}
    bool operator==(const UnitEntity&) const = default;
    std::string toText() const;

    // An entity that is created during a walk becomes valid when the walk ends.
    bool isValid() const;
    explicit operator bool() const { return isValid(); }
    bool isDisposed() const { return index == DisposedIndex; }

    // These two go to the slot, whoever has it by now, and throw for an index that has none.
    std::uint32_t unitId() const;
    void setUnitId(std::uint32_t id) const;

    // Ends the entity, at once or when the walk under way is over. Does nothing for a stale handle.
    void destroy() const;
    // The same, and this handle reads as disposed from now on.
    void clear();

    // A component is found under the very type it was set as, not under its base classes.
    template <class T> bool has() const { return hasType(UnitTypeID<T>::Value); }
    // Throws when the entity is not valid or has no such component.
    template <class T> T& getRef() const { return static_cast<T&>(*require(UnitTypeID<T>::Value)); }
    template <class T> Ptr<T> getPtr() const {
        return std::static_pointer_cast<T>(require(UnitTypeID<T>::Value));
    }
    // None in place of an exception.
    template <class T> T* tryGet() const { return static_cast<T*>(find(UnitTypeID<T>::Value)); }
    UnitComponentData* tryGet(ComponentRole role) const;

    // Adds the component or replaces the one of its type, which is neither disposed nor reported.
    template <class T> UnitEntity set(Ptr<T> component) const {
        store(UnitTypeID<T>::Value, std::move(component));
        return *this;
    }

private:
    bool hasType(int typeId) const;
    UnitComponentData* find(int typeId) const;
    const Ptr<UnitComponentData>& require(int typeId) const;
    void store(int typeId, Ptr<UnitComponentData> component) const;
};

inline constexpr UnitEntity UnitEntity::Null{NullIndex, -1};
inline constexpr UnitEntity UnitEntity::Error{ErrorIndex, -1};
inline constexpr UnitEntity UnitEntity::Disposed{DisposedIndex, -1};

}
