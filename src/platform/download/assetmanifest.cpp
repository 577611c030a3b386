/*
 * Parses bundle manifests line by line and gathers those of a whole set. The loader first gets the
 * bundle that lists the set, then reads one manifest for each listed name, and fills its map when
 * all have arrived. Hashes and dependencies are looked up in what was read, so initialize must
 * have finished before; sizes come from the files on disk.
 */
#include "platform/download/assetmanifest.h"

#include <filesystem>

#include "basics/names.h"

namespace Tavik {

namespace fs = std::filesystem;
using StringExtensionMethods::after;

template <class N> static N number(std::string_view line) {
    auto value = parseNumber<N>(after(line, ": "));
    if (!value) throw FormatException("No number in the manifest of a bundle: " + std::string(line));
    return *value;
}

AssetManifest AssetManifest::fromText(std::string_view text) {
    AssetManifest manifest;
    auto lines = splitText(text, '\n');
    // Two empty lines at the end let the hash lookup read two lines ahead even from the last real
    // line. The loop stops before them.
    lines.resize(lines.size() + 2);

    std::string section;
    for (std::size_t i = 0; i + 2 < lines.size(); ++i) {
        std::string_view line = trimText(lines[i]);
        // The hash stands two lines below its name.
        auto hash = [&] { return std::string(trimText(after(lines[i + 2], ": "))); };

        // Tests the untrimmed line, because only a letter in the first column starts a section;
        // the indented "Hash:" must not end "Hashes". The cast is needed as isalpha is undefined
        // for negative values of char.
        bool isHeader = !lines[i].empty() && std::isalpha(static_cast<unsigned char>(lines[i][0]));
        if (isHeader) section = line.substr(0, line.find(':'));
        if (isHeader && section == "ManifestFileVersion")
            manifest.manifestFileVersion = number<std::int32_t>(line);
        if (isHeader && section == "CRC") manifest.crc = number<std::uint32_t>(line);
        if (section == "Hashes" && line.starts_with("AssetFileHash")) manifest.assetFileHash = hash();
        if (section == "Hashes" && line.starts_with("TypeTreeHash")) manifest.typeTreeHash = hash();
        if (section == "Assets" && line.starts_with('-')) manifest.addAsset(std::string(after(line, "- ")));
        // Keeps the last part of the path, which is the bundle's name: "/build/fx" gives "fx".
        if (section == "Dependencies" && line.starts_with('-'))
            manifest.dependencies.push_back(fs::path(after(line, "- ")).filename().string());
    }
    return manifest;
}

AssetManifest AssetManifest::fromBytes(const Bytes& bytes) {
    return fromText({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void AssetManifest::addAsset(const std::string& assetPath) {
    // Both lists grow together, so one index means the same asset in each.
    assetPaths.push_back(assetPath);
    assetNames.push_back(fs::path(assetPath).stem().string());
}

// ---- a set of bundles

Future<bool> AssetManifestLoader::initialize(Ptr<IAssetStorage> storage, const std::string& mainBundleName,
                                             std::string bundleRoot) {
    _storage = std::move(storage);
    _bundleRoot = std::move(bundleRoot);
    _manifests.clear();
    // The list of the set is kept from an earlier call; only the manifests are read again, from
    // the storage set above.
    if (_mainManifest) return readManifests();

    // shared_from_this requires that a shared pointer owns the loader. The captured pointer keeps
    // it alive until the read has ended.
    return _storage->getContent(mainBundleName, "")
        .flatmap(AssetBundleHelper::loadAssetBundleFromMemory)
        .flatmap([self = shared_from_this()](const AssetBundle& bundle) {
            self->_mainManifest = bundle.assetbundlemanifest;
            return self->readManifests();
        });
}

Future<bool> AssetManifestLoader::readManifests() {
    auto names = _mainManifest->bundles.keys();
    LogUtil::log("Main manifest name: " + _mainManifest->name);
    LogUtil::log("Asset bundles: " + joinText(names, ", "));

    std::vector<Future<AssetManifest>> reads;
    for (auto& name : names)
        reads.push_back(
            futures::tryMap(_storage->getContent(name + ".manifest", ""), [name](const Bytes& bytes) {
                auto manifest = AssetManifest::fromBytes(bytes);
                // The text of a manifest does not name its bundle, so the name comes from the list
                // of the set.
                manifest.bundleName = name;
                return manifest;
            }));
    return futures::sequence(reads).map([self = shared_from_this()](const List<AssetManifest>& manifests) {
        // Runs only when every read has succeeded; after a failure the map stays empty, as
        // initialize cleared it.
        for (auto& manifest : manifests) self->_manifests.set(manifest.bundleName, manifest);
        return true;
    });
}

std::int64_t AssetManifestLoader::getBundleSize(const std::string& bundleName) const {
    // file_size throws when there is no such file under the root.
    return static_cast<std::int64_t>(fs::file_size(fs::path(_bundleRoot) / bundleName));
}

Hash128 AssetManifestLoader::getHash(const std::string& bundleName) const {
    // A text that cannot be parsed gives a default hash instead of an error.
    return Hash128::fromText(_manifests.get(bundleName).assetFileHash).value_or(Hash128());
}

const List<std::string>& AssetManifestLoader::getAllDependencies(const std::string& bundleName) const {
    return _mainManifest->bundles.get(bundleName);
}

}
