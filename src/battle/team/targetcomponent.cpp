/*
 * Answers questions about targets from a buffer of colliders that one scan fills. The scan covers
 * a slightly shrunken view and turns to the second layer mask when the first finds nothing. The
 * number of the frame is stored with it, so the regular scan in update and the queries of the same
 * frame share one result, while a query in a later frame scans again.
 */
#include "battle/team/targetcomponent.h"

#include "battle/combat/targetlookuptable.h"
#include "battle/space/fieldofview.h"
#include "battle/space/sceneutil.h"
#include "battle/units/gloamrunlayerid.h"
#include "runtime/random.h"

namespace Tavik {

using TargetComponent = CharacterUnit::TargetComponent;

static Ref<ITargetSceneObject> targetOf(const Ref<SceneObject>& object) {
    Ref<ITargetSceneObject> target;
    TargetLookUpTable::tryGetTarget(object, target);
    return target;
}

// What the player sees, but for a margin in which a kill would hardly be noticed.
static Rect scanArea(const Camera& camera) {
    Rect seen = seenField(camera);
    // Five percent of the mean of width and height comes off each side: a view of 20 by 10 has an
    // inset of 0.75 and leaves 18.5 by 8.5.
    float inset = (seen.width + seen.height) * 0.5f * 0.05f;
    return Rect::around(seen.center(), seen.size() - Vec2(inset, inset) * 2);
}

LayerMask TargetComponent::scanLayer_1st() { return GloamrunLayerID::LayerID().MonsterAndGhostMask; }

LayerMask TargetComponent::scanLayer_2nd() { return GloamrunLayerID::LayerID().WallMask; }

bool TargetComponent::isScannedThisFrame() const { return _lastScanFrame == Time::frameCount(); }

void TargetComponent::checkScanClosestTarget() {
    constexpr int SCAN_FRAME_INTERVAL = 15;
    // The first test spares a second scan when a query has already caused one in this frame.
    if (!isScannedThisFrame() && DungeonTime::frameCount() % SCAN_FRAME_INTERVAL == 0) updateScanBuffer();
}

int TargetComponent::updateScanBuffer() {
    // Set before the camera is looked for, so a scan without one also counts as done for this
    // frame.
    _lastScanFrame = Time::frameCount();
    if (!_mainCamera) _mainCamera = Camera::main();
    if (!_mainCamera) return _scanCount = 0;
    Rect area = scanArea(*_mainCamera);
    _scanCount = scan(area, scanLayer_1st());
    if (_scanCount == 0) _scanCount = scan(area, scanLayer_2nd());
    return _scanCount;
}

// A full buffer holds one corner of a crowd, and most likely not the monster next to the hero: it grows.
int TargetComponent::scan(const Rect& area, LayerMask layers) {
    for (;;) {
        int found = _scanBuffer.overlapArea2D(area, {layers, false});
        // Only a count below the size proves that nothing was cut off. If 128 slots come back with
        // 128 hits, the buffer grows to 256 and the search runs again.
        if (found < _scanBuffer.size()) return found;
        _scanBuffer.resize(found * 2, false);
    }
}

Ref<ITargetSceneObject> TargetComponent::getClosestTargetAt(Vec3 origin,
                                                            Ref<ITargetSceneObject> excludeTarget) {
    // count() has to run before _scanCount and the buffer are read, since it may refill both.
    if (count() == 0) return {};
    Ref<SceneObject> excluded = excludeTarget ? &excludeTarget->targetObject() : nullptr;
    return targetOf(
        EngineCollectionExtension::findClosestFrom(_scanBuffer.buffer(), origin, _scanCount, excluded));
}

Ref<ITargetSceneObject> TargetComponent::getRandomTargetOnScreen() {
    return count() > 0 ? targetOf(_scanBuffer.buffer()[Random::range(0, _scanCount)]) : nullptr;
}

void TargetComponent::onUnitRecycling() {
    _scanBuffer.clear();
    _scanCount = 0;
    // No frame has this number, so the next query scans anew and does not use the last life's
    // count.
    _lastScanFrame = -1;
}

}
