#pragma once
// Finds the nearest of many components, and sets what the cameras see.
#include "runtime/draw/camera.h"
#include "runtime/names.h"
#include "runtime/transform.h"

namespace Tavik {

namespace EngineCollectionExtension {

// The nearest of the first `range` components, of all for -1, that is alive and not the excluded one. When
// there is none, the first of the list, whatever it is.
template <class T>
Ref<T> findClosestFrom(const std::vector<Ref<T>>& arr, Vec3 pos, int range, const Ref<T>& exclude) {
    if (arr.empty()) return {};
    int limit = range == -1 ? int(arr.size()) : std::min(range, int(arr.size()));
    const Ref<T>* closest = &arr[0];
    float least = INFINITY;
    for (int i = 0; i < limit; ++i) {
        if (!arr[i] || arr[i] == exclude) continue;
        auto way = arr[i]->transform().position() - pos;
        float distance = way.x * way.x + way.y * way.y + way.z * way.z;
        if (distance >= least) continue;
        least = distance;
        closest = &arr[i];
    }
    return *closest;
}

}

namespace CameraUtil {

// Half the height of what each active camera sees.
inline void setCameraSize(float size) {
    for (auto& camera : Camera::allActive()) camera->orthographicSize = size;
}

}

}
