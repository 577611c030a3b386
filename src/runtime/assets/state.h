#pragma once
// What the files of this folder share: the kinds of assets, and what is loaded.
#include <algorithm>
#include <array>
#include <map>
#include <mutex>
#include <span>

#include "runtime/assets/reference.h"

namespace runtime {

constexpr std::array LABELS = {"SD", "HD", "FHD", "UHD"};

// Collects what a check of all files finds.
struct AssetCheck {
    struct Mention {
        std::string where;
        AssetReference reference;
    };
    std::vector<std::string> mistakes;
    std::mutex lock;                // of the mentions
    std::vector<Mention> mentions;  // where they lead is asked when all files are loaded
};
// Readers call it for each value that they have read; it does nothing but in a check.
void noteReferences(const Type& type, const void* at, const std::string& where);

struct Assets::State {
    std::filesystem::path root;
    std::vector<Kind> kinds;
    std::vector<PartKind> partKinds;
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<AssetLoad>> loads;  // by file
    int working = 0;                     // no more loads than these are with a worker
    std::map<std::string, bool> exists;  // what was asked of the disk so far
    AssetCheck* check = nullptr;         // while somebody checks all files

    auto entryOf(const AssetLoad& load) {
        return std::find_if(loads.begin(), loads.end(),
                            [&](auto& entry) { return entry.second.get() == &load; });
    }
    bool has(const std::string& file) {
        auto known = exists.find(file);
        if (known == exists.end())
            known = exists.emplace(file, std::filesystem::is_regular_file(root / file)).first;
        return known->second;
    }
    // The file of a kind that carries the path and all labels; else an empty text. A file whose name ends in
    // a label goes first.
    std::string find(const std::string& ending, const std::string& path,
                     std::span<const std::string> labels) {
        auto special = [&](std::string_view label) { return path + "@" + std::string(label) + ending; };
        if (labels.size() == 1 && has(special(labels[0]))) return special(labels[0]);
        if (has(path + ending)) return path + ending;
        if (labels.empty())
            for (auto* any : LABELS)
                if (has(special(any))) return special(any);
        return {};
    }
};

}
