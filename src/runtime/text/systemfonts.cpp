/*
 * Walks the font folders on first use and keeps a map from file name to path, from which names are
 * resolved. What is installed later is not seen until the program starts again.
 */
#include "runtime/text/systemfonts.h"

#include <cstdlib>
#include <filesystem>
#include <vector>

namespace runtime {

namespace fs = std::filesystem;

static std::vector<fs::path> fontFolders() {
    std::vector<fs::path> folders{"/usr/share/fonts", "/usr/local/share/fonts"};
    if (auto* home = std::getenv("HOME")) folders.push_back(fs::path(home) / ".local/share/fonts");
    return folders;
}

// emplace leaves an existing entry alone, so the first file of a name wins: /usr/share/fonts goes
// before the home folder.
static std::map<std::string, std::string> searchFolders() {
    std::map<std::string, std::string> paths;
    std::error_code ignored;
    for (auto& folder : fontFolders())
        for (auto& entry :
             fs::recursive_directory_iterator(folder, fs::directory_options::skip_permission_denied, ignored))
            paths.emplace(entry.path().filename(), entry.path());
    return paths;
}

const std::map<std::string, std::string>& systemFonts() {
    // Never freed, so the map can still be read while other statics are destroyed.
    static auto& paths = *new std::map<std::string, std::string>(searchFolders());
    return paths;
}

std::string findFontFile(const std::string& name) {
    if (name.starts_with('/')) return name;
    auto found = systemFonts().find(name);
    return found == systemFonts().end() ? name : found->second;
}

}
