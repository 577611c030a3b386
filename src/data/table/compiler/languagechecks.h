#pragma once
// Whether every language on offer can be spoken. The settings, the fonts and the texts lie in files of their
// own, so no reader of one of them can tell.
#include "core/names.h"

namespace Tavik {

// A line for each language of the assets that has no fonts, or no column in a table of texts. Files that are
// missing or broken are for other checks to tell.
List<std::string> checkOfferedLanguages();

}
