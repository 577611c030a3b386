#pragma once
// Object trees as text, <key>.tree.json:
//
//   {"layer": "Monster", "position": [0, 1], "scale": 2,
//    "add": ["Blinker", {"Chaser": {"speed": 2, "hand": "@wing/tip", "targets": ["@^", "@/Door"]}}],
//    "kids": [{"name": "wing", "active": false, "kids": [{"name": "tip"}]},
//             {"name": "egg", "use": "Monsters/Egg",
//              "set": {"Hatch": {"seconds": 3}, "@shell": {"active": false}}}]}
//
//   name      at the top, the file's own where it is left out
//   position  [x, y] or [x, y, z]
//   rotation  in degrees, [x, y, z] or z alone
//   scale     [x, y, z] or one number for x and y
//   rect      fields of a RectTransform, which the object then has: {"sizeDelta": [0, 40]}
//   add       components with their fields, in order
//   box       where the object lies on a canvas, see canvas/place.h
//   use       the object begins as a copy of another tree
//   set       changes what is there: fields of a component by its class, objects below by their path
//
// What "set" takes may also stand beside it. There, a component that is missing is added, and null takes
// one away:
//
//   {"use": "UI/Kit/SideButton", "name": "yes", "Label": {"text": "Yes"}, "@icon": {"active": false}}
//
// References are paths from the object on which they stand: "@wing/tip" downwards, "@." itself, "@^" its
// parent, "@/x" from the top. The field's type picks the component there.
#include <string>

#include "basics/json.h"
#include "basics/ptr.h"
#include "runtime/sceneobject.h"

namespace runtime {

// A template that lives as long as somebody holds it; copies do not need it. Throws one FormatException with
// a line for each mistake, which names file, object and field.
Ptr<SceneObject> readTree(const Json& json, const std::string& name, const std::string& file);

// The objects of a scene, <key>.scene.json:  {"kids": [...]}. "@/x" is one of them.
struct SceneFile {
    Ptr<SceneObject> top;
};

}
