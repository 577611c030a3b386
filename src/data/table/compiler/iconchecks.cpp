/*
 * Loads the atlases, compiles each table whose row type has an icon field, and looks up the icons
 * it names in what was loaded. The rows are read back from compiled bytes, so icons that ladders
 * or kin bring into a row are checked as well.
 */
#include "data/table/compiler/iconchecks.h"

#include <nlohmann/json.hpp>

#include "data/table/compiler/tablecompiler.h"
#include "runtime/assets/assets.h"
#include "runtime/draw/sprite.h"

namespace Tavik {

namespace {

constexpr const char* ICON = "iconPath";

// As the game loads it; empty for a table with mistakes.
runtime::Json rowsOf(const ConfigDataManager& table) try {
    auto name = formatText("tables/{0}.json", table.dataPrefix);
    TableFaults faults;
    auto bytes = compileTable(table, runtime::AssetFile{{}, name, Assets::root() / name}.text(), faults);
    return faults.empty() ? runtime::Json::parse(tableAsJson(table, bytes)) : runtime::Json();
} catch (const Exception&) {
    return {};
}

void eachIcon(const runtime::Json& json, const auto& tell) {
    // The walk also goes into lists and inner records. Null, which rowsOf gives for a faulty
    // table, holds nothing to walk.
    if (json.is_object() && json.contains(ICON)) tell(json[ICON].template get<std::string>());
    if (json.is_structured())
        for (auto& part : json) eachIcon(part, tell);
}

}

List<std::string> checkIcons() {
    auto atlases = Assets::loadAll<SpriteAtlas>({"Atlas/"});
    // The results are asked for below, so loading has to be finished here. An atlas without a
    // result is passed over.
    Assets::finishLoading();
    List<std::string> mistakes;
    for (auto& table : gameTables()) {
        if (!table.rowType->find(ICON)) continue;
        eachIcon(rowsOf(table), [&](const std::string& icon) {
            auto hasIt = [&](auto& atlas) { return atlas.result() && atlas.result()->getSprite(icon); };
            if (std::ranges::none_of(atlases, hasIt))
                mistakes.push_back(
                    formatText("tables/{0}.json: no atlas has the icon \"{1}\"", table.dataPrefix, icon));
        });
    }
    return mistakes;
}

}
