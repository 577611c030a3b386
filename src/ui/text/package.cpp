#include "ui/text/package.h"

#include "runtime/assets/assets.h"
#include "ui/text/languagesettings.h"

namespace Tavik {

void registerTexts() { Assets::addRecord<TavikLanguageSettings>(".languages.json"); }

}
