#pragma once
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

// Every text is there in all languages, with the same placeholders, and so is every text that the game asks
// for by name.
void checkTexts(TableReport& report);

}
