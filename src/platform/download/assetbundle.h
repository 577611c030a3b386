#pragma once
// A file with assets that are delivered together. The only asset that the game takes out of one itself is the
// list of a set of bundles:
//
//   {"assetbundlemanifest": {"name": "Linux", "bundles": {"hero": ["fx"], "fx": []}}}
#include "basics/fields.h"
#include "basics/names.h"
#include "platform/assets/storage.h"

namespace Tavik {

// All bundles of a set, each with all that it depends on.
struct AssetBundleManifest {
    std::string name;
    OrderedMap<std::string, List<std::string>> bundles;

    void fields(FieldList& f) { f("name", name)("bundles", bundles); }
};

struct AssetBundle {
    Ptr<AssetBundleManifest> assetbundlemanifest;

    void fields(FieldList& f) { f("assetbundlemanifest", assetbundlemanifest); }
};

namespace AssetBundleHelper {

// Fails with "Asset bundle corrupted".
Future<AssetBundle> loadAssetBundleFromMemory(const Bytes& data);

}

}
