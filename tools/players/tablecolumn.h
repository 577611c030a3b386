#pragma once
// One field of all rows of a table, for who then lets several processes play: each can load the game only
// once, so this is read in one of its own.
//
//   for (auto& name : columnOf(&CharacterCardInfo::personalId)) ...
#include "players/battle/battlefield.h"
#include "players/processes.h"

namespace Tavik {

template <class Row, class Text> std::vector<std::string> columnOf(Text Row::*field) {
    return linesOfAProcess([&](std::FILE* result) {
        Battlefield::loadGame();
        for (auto& row : Row::manager().values()) {
            const std::string& text = (*row).*field;
            std::fprintf(result, "%s\n", text.c_str());
        }
    });
}

}
