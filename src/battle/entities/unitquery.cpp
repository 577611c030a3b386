/*
 * Matches archetypes against a query and walks over the rows of those that fit. The query keeps
 * its matches and its place in the world's list, so an update tests just the archetypes added
 * since. A cursor raises the world's `enqueueEvents` count when it starts and lowers it when it
 * ends, so walks can be nested and changes wait for the last of them.
 */
#include "battle/entities/unitquery.h"

#include "battle/entities/unitworlddata.h"

namespace Tavik {

ComponentCursor::ComponentCursor(UnitQuery& query, int typeId) : _query(query), _typeId(typeId) {
    if (!query.tryUpdate(_world)) return;
    _world->eventHandler.setEnqueueEvents(_world->eventHandler.enqueueEvents() + 1);
    // `_row` is -1 and `_entities` is empty, so this first step goes to row 0 >= 0 and enters the
    // first archetype.
    ++*this;
}

// A loop that ran to its end has no world left and does nothing here. After a `break` the walk
// ends now, and an exception must not leave a destructor.
ComponentCursor::~ComponentCursor() {
    try {
        if (_world) finish();
    } catch (...) {
        runtime::Log::caught("the changes after a walk that was left early");
    }
}

void ComponentCursor::operator++() {
    if (!_world) return;
    do {
        if (++_row >= int(_entities.size()) && !enterNextArchetype()) return finish();
    } while (!_components[_row]);  // an entity that is being created gets its components one by one
}

bool ComponentCursor::enterNextArchetype() {
    // Goes by index because another walk with the same query may append to the matches. Archetypes
    // that are gone, empty or without the type are skipped.
    while (_nextMatch < _query._matches.size()) {
        UnitArchetypeData* archetype = _world->find(_query._matches[_nextMatch++]);
        if (!archetype || archetype->entityCount == 0 || !archetype->HasType(_typeId)) continue;
        _entities = std::span(archetype->entities).first(archetype->entityCount);
        // This is the whole buffer with its unused places; the length of `_entities` bounds the
        // walk.
        _components = archetype->bufferOf(_typeId)->span();
        _row = 0;
        return true;
    }
    return false;
}

void ComponentCursor::finish() {
    // Taken out first: should the playback throw, the destructor finds no world and does not lower
    // the count twice.
    auto world = std::exchange(_world, nullptr);
    world->eventHandler.setEnqueueEvents(world->eventHandler.enqueueEvents() - 1);
}

UnitEntity UnitQuery::getFirst() {
    UnitArchetypeData* data;
    for (UnitArchetype archetype : matchingArchetypes())
        if (archetype.tryGetArchetypeInfo(data)) return data->entities[0];
    return {};
}

const List<UnitArchetype>& UnitQuery::matchingArchetypes() {
    Ptr<UnitWorldData> world;
    tryUpdate(world);
    return _matches;
}

bool UnitQuery::tryUpdate(Ptr<UnitWorldData>& worldData) {
    if (!_world.tryGetWorldInfo(worldData)) {
        resetIndex();
        return false;
    }
    // A different count means the kept matches may no longer hold, so the search starts over.
    // Otherwise, with 5 archetypes seen and 7 there now, just indexes 5 and 6 are tested.
    if (_archetypesUpdateCount != worldData->archetypesUpdateCount) resetIndex();
    _archetypesUpdateCount = worldData->archetypesUpdateCount;
    for (; _lastLookupIndex < worldData->archetypes.size(); ++_lastLookupIndex) {
        auto& data = worldData->archetypes[_lastLookupIndex].data;
        if (data && data->signature.all(includeSignature) && !data->signature.any(excludeSignature))
            _matches.push_back(data->archetype);
    }
    return true;
}

void UnitQuery::resetIndex() {
    _matches.clear();
    _lastLookupIndex = 0;
}

}
