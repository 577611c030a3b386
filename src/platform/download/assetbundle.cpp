/*
 * Parses a bundle's bytes as JSON and gives the same failure for text that is malformed and for a
 * bundle that has no manifest in it.
 */
#include "platform/download/assetbundle.h"

#include <nlohmann/json.hpp>

#include "basics/json.h"

namespace Tavik {

Future<AssetBundle> AssetBundleHelper::loadAssetBundleFromMemory(const Bytes& data) {
    try {
        auto json = runtime::parseJson({reinterpret_cast<const char*>(data.data()), data.size()}, "bundle");
        auto bundle = runtime::fromJsonLeniently<AssetBundle>(json, "bundle");
        if (bundle.assetbundlemanifest) return futures::success(bundle);
    } catch (const FormatException&) {
    }
    return futures::failure<AssetBundle>("Asset bundle corrupted");
}

}
