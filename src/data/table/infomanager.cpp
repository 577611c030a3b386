/*
 * Does the part of loading that needs no row type: it asks the source for the rows and hands them
 * to the typed setRows when they arrive.
 */
#include "data/table/infomanager.h"

namespace Tavik {

Future<bool> IConfigInfoManager::load(IConfigInfoSource& source, const runtime::Type& rowType,
                                      const Ptr<GetConfigInfoParam>& param, SetRows setRows) {
    _rowType = &rowType;
    auto rows = source.getConfigInfo(rowType, param);
    _loading.completeWith(futures::tryMap(rows, [this, setRows](const ConfigInfoRows& loaded) {
        // The rows must be in before onLoadComplete, which may still change them through
        // finishInfos.
        setRows(*this, loaded);
        onLoadComplete();
        return true;
    }));
    return loadConfigFuture();
}

bool IConfigInfoManager::acceptInfos() {
    if (_isSet) LogUtil::logError("Infos already set: " + className());
    return !std::exchange(_isSet, true);
}

void IConfigInfoManager::logMissing(const std::string& key) const {
    LogUtil::logError("Key not found in " + className() + ": " + key);
}

// "Manager" for a record's own one.
std::string IConfigInfoManager::className() const {
    // Without a '<' find gives npos, and substr keeps the whole name.
    std::string name = typeName(typeid(*this));
    return name.starts_with("ConfigInfoManager<") ? "ConfigInfoManager`2" : name.substr(0, name.find('<'));
}

}
