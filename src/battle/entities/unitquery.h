#pragma once
// Finds the entities that have certain components, and walks over them.
//
//   _query = world.createQuery().has<DeathComponentData>();
//   for (auto [entity, death] : _query.getComponentDataAndEntity<DeathComponentData>())
//       if (death.deathDuration <= 0) entity.destroy();
//
// The world stands still during a walk: what is created, set or destroyed in it follows when the last walk
// ends, however it is left. Older archetypes come first.
#include <iterator>

#include "battle/entities/unitarchetype.h"

namespace Tavik {

// One walk over the components of a type, whatever that is.
class ComponentCursor {
public:
    ComponentCursor(UnitQuery& query, int typeId);
    ComponentCursor(const ComponentCursor&) = delete;
    ~ComponentCursor();

    bool operator==(std::default_sentinel_t) const { return !_world; }
    // The step beyond the last one plays back what has waited, and lets out what a listener throws.
    void operator++();

protected:
    UnitEntity entity() const { return _entities[_row]; }
    UnitComponentData& component() const { return *_components[_row]; }

private:
    bool enterNextArchetype();
    void finish();

    UnitQuery& _query;
    int _typeId;
    Ptr<UnitWorldData> _world;  // none: the walk is over
    std::size_t _nextMatch = 0;
    std::span<const UnitEntity> _entities;
    std::span<Ptr<UnitComponentData>> _components;
    int _row = -1;
};

// What a loop goes over. Each `begin` starts a walk of its own.
template <class T, bool WITH_ENTITY> struct ComponentWalk {
    struct Cursor : ComponentCursor {
        using ComponentCursor::ComponentCursor;
        decltype(auto) operator*() const {
            if constexpr (WITH_ENTITY)
                return std::pair<UnitEntity, T&>(entity(), static_cast<T&>(component()));
            else
                return static_cast<T&>(component());
        }
    };
    Cursor begin() const { return {query, UnitTypeID<T>::Value}; }
    std::default_sentinel_t end() const { return {}; }

    UnitQuery& query;
};

class UnitQuery {
public:
    // Without a world it never finds anything.
    UnitQuery() = default;
    explicit UnitQuery(UnitWorld world) : _world(world) {}

    TypeSignature includeSignature, excludeSignature;

    template <class T> UnitQuery& has() & {
        resetIndex();
        includeSignature.add<T>();
        return *this;
    }
    template <class T> UnitQuery has() && { return std::move(has<T>()); }

    // Archetypes that match but have no T are passed over.
    template <class T> ComponentWalk<T, false> getComponentData() & { return {*this}; }
    template <class T> ComponentWalk<T, true> getComponentDataAndEntity() & { return {*this}; }

    // Whoever stands, or stood, first in the first archetype: test it for being valid.
    UnitEntity getFirst();

    // The archetypes that match. Going over them does not hold the world still.
    const List<UnitArchetype>& matchingArchetypes();

    // Looks at the archetypes that are new since the last time. False when the world is gone.
    bool tryUpdate(Ptr<UnitWorldData>& worldData);
    // Makes the next update look at all of them.
    void resetIndex();

private:
    friend ComponentCursor;

    UnitWorld _world;
    List<UnitArchetype> _matches;
    std::size_t _lastLookupIndex = 0;
    int _archetypesUpdateCount = 0;
};

}
