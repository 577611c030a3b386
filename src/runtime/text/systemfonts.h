#pragma once
// The font files that are installed, wherever the system or the player keeps them.
#include <map>
#include <string>

namespace runtime {

// Their paths, by their file names. The folders are searched once.
const std::map<std::string, std::string>& systemFonts();

// The path for a file name. A path, and a name that is not there, come back as they are.
std::string findFontFile(const std::string& name);

}
