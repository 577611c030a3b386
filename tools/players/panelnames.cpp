/*
 * Gathers the last part of each registered and built-in panel path; the set keeps a name found in
 * both lists once.
 */
#include "players/panelnames.h"

#include "client/catalogue.h"
#include "ui/panel/registry.h"

namespace Tavik {

std::set<std::string> allPanelNames() {
    std::vector<std::string> paths = UIPanelElementManager::registeredPaths();
    for (auto& [path, panel] : builtInPanels()) paths.push_back(path);

    std::set<std::string> names;
    for (auto& path : paths) names.insert(splitText(path, '/').back());
    return names;
}

}
