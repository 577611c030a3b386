#pragma once
#include <string>

// The folder of the game's own files.
std::string gameAssets();
