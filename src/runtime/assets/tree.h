#pragma once
// Object trees as text:
//
//   {"name": "Bat", "layer": "Monster", "add": ["Blinker", {"Mover": {"speed": 2, "hand": "@wing"}}], "kids":
//   [{"name": "wing"}]}
#include <string>

#include "basics/json.h"
#include "basics/ptr.h"
#include "runtime/sceneobject.h"

namespace runtime {

// A template that lives as long as somebody holds it. Throws FormatException with a line for each mistake.
Ptr<SceneObject> readTree(const Json& json, const std::string& file);

}
