#pragma once
// An archetype holds all entities that have exactly the same types of components, as a table without gaps: a
// row for each entity, a buffer for each type.
#include <span>

#include "battle/entities/typesignature.h"
#include "battle/entities/unitworld.h"

namespace Tavik {

class UnitArchetypeData;

// The handle of one.
struct UnitArchetype {
    UnitWorld world;
    std::int32_t index = 0;
    std::int32_t version = 0;
    bool operator==(const UnitArchetype&) const = default;

    bool tryGetArchetypeInfo(UnitArchetypeData*& data) const;
    // Empty when the archetype is gone.
    TypeSignature typeSignature() const;
};

// The components of one type. The places beyond the last entity are empty.
class ComponentBuffer {
public:
    explicit ComponentBuffer(int typeId) : _typeId(typeId), _components(8) {}

    int typeId() const { return _typeId; }
    Ptr<UnitComponentData>& getItem(int index) { return _components[index]; }
    std::span<Ptr<UnitComponentData>> span() { return _components; }

    // Only ever grows.
    void resize(int capacity);
    // The last one takes the place of the one that goes.
    void remove(int arcIndex, int last);
    // Hands the component over, if the archetype has a buffer for it, and removes it here.
    void moveToOtherArchetype(int arcIndex, int lastIndex, UnitArchetypeData& archetype, int targetIndex);

private:
    int _typeId;
    List<Ptr<UnitComponentData>> _components;
};

// A buffer seen as what it holds. Good until the archetype changes.
template <class T> struct ComponentSpan {
    std::span<Ptr<UnitComponentData>> items;

    int size() const { return int(items.size()); }
    T* operator[](int index) const { return static_cast<T*>(items[index].get()); }
};

class UnitArchetypeData {
public:
    UnitArchetypeData(UnitArchetype archetype, TypeSignature signature);

    const UnitArchetype archetype;
    const TypeSignature signature;
    int entityCount = 0;
    List<UnitEntity> entities;  // beyond `entityCount` lie handles of those who have left
    List<ComponentBuffer> componentBuffers;

    // None when the entities here have no such component.
    ComponentBuffer* bufferOf(int typeId) {
        return typeId < int(_bufferOfType.size()) ? _bufferOfType[typeId] : nullptr;
    }
    ComponentBuffer* bufferOf(ComponentRole role) { return _bufferOfRole[int(role)]; }
    bool HasType(int typeId) { return bufferOf(typeId); }

    // The whole buffer, and the part of it that is in use.
    template <class T> bool tryGetFullArray(ComponentSpan<T>& view) {
        ComponentBuffer* buffer = bufferOf(UnitTypeID<T>::Value);
        view = buffer ? ComponentSpan<T>{buffer->span()} : ComponentSpan<T>{};
        return buffer;
    }
    template <class T> bool tryGetSpan(ComponentSpan<T>& view) {
        if (!tryGetFullArray(view)) return false;
        view.items = view.items.first(entityCount);
        return true;
    }

    void ensureCapacity(int capacity);
    // To the size, doubled until there is room for one more entity.
    void resizeBackingBuffers(int size);

private:
    std::vector<ComponentBuffer*> _bufferOfType;
    std::array<ComponentBuffer*, 3> _bufferOfRole{};
};

}
