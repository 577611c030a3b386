/*
 * Writes property values into the renderers' own blocks, chosen by material. Apply goes through
 * m_Renderers and looks up the entry of each material, and Clear empties the renderers again.
 * Populate changes just the list, so Apply has to follow before new renderers show the values.
 */
#include "battle/effects/materialpropertyoverride.h"

namespace Tavik {

void MaterialPropertyOverride::ShaderPropertyValue::fields(FieldList& f) {
    f("propertyName", propertyName)("type", type);
    f("colValue", colValue)("vecValue", vecValue)("floatValue", floatValue);
}

void MaterialPropertyOverride::MaterialOverride::fields(FieldList& f) {
    f("active", active)("material", material);
    f("propertyOverrideAsset", propertyOverrideAsset)("propertyOverrides", propertyOverrides);
}

void MaterialPropertyOverride::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("materialOverrides", materialOverrides)("m_Renderers", m_Renderers);
}

static Color asColor(std::vector<float> numbers) {
    // Missing numbers become 0 and those past the fourth are dropped: 1, 0.5 gives (1, 0.5, 0, 0).
    // The vector is a copy, so the override keeps its length.
    numbers.resize(4);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

void MaterialPropertyOverride::ApplyOverrides(runtime::PropertyValues& block,
                                              std::span<const ShaderPropertyValue> overrides) {
    for (auto& value : overrides) {
        switch (value.type) {
            case ShaderPropertyType::Color:
                block.set(value.propertyName, value.colValue);
                break;
            case ShaderPropertyType::Vector:
                block.set(value.propertyName, asColor(value.vecValue));
                break;
            case ShaderPropertyType::Float:
            case ShaderPropertyType::Range:
                block.set(value.propertyName, value.floatValue);
                break;
            case ShaderPropertyType::TexEnv:
                if (value.texValue) block.set(value.propertyName, value.texValue);
                break;
        }
    }
}

void MaterialPropertyOverride::Apply() {
    auto fill = [this](const Material* material, runtime::PropertyValues& block) {
        auto entry =
            std::ranges::find_if(materialOverrides, [&](auto& o) { return o.material.get() == material; });
        // A material without an entry keeps the values it has. One with an entry starts from an
        // empty block, so applying again leaves nothing behind from an override that was removed.
        if (entry == materialOverrides.end()) return;
        block.clear();
        if (!entry->active) return;
        // The order decides who wins, as a later value of the same name replaces the earlier: 0.2
        // from the asset and 0.8 from the entry leave 0.8.
        if (auto& shared = entry->propertyOverrideAsset) ApplyOverrides(block, shared->propertyOverrides);
        ApplyOverrides(block, entry->propertyOverrides);
    };
    for (auto& renderer : m_Renderers)
        if (renderer) forEachMaterial(*renderer, fill);
}

void MaterialPropertyOverride::Clear() {
    // Takes away all values of the renderer, also those that did not come from here.
    for (auto& renderer : m_Renderers)
        if (renderer) renderer->clearValues();
}

void MaterialPropertyOverride::Populate() {
    constexpr std::size_t MOST = 100;
    m_Renderers = object().getAllInChildren<Renderer>();
    // Exactly 100 are kept; 101 leave the list empty, so a following Apply touches nothing.
    if (m_Renderers.size() <= MOST) return;
    m_Renderers.clear();
    LogUtil::logError("Too many renderers.");
}

}
