/*
 * Merges what the crowd and the physics find into one buffer. Circle and box both go through
 * `fill`, which skips a source that the filter's layers rule out and lets physics use only the
 * room the crowd has left. Buffers come from a pool that is built at the first request, and again
 * after `clearPools`.
 */
#include "battle/combat/colliderbuffer.h"

#include "battle/monsters/crowd.h"
#include "battle/units/gloamrunlayerid.h"
#include "runtime/physics/physics.h"

namespace Tavik {

template <class AskCrowd, class AskPhysics>
int ColliderBuffer2D::fill(const QueryFilter& filter, AskCrowd askCrowd, AskPhysics askPhysics) {
    // Both lists outlive the query so that their memory is reused, which means that a query must
    // not begin while another of the same shape is running.
    static auto& bodies = *new Crowd::Found;
    static auto& colliders = *new std::vector<Ref<Collider>>;
    LayerMask crowdLayers = GloamrunLayerID::LayerID().MonsterAndGhostMask;
    int count = 0;

    bodies.clear();
    if (filter.layers & crowdLayers) askCrowd(bodies);
    for (auto& body : bodies)
        if (count < size() && filter.layers & GloamrunLayerID::maskOf(body->layer)) buffer()[count++] = body;

    if (count == size() || !(filter.layers & ~crowdLayers)) return count;
    if (colliders.size() < buffer().size()) colliders.resize(buffer().size());
    // Of a buffer of 64 with 10 monsters in it, physics is offered 54 places.
    int found = askPhysics(std::span(colliders).first(size() - count));
    for (int i = 0; i < found; ++i) buffer()[count++] = colliders[i]->object();
    return count;
}

int ColliderBuffer2D::overlapCircle2D(Vec2 point, float radius, const QueryFilter& filter) {
    return fill(
        filter, [&](Crowd::Found& found) { Crowd::get().overlapCircle(point, radius, found); },
        [&](auto room) { return Physics::overlapCircle(point, radius, filter, room); });
}

int ColliderBuffer2D::overlapBox2D(Vec2 centre, Vec2 size, float angle, const QueryFilter& filter) {
    // The crowd wants the up axis of the box where physics wants its angle.
    Vec2 up = Vec2::fromAngle(angle + 90);
    return fill(
        filter, [&](Crowd::Found& found) { Crowd::get().overlapBox(centre, size, up, found); },
        [&](auto room) { return Physics::overlapBox(centre, size, angle, filter, room); });
}

ColliderBufferPool& ColliderBufferPool::instance() {
    static auto& pool = *new ColliderBufferPool;
    return pool;
}

Ptr<ColliderBuffer2D> ColliderBufferPool::getBuffer2D(int size, bool clean) {
    constexpr int BUFFER_SIZE = 64, BUFFERS = 50;
    using Buffer = Ptr<ColliderBuffer2D>;
    if (!_buffer2DPool) {
        // The pool must be owned by a shared pointer before it makes buffers, since each takes a
        // weak pointer to it; hence the preload as a separate step.
        _buffer2DPool =
            makePtr<Pool<ColliderBuffer2D>>([] { return makePtr<ColliderBuffer2D>(+BUFFER_SIZE); },
                                            [](const Buffer& returned) { returned->setInPool(true); },
                                            [](const Buffer& lent) { lent->setInPool(false); },
                                            [](const Buffer& dropped) { dropped->clear(); });
        _buffer2DPool->preload(BUFFERS);
    }
    Buffer buffer = _buffer2DPool->pop();
    // A buffer that has grown keeps its size when it goes back, so a later request may get more
    // room than it asked for.
    if (buffer->size() < size) buffer->resize(size, false);
    if (clean) buffer->clear();
    return buffer;
}

void ColliderBufferPool::clearPools() {
    // The member is empty before the pool is disposed of. Buffers still lent out hold the pool
    // only weakly, and once it is gone their `recycle` does nothing.
    if (auto pool = std::exchange(_buffer2DPool, nullptr)) pool->dispose();
}

}
