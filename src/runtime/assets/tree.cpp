#include "runtime/assets/tree.h"

#include <nlohmann/json.hpp>

#include "runtime/assets/assets.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/packages.h"

namespace runtime {

void registerTrees() {
    Assets::addKind<SceneObject>(".tree.json",
                                 [](const AssetFile& file) { return readTree(file.json(), file.name); });
}

namespace {

void build(SceneObject& o, const Json& json, const std::string& file) {
    for (auto& entry : json.value("add", Json::array())) {
        auto& name = entry.is_string() ? entry.get_ref<const std::string&>() : entry.begin().key();
        auto* type = ComponentTypes::find(name);
        if (!type) throw FormatException(file + ": " + o.path() + ": unknown component " + name);
        auto& c = o.add(*type);
        if (entry.is_object())
            readJson(*type->type, type->begin(&c), entry.front(), file + ": " + o.path() + ": " + name);
    }
    for (auto& kid : json.value("kids", Json::array()))
        build(SceneObject::makeTemplate(kid.value("name", ""), &o), kid, file);
}

}

Ptr<SceneObject> readTree(const Json& json, const std::string& file) {
    Ptr<SceneObject> root(&SceneObject::makeTemplate(json.value("name", "")),
                          [](SceneObject* o) { SceneObject::discardTemplate(*o); });
    build(*root, json, file);
    return root;
}

}
