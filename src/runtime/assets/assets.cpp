#include "runtime/assets/assets.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <semaphore>

#include "basics/log.h"
#include "basics/scopeguard.h"
#include "runtime/runtime.h"

namespace runtime {

static constexpr std::array LABELS = {"SD", "HD", "FHD", "UHD"};
static thread_local bool inWorker = false;

struct AssetLoad::Work {
    std::future<std::shared_ptr<void>> result;
};

struct Assets::State {
    std::filesystem::path root;
    std::vector<Kind> kinds;
    std::vector<PartKind> partKinds;
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<AssetLoad>> loads;  // by file
    std::map<std::string, bool, std::less<>> exists;  // what was asked of the disk so far

    bool has(const std::string& file) {
        auto known = exists.find(file);
        if (known == exists.end())
            known = exists.emplace(file, std::filesystem::is_regular_file(root / file)).first;
        return known->second;
    }
    // The file of a kind that carries the path and the label, if one was asked for; else an empty text.
    std::string find(const std::string& ending, const std::string& path, const std::string& label) {
        if (!label.empty()) {
            auto special = path + "@" + label + ending;
            return has(special) ? special : has(path + ending) ? path + ending : "";
        }
        if (has(path + ending)) return path + ending;
        for (auto* any : LABELS)
            if (auto file = path + "@" + any + ending; has(file)) return file;
        return {};
    }
};

Assets::State& Assets::state() {
    static auto& state = *new State;
    return state;
}

// ---- files

std::string AssetFile::text() const {
    std::ifstream in(path, std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(in), {});
    if (!in) throw InvalidOperationException(name + ": cannot be read");
    return text;
}

Json AssetFile::json() const { return parseJson(text(), name); }
void AssetFile::readFields(const Type& type, void* at) const { readJson(type, at, json(), name); }

static std::filesystem::path nearestAssets() {
    std::error_code unreadable;
    auto program = std::filesystem::read_symlink("/proc/self/exe", unreadable);
    for (auto folder = program.parent_path(); folder.has_relative_path(); folder = folder.parent_path())
        if (std::filesystem::is_directory(folder / "assets")) return folder / "assets";
    return "assets";
}

const std::filesystem::path& Assets::root() {
    auto& root = state().root;
    if (root.empty()) root = nearestAssets();
    return root;
}

void Assets::setRoot(std::filesystem::path folder) {
    clear();
    state().root = std::move(folder);
    state().exists.clear();
}

// ---- kinds

void Assets::add(Kind kind) {
    for (auto& known : state().kinds) {
        if (known.ending != kind.ending) continue;
        if (known.type == kind.type) return;
        throw ArgumentException("Two kinds of assets have the ending " + kind.ending);
    }
    state().kinds.push_back(std::move(kind));
}

void Assets::add(PartKind kind) {
    for (auto& known : state().partKinds)
        if (known.type == kind.type && known.whole == kind.whole) return;
    state().partKinds.push_back(std::move(kind));
}

const Assets::Kind* Assets::kindOf(std::string_view fileName) {
    const Kind* best = nullptr;  // the longest ending that fits
    for (auto& kind : state().kinds)
        if (fileName.ends_with(kind.ending) && (!best || kind.ending.size() > best->ending.size()))
            best = &kind;
    return best;
}

// ---- loading

float AssetLoad::progress() const { return _whole ? _whole->progress() : Operation::progress(); }

std::shared_ptr<AssetLoad> Assets::start(std::type_index type, const std::vector<std::string>& keys) {
    if (inWorker) throw InvalidOperationException("The reader of a large asset cannot load others.");
    root();
    std::string path, label;
    bool clash = false;  // no asset lies at two paths or has no label but two
    for (auto& key : keys) {
        auto& place = std::find(LABELS.begin(), LABELS.end(), key) == LABELS.end() ? path : label;
        clash |= !place.empty() && place != key;
        place = key;
    }
    if (!clash && path.ends_with(']')) {
        for (auto& kind : state().partKinds)
            if (kind.type == type) return startPart(kind, path, label);
    } else if (!clash && !path.empty()) {
        for (auto& kind : state().kinds)
            if (kind.type == type)
                if (auto name = state().find(kind.ending, path, label); !name.empty())
                    return startFile(kind, {path, name, state().root / name});
    }
    auto none = std::make_shared<AssetLoad>(type, path);
    none->complete();
    return none;
}

std::shared_ptr<AssetLoad> Assets::startFile(const Kind& kind, const AssetFile& file) {
    auto& known = state().loads[{kind.type, file.name}];
    if (known) return known;
    auto load = known = std::make_shared<AssetLoad>(kind.type, file.key);
    if (kind.size == SMALL) {
        end(*load, [&] { return kind.read(file); });
        return load;
    }
    // Threads must not outlive what the program's end takes down.
    static const ScopeGuard atExit([] {
        for (auto& [name, load] : state().loads)
            if (load->_work) load->_work->result.wait();
    });
    load->_work = std::make_shared<AssetLoad::Work>();
    load->_work->result =
        std::async(std::launch::async, [read = kind.read, file, weak = std::weak_ptr(load)]() mutable {
            static std::counting_semaphore slots(4);
            inWorker = true;
            slots.acquire();
            ScopeGuard leave([&] {
                slots.release();
                Runtime::post([weak = std::move(weak)] {
                    if (auto load = weak.lock()) finish(*load);
                });
            });
            return read(file);
        });
    return load;
}

std::shared_ptr<AssetLoad> Assets::startPart(const PartKind& kind, const std::string& path,
                                             const std::string& label) {
    auto& known = state().loads[{kind.type, path + "@" + label}];
    if (known) return known;
    auto part = known = std::make_shared<AssetLoad>(kind.type, path);
    auto open = path.find('[');
    std::vector keys{path.substr(0, open)};
    if (!label.empty()) keys.push_back(label);
    part->_whole = start(kind.whole, keys);
    part->_wholeDone = part->_whole->onCompleted([part = part.get(), find = kind.find] {
        auto whole = std::exchange(part->_whole, nullptr)->asset();
        end(*part, [&]() -> std::shared_ptr<void> {
            auto name = std::string_view(part->_key).substr(part->_key.find('[') + 1);
            name.remove_suffix(1);
            auto found = whole ? find(whole, name) : nullptr;
            if (!found) return nullptr;
            return {std::make_shared<std::pair<std::shared_ptr<void>, std::shared_ptr<void>>>(whole, found),
                    found.get()};  // holds the whole too
        });
    });
    return part;
}

void Assets::end(AssetLoad& load, const std::function<std::shared_ptr<void>()>& read) {
    try {
        load._asset = read();
    } catch (...) {
        Log::caught(load._key);
    }
    if (!load._asset)  // so that the next one who asks reads again
        std::erase_if(state().loads, [&](auto& entry) { return entry.second.get() == &load; });
    load.complete();
}

void Assets::finish(AssetLoad& load) {
    if (load.isDone()) return;
    if (load._whole) return finish(*std::shared_ptr(load._whole));
    if (!load._work) throw InvalidOperationException("An asset needs itself to be loaded.");
    auto work = std::exchange(load._work, nullptr);
    end(load, [&] { return work->result.get(); });
}

std::string Assets::keyOf(const std::shared_ptr<void>& asset) {
    if (asset)
        for (auto& [name, load] : state().loads)
            if (load->asset() == asset) return load->key();
    return {};
}

// ---- letting go

static bool isUnused(const std::shared_ptr<AssetLoad>& load) {
    return load->isDone() && load.use_count() == 1 && load->asset().use_count() <= 1;
}

void Assets::release(std::shared_ptr<AssetLoad> load) {
    auto& loads = state().loads;
    auto known = std::find_if(loads.begin(), loads.end(), [&](auto& entry) { return entry.second == load; });
    load.reset();
    if (known == loads.end() || !isUnused(known->second)) return;
    auto gone = loads.extract(known);  // its end may let go of others
}

std::shared_ptr<Operation> Assets::unloadUnused() {
    struct Done : Operation {
        Done() { complete(); }
    };
    // Again and again, since what goes may have held others.
    for (std::size_t before = 0; before != state().loads.size();) {
        before = state().loads.size();
        std::vector<std::shared_ptr<AssetLoad>> gone;
        for (auto& [name, load] : state().loads)
            if (isUnused(load)) gone.push_back(load);
        std::erase_if(state().loads, [&](auto& entry) {
            return std::find(gone.begin(), gone.end(), entry.second) != gone.end();
        });
    }
    return std::make_shared<Done>();
}

void Assets::clear() {
    auto gone = std::exchange(state().loads, {});
    for (auto& [name, load] : gone) finish(*load);
}

}
