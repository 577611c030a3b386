#pragma once
// The catalogue of panels, for who must not miss one.
#include <set>
#include <string>

namespace Tavik {

// As the driver names them. The game must have started.
std::set<std::string> allPanelNames();

}
