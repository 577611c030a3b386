/*
 * Turns a type and keys into one shared load. `start` sorts the keys into a path and labels and
 * hands on to `startFile` or `startPart`, which enter the load in the table of the state before
 * reading begins, so that later askers get the same one. What was read goes through `end`, which
 * stores the asset or forgets the load. Large files are read by a worker, or by whoever waits in
 * `finish`, but end on the main thread. Letting go is decided by use counts, so a stray copy of a
 * pointer keeps an asset loaded.
 */
#include <algorithm>
#include <atomic>
#include <fstream>
#include <future>
#include <nlohmann/json.hpp>

#include "basics/log.h"
#include "basics/scopeguard.h"
#include "runtime/assets/state.h"
#include "runtime/device/workers.h"
#include "runtime/runtime.h"

namespace runtime {

// Set while a Work reads, also on the main thread when `finish` does the reading, so `start`
// refuses a nested load no matter which thread was faster.
static thread_local bool inWorker = false;

// Shared by the worker and a waiting `finish`; whoever comes first reads. The future carries the
// asset, or the exception of the reader, to `result`.
struct AssetLoad::Work {
    explicit Work(std::function<std::shared_ptr<void>()> read) : _read(std::move(read)) {}

    // Called by a worker, and by who cannot wait until one has time.
    void run() {
        // Who comes second leaves at once, even while the first still reads; `result` then blocks
        // in the future.
        if (_isBegun.test_and_set()) return;
        ScopeGuard leave([before = std::exchange(inWorker, true)] { inWorker = before; });
        _read();
    }
    std::shared_ptr<void> result() {
        run();
        return _result.get();
    }

private:
    std::packaged_task<std::shared_ptr<void>()> _read;
    std::future<std::shared_ptr<void>> _result = _read.get_future();
    std::atomic_flag _isBegun;
};

Assets::State& Assets::state() {
    static auto& state = *new State;
    return state;
}

// ---- files

std::string AssetFile::text() const {
    std::ifstream in(path, std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(in), {});
    // The iterators leave the flags of the stream alone, so this tells whether the file opened; an
    // empty file gives an empty text.
    if (!in) throw InvalidOperationException(name + ": cannot be read");
    return text;
}

Json AssetFile::json() const { return parseJson(text(), name); }
void AssetFile::readFields(const Type& type, void* at) const {
    readJson(type, at, json(), name);
    noteReferences(type, at, name);
}

static std::filesystem::path nearestAssets() {
    std::error_code unreadable;
    auto program = std::filesystem::read_symlink("/proc/self/exe", unreadable);
    // For /opt/game/bin/run this tries /opt/game/bin/assets, /opt/game/assets and /opt/assets, and
    // stops at "/". If the link cannot be read, the path is empty, the loop is skipped, and the
    // working folder decides.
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
        // An ending belongs to one type, but a type may have several endings. Adding the same pair
        // again keeps the first reader.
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

std::vector<std::string> Assets::keysOf(std::type_index type, const std::vector<std::string>& begins) {
    std::vector<std::string> keys;
    std::error_code missing;
    for (auto& kind : state().kinds) {
        if (kind.type != type) continue;
        for (auto& entry : std::filesystem::recursive_directory_iterator(root(), missing)) {
            auto key = std::filesystem::relative(entry.path(), root()).generic_string();
            // "Music/Lobby.clip.json" becomes "Music/Lobby"; an '@' anywhere in the path leaves
            // the file out.
            if (!key.ends_with(kind.ending) || key.find('@') != key.npos) continue;
            keys.push_back(key.substr(0, key.size() - kind.ending.size()));
        }
    }
    // Grouped in the order of `begins`; a key that fits two of them comes twice.
    std::vector<std::string> sorted;
    for (auto& begin : begins)
        for (auto& key : keys)
            if (key.starts_with(begin)) sorted.push_back(key);
    return sorted;
}

// ---- loading

float AssetLoad::progress() const { return _whole ? _whole->progress() : Operation::progress(); }

std::shared_ptr<AssetLoad> Assets::start(std::type_index type, const std::vector<std::string>& keys) {
    if (inWorker) throw InvalidOperationException("The reader of a large asset cannot load others.");
    // Called for its effect: it fills state().root, which is used directly below.
    root();
    std::string path;
    std::vector<std::string> labels;
    bool twoPaths = false;  // nothing lies at both
    for (auto& key : keys) {
        if (std::ranges::find(LABELS, key) != LABELS.end()) {
            labels.push_back(key);
        } else {
            twoPaths |= !path.empty() && path != key;
            path = key;
        }
    }
    if (!twoPaths && path.ends_with(']')) {
        for (auto& kind : state().partKinds)
            if (kind.type == type) return startPart(kind, path, labels);
    } else if (!twoPaths && !path.empty()) {
        for (auto& kind : state().kinds)
            if (kind.type == type)
                if (auto name = state().find(kind.ending, path, labels); !name.empty())
                    return startFile(kind, {path, name, state().root / name});
    }
    auto gives = [&](auto& kind) { return kind.type == type; };
    if (std::ranges::none_of(state().kinds, gives) && std::ranges::none_of(state().partKinds, gives))
        Log::error(formatText("{0}: no kind of asset is registered for {1}", path, type.name()));
    // A missing file is not logged. This load is done without an asset and stays out of the table,
    // so the next ask looks again.
    auto none = std::make_shared<AssetLoad>(type, path);
    none->complete();
    return none;
}

std::shared_ptr<AssetLoad> Assets::startFile(const Kind& kind, const AssetFile& file) {
    auto& known = state().loads[{kind.type, file.name}];
    if (known) return known;
    // Entered before the reader runs, so that an asset which leads back to itself meets its own
    // unfinished load. `end` may erase the entry, so `known` must not be used after it; `load`
    // stays good.
    auto load = known = std::make_shared<AssetLoad>(kind.type, file.key);
    if (kind.size == SMALL) {
        end(*load, [&] { return kind.read(file); });
        return load;
    }
    ++state().working;
    auto work = load->_work =
        std::make_shared<AssetLoad::Work>([read = kind.read, file] { return read(file); });
    // The worker holds the work, which therefore survives when `finish` takes it out of the load.
    // The load is held weakly: if it is gone by then, nothing is left to end, and if it was
    // finished earlier, `finish` returns at once.
    Workers::run([work, weak = std::weak_ptr(load)] {
        work->run();
        Runtime::post([weak] {
            if (auto load = weak.lock()) finish(*load);
        });
    });
    return load;
}

std::shared_ptr<AssetLoad> Assets::startPart(const PartKind& kind, const std::string& path,
                                             const std::vector<std::string>& labels) {
    // "Atlas/Gear[sword]" with the label HD is entered as "Atlas/Gear[sword]@HD", apart from the
    // one without labels.
    auto& known = state().loads[{kind.type, path + "@" + joinText(labels, "@")}];
    if (known) return known;
    auto part = known = std::make_shared<AssetLoad>(kind.type, path);
    auto open = path.find('[');
    std::vector keys = labels;
    keys.push_back(path.substr(0, open));
    part->_whole = start(kind.whole, keys);
    part->_wholeDone = part->_whole->onCompleted([part = part.get(), find = kind.find] {
        // Emptied here because `finish` takes a set `_whole` to mean that the whole is still being
        // loaded.
        auto whole = std::exchange(part->_whole, nullptr)->asset();
        end(*part, [&]() -> std::shared_ptr<void> {
            // From "Atlas/Gear[sword]" this leaves "sword]", and the next line drops the bracket.
            auto name = std::string_view(part->_key).substr(part->_key.find('[') + 1);
            name.remove_suffix(1);
            auto found = whole ? find(whole, name) : nullptr;
            if (!found) return nullptr;
            // The pointer leads to the part but counts for the pair, so the whole is not unloaded
            // while the part is in use. That separate count also lets `keyOf` tell the part from
            // its whole.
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
        // The table knows the name of the file with its label and ending; a load that is not in
        // it, such as that of a scene, is named by its key.
        auto known = state().entryOf(load);
        if (state().check)
            noteMistake(known == state().loads.end() ? load._key : known->first.second,
                        messageOf(std::current_exception()));
        else
            Log::caught(load._key);
    }
    // What failed is forgotten, so that the next one who asks reads it again.
    std::shared_ptr<AssetLoad> failed;
    if (!load._asset)
        if (auto known = state().entryOf(load); known != state().loads.end()) {
            // The table may have the last pointer to the load, which must live until `complete` is
            // through.
            failed = std::move(known->second);
            state().loads.erase(known);
        }
    load.complete();
}

void Assets::finish(AssetLoad& load) {
    if (load.isDone()) return;
    // The end of the whole ends this part through its callback, which also empties `_whole`; the
    // copy keeps the whole alive meanwhile.
    if (load._whole) return finish(*std::shared_ptr(load._whole));
    // Not done, yet with nothing to wait for: its reader is still running further up the stack and
    // has asked for it again.
    if (!load._work) throw InvalidOperationException("\"" + load._key + "\" is part of itself");
    // Taken out first, since the future gives its result only once. If no worker has begun,
    // `result` reads right here.
    auto work = std::exchange(load._work, nullptr);
    --state().working;
    end(load, [&] { return work->result(); });
}

void Assets::finishLoading() {
    if (state().working == 0) return;
    std::vector<std::shared_ptr<AssetLoad>> running;  // who hears of their end may start others
    // Parts have no work of their own; they end with their whole.
    for (auto& [name, load] : state().loads)
        if (load->_work) running.push_back(load);
    for (auto& load : running) finish(*load);
}

std::string Assets::keyOf(const std::shared_ptr<void>& asset) {
    // Compares owners and not addresses, so a component taken from a tree leads to the key of the
    // tree.
    auto same = [&](auto& other) { return !asset.owner_before(other) && !other.owner_before(asset); };
    // Empty pointers have equal owners, so without this test nothing would match a load that has
    // no asset yet.
    if (asset)
        for (auto& [name, load] : state().loads)
            if (same(load->asset())) return load->key();
    return {};
}

// ---- letting go

static bool isUnused(const std::shared_ptr<AssetLoad>& load) {
    // The table accounts for one pointer to the load, and the load for one to its asset. An asset
    // that is empty counts 0.
    return load->isDone() && load.use_count() == 1 && load->asset().use_count() <= 1;
}

void Assets::release(std::shared_ptr<AssetLoad> load) {
    if (!load) return;
    auto known = state().entryOf(*load);
    // Our own pointer has to go before the count, or the load would never look unused.
    load.reset();
    if (known != state().loads.end() && isUnused(known->second))
        auto gone = state().loads.extract(known);  // its end may let go of others
}

std::shared_ptr<Operation> Assets::unloadUnused() {
    struct Done : Operation {
        Done() { complete(); }
    };
    auto& loads = state().loads;
    std::vector<std::shared_ptr<AssetLoad>> gone;
    // An unused part goes in the first round and frees its atlas only at the next `clear`, so the
    // atlas goes in the second round.
    do {  // again, since what goes may have held others
        gone.clear();
        for (auto entry = loads.begin(); entry != loads.end();) {
            if (isUnused(entry->second)) {
                gone.push_back(std::move(entry->second));
                entry = loads.erase(entry);
            } else {
                ++entry;
            }
        }
    } while (!gone.empty());
    return std::make_shared<Done>();
}

void Assets::clear() {
    // The table is emptied first, so loads that listeners start while the old ones finish go into
    // the new table and stay.
    auto gone = std::exchange(state().loads, {});
    for (auto& [name, load] : gone) finish(*load);
}

}
