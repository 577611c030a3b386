/*
 * Fills a grid with upright copies of a template, centred on its own object as far as whole steps
 * allow.
 */
#include "battle/space/gridtemplatespawner.h"

#include "runtime/scene.h"
#include "runtime/transform.h"

namespace Tavik {

void GridTemplateSpawner::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("gridSize", gridSize)("template", template_);
}

std::optional<List<Ref<SceneObject>>> GridTemplateSpawner::spawn() {
    if (!template_) return std::nullopt;
    // Fractions are dropped; a size below 1 gives an empty list, not nullopt.
    int columns = int(gridSize.x), rows = int(gridSize.y);
    // Halves are whole numbers: five columns run from -2 to 2, four from -2 to 1.
    Vec2 corner = transform().at() - Vec2(float(columns / 2), float(rows / 2));
    List<Ref<SceneObject>> copies;
    for (int column = 0; column < columns; ++column) {
        for (int row = 0; row < rows; ++row) {
            SceneObject& copy = instantiate(*template_, &object());
            copy.transform().setPosition({corner.x + float(column), corner.y + float(row), 0});
            copy.transform().setAngle(0);
            copies.push_back(copy);
        }
    }
    return copies;
}

}
