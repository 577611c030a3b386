#pragma once
// Everything that the game's files may name: layers, components and kinds of assets of all folders. The
// program that loads them calls this first.

namespace Tavik {

void registerGame();

}
