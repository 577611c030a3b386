#pragma once
// Whether the icons that tables name are there. Tables and atlases lie in files of their own, so no reader of
// one of them can tell.
#include "core/names.h"

namespace Tavik {

// A line for each "iconPath" that no atlas of the icons has. Files that are missing or broken are for other
// checks to tell.
List<std::string> checkIcons();

}
