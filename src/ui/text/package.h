#pragma once

namespace Tavik {

void registerTexts();  // languages, text components and their binders

}
