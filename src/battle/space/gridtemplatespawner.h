#pragma once
// For who builds a stage: lays copies of a template out on a grid around its own object, one unit apart.
#include <optional>

#include "runtime/assets/reference.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace Tavik {

struct GridTemplateSpawner : SceneComponent {
    Vec2 gridSize;  // columns, rows
    Asset<SceneObject> template_;
    void fields(FieldList& f);

    // The copies, column by column, as children of this object. None when no template is set.
    std::optional<List<Ref<SceneObject>>> spawn();
};

}
