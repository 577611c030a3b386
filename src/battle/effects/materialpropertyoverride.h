#pragma once
// Gives renderers values of their own, material by material, while the shared materials stay as they are:
//
//   {"MaterialPropertyOverride": {"m_Renderers": ["@."], "materialOverrides": [
//       {"material": "Battle/Bar",
//        "propertyOverrides": [{"propertyName": "_BarColor", "colValue": "#ff0000"}]}]}}
//
// They hold while the component is active.
#include "runtime/draw/renderer.h"
#include "runtime/names.h"

namespace Tavik {

NAMED_ENUM(ShaderPropertyType, std::int32_t, Color, Vector, Float, Range, TexEnv);

// Calls back with each material of the renderer and the values that go with it: those of the whole renderer,
// once, where all its materials are the same.
template <class Action> void forEachMaterial(Renderer& renderer, Action action) {
    auto& materials = renderer.materials;
    if (materials.empty()) return;
    if (std::ranges::all_of(materials, [&](auto& material) { return material == materials[0]; }))
        return action(materials[0].get(), renderer.values);
    for (std::size_t i = 0; i < materials.size(); ++i) action(materials[i].get(), renderer.valuesOf(int(i)));
}

struct MaterialPropertyOverrideAsset;

class MaterialPropertyOverride : public SceneComponent {
public:
    struct ShaderPropertyValue {
        std::string propertyName;
        ShaderPropertyType type = ShaderPropertyType::Color;  // which of the values counts
        Color colValue = {};
        std::vector<float> vecValue = {};  // up to four
        float floatValue = 0;
        Ptr<Texture> texValue = {};  // none leaves the property alone
        void fields(FieldList& f);
    };
    struct MaterialOverride {
        bool active = true;  // else the values of its material are taken away
        Asset<Material> material;
        Asset<MaterialPropertyOverrideAsset> propertyOverrideAsset = {};
        std::vector<ShaderPropertyValue> propertyOverrides = {};  // win over those of the asset
        void fields(FieldList& f);
    };

    std::vector<MaterialOverride> materialOverrides;  // of two for one material the first counts
    std::vector<Ref<Renderer>> m_Renderers;
    void fields(FieldList& f);

    void Apply();
    void Clear();
    // Takes the active renderers of the object and its children; none, and logs, when they are more than 100.
    void Populate();
    static void ApplyOverrides(runtime::PropertyValues& block,
                               std::span<const ShaderPropertyValue> overrides);

    void onActivated() override { Apply(); }
    void onDeactivated() override { Clear(); }
};

// Values that several components share, in a file <key>.overrides.json.
struct MaterialPropertyOverrideAsset {
    std::string shader;  // what they are meant for
    std::vector<MaterialPropertyOverride::ShaderPropertyValue> propertyOverrides;
    void fields(FieldList& f) { f("shader", shader)("propertyOverrides", propertyOverrides); }
};

}
