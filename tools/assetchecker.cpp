// Loads every file under assets/, or under the folder that is given, and lists what is wrong with them.
#include <cstdio>

#include "client/packages.h"
#include "data/table/compiler/iconchecks.h"
#include "data/table/compiler/languagechecks.h"
#include "runtime/assets/assets.h"

using namespace runtime;

int main(int count, char** arguments) {
    Tavik::registerGame();
    if (count > 1) Assets::setRoot(arguments[1]);
    auto mistakes = Assets::check("tables");  // these have a compiler of their own
    for (auto check : {Tavik::checkOfferedLanguages, Tavik::checkIcons})
        for (auto& mistake : check()) mistakes.push_back(mistake);
    for (auto& mistake : mistakes) std::puts(mistake.c_str());
    return mistakes.empty() ? 0 : 1;
}
