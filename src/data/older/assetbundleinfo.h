#pragma once
// Which asset bundles and assets the start of the game checks. Neither table has a file; the lists are empty
// until somebody fills them.
#include "data/table/infomanager.h"

namespace ZephGameEngine {

using Tavik::ConfigInfo, Tavik::ConfigInfoManager;

struct AssetBundleInfo : ConfigInfo<std::string, AssetBundleInfo> {
    class Manager;
    std::string key;  // the name of a list, or that and "_" and a platform
    List<std::string> values;

    const std::string& _key() const { return key; }
    void fields(FieldList& f) { f("key", key)("values", values); }
};

class AssetBundleInfo::Manager : public ConfigInfoManager<std::string, AssetBundleInfo> {
public:
    // What all platforms share, then what this one adds. The platform of the first call counts for the whole
    // run.
    const List<std::string>& getMinRequiredBundles(const std::string& platform);
    const List<std::string>& getAlwaysCachedBundles(const std::string& platform);

private:
    const List<std::string>& getBundles(const std::string& type, const std::string& platform);
    OrderedMap<std::string, Ptr<List<std::string>>> _bundlesDic;
};

struct AssetInfo : ConfigInfo<std::string, AssetInfo> {
    std::string key;  // a type of assets: "AudioSetting"
    List<std::string> values;

    const std::string& _key() const { return key; }
    void fields(FieldList& f) { f("key", key)("values", values); }
};

}
