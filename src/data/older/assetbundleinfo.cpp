/*
 * Joins the bundle names of a general row and a platform's row into one list, which is built on
 * the first request and handed out by reference.
 */
#include "data/older/assetbundleinfo.h"

#include "data/table/infoutil.h"

namespace ZephGameEngine {

const List<std::string>& AssetBundleInfo::Manager::getMinRequiredBundles(const std::string& platform) {
    return getBundles("minRequiredBundles", platform);
}
const List<std::string>& AssetBundleInfo::Manager::getAlwaysCachedBundles(const std::string& platform) {
    return getBundles("alwaysCachedBundles", platform);
}

const List<std::string>& AssetBundleInfo::Manager::getBundles(const std::string& type,
                                                              const std::string& platform) {
    auto& bundles = _bundlesDic.obtain(type);
    if (!bundles) {
        bundles = makePtr<List<std::string>>();
        // The general row goes first, then the platform's. A row that is not there adds nothing,
        // so the list is empty when both are missing.
        for (auto& key : {type, InfoUtil::genKey(type, platform)}) {
            Tavik::Info<AssetBundleInfo> row;
            if (tryGetValue(key, row))
                bundles->insert(bundles->end(), row->values.begin(), row->values.end());
        }
    }
    return *bundles;
}

}
