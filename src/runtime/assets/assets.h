#pragma once
// Everything that the game shows or reads is a file below one folder, found by its key: its path in there
// without the ending.
//
//   auto tune = Assets::load<AudioClip>("Music/Lobby");  // Music/Lobby.clip.json
//   ...
//   if (tune.isDone()) play(tune.result());
//
// The asked type decides which file it is: each kind of asset has a type and an ending of its own. What is
// there or small is done at once; large kinds are read by a worker and end on the main thread. Assets that
// are loaded stay, until `release` or `unloadUnused` finds that nobody holds them. Main thread only.
#include <filesystem>
#include <functional>
#include <string>
#include <typeindex>
#include <vector>

#include "basics/json.h"
#include "basics/ptr.h"
#include "runtime/sceneobject.h"
#include "runtime/time/operation.h"

namespace runtime {

// What the reader of a kind gets.
struct AssetFile {
    std::string key;   // "Atlas/Gear"
    std::string name;  // "Atlas/Gear@HD.atlas.json", for messages
    std::filesystem::path path;

    std::string text() const;  // throws when the file cannot be read
    Json json() const;
    // The file as the fields of a T. Mistakes throw a FormatException that names the place.
    template <class T> Ptr<T> record() const {
        auto value = makePtr<T>();
        readFields(typeOf<T>(), value.get());
        return value;
    }

private:
    void readFields(const Type& type, void* at) const;
};

// One load, shared by all who ask for the same asset.
class AssetLoad final : public Operation {
public:
    AssetLoad(std::type_index type, std::string key) : _type(type), _key(std::move(key)) {}
    float progress() const override;
    const std::string& key() const { return _key; }
    std::type_index type() const { return _type; }
    const std::shared_ptr<void>& asset() const { return _asset; }  // of that very type

private:
    friend class Assets;
    struct Work;  // what a worker does
    std::type_index _type;
    std::string _key;
    std::shared_ptr<void> _asset;
    std::shared_ptr<Work> _work;        // while a worker reads it
    std::shared_ptr<AssetLoad> _whole;  // while the asset that this is a part of is being loaded
    Registration _wholeDone;
};

// What `load` answers. Routines wait for it by Wait::until(operation).
template <class T> class AssetOperation {
public:
    AssetOperation() = default;
    explicit AssetOperation(std::shared_ptr<AssetLoad> load) : _load(std::move(load)) {}

    bool isValid() const { return bool(_load); }
    bool isDone() const { return _load->isDone(); }
    float progress() const { return _load->progress(); }
    // Empty while the load runs, and for what is missing, broken (the log tells why) or of another type.
    Ptr<T> result() const;
    Registration onCompleted(Callback<> callback) const { return _load->onCompleted(std::move(callback)); }
    operator std::shared_ptr<Operation>() const { return _load; }
    const std::shared_ptr<AssetLoad>& untyped() const { return _load; }

private:
    Ptr<AssetLoad> _load;
};

class AssetReference;
enum class SceneMode { REPLACE, ADD };
struct LoadedScene {
    std::vector<Ref<SceneObject>> objects;  // those at the top
};

class Assets {
public:
    // The folder of all files. Forgets everything that is loaded, and which files there are. At first it is
    // the `assets` folder nearest above the program.
    static void setRoot(std::filesystem::path folder);
    static const std::filesystem::path& root();

    // The asset that carries every key: a path, and any of the labels "SD", "HD", "FHD", "UHD". A file has
    // all labels, unless its name ends in one: "Gear@HD.atlas.json". "Atlas/Gear[sword]" is a named part of
    // an asset. A T that is a component is looked for on the root of the tree with that key.
    template <class T, class... Key> static AssetOperation<T> load(const Key&... keys) {
        return AssetOperation<T>(start(typeid(Stored<T>), {std::string(keys)...}));
    }
    // Waits for it, however large; for assets that hold others.
    template <class T> static Ptr<T> get(std::string_view key) {
        auto load = start(typeid(Stored<T>), {std::string(key)});
        finish(*load);
        return AssetOperation<T>(std::move(load)).result();
    }

    // Begins to load all assets of a kind whose keys begin so, in that order; files for one picture quality
    // are left to who asks for it.
    template <class T> static std::vector<AssetOperation<T>> loadAll(const std::vector<std::string>& begins) {
        std::vector<AssetOperation<T>> all;
        for (auto& key : keysOf(typeid(Stored<T>), begins)) all.push_back(load<T>(key));
        return all;
    }

    // Puts the objects of <key>.scene.json into the scene, at the begin of the next frame. REPLACE destroys
    // what was there, except for what is kept across scenes; a missing scene changes nothing and gives no
    // result.
    static AssetOperation<LoadedScene> loadScene(std::string_view key, SceneMode mode);

    // The key under which an asset was loaded; empty for what was not.
    static std::string keyOf(const std::shared_ptr<void>& asset);

    // Frees the asset now if nobody else holds it; whoever does keeps it.
    template <class T> static void release(AssetOperation<T>& operation) {
        auto load = operation.untyped();
        operation = {};
        release(std::move(load));
    }
    static void release(std::shared_ptr<AssetLoad> load);
    // Frees all that nobody holds.
    static std::shared_ptr<Operation> unloadUnused();
    // Waits for all that the workers are reading, so that a scripted run does not depend on their speed.
    static void finishLoading();
    // Forgets everything that is loaded; holders keep theirs. Waits for the workers.
    static void clear();

    // Loads every file and tells what is wrong, a line for each mistake. A folder that belongs to another
    // tool can be left out.
    static std::vector<std::string> check(std::string_view leaveOut = {});

    // ---- Kinds of assets. Each package folder adds its own in one list, see packages.h.

    // A worker reads LARGE ones: the reader must not touch scene objects or other assets.
    enum Size { SMALL, LARGE };
    template <class T>
    static void addKind(std::string ending, std::function<Ptr<T>(const AssetFile&)> read, Size size = SMALL) {
        if constexpr (requires(T & t, FieldList & f) { t.fields(f); })
            typeOf<T>();  // described here, since two workers could begin with it at once
        add({typeid(T), std::move(ending), std::move(read), size});
    }
    // A type whose fields are the file.
    template <class T> static void addRecord(std::string ending) {
        addKind<T>(std::move(ending), [](const AssetFile& file) { return file.record<T>(); });
    }
    // Named parts of an asset, such as the sprites of an atlas.
    template <class Whole, class T>
    static void addPart(std::function<Ptr<T>(const Ptr<Whole>&, std::string_view name)> find) {
        add({typeid(T), typeid(Whole),
             [find = std::move(find)](const std::shared_ptr<void>& whole, std::string_view name) {
                 return find(std::static_pointer_cast<Whole>(whole), name);
             }});
    }

    // For readers: a mistake that the game can live with. Only `check` hears of it.
    static void noteMistake(const std::string& file, const std::string& message);

    template <class T> using Stored =
        std::conditional_t<std::is_base_of_v<SceneComponent, T>, SceneObject, T>;

private:
    friend void noteReferences(const Type& type, const void* at, const std::string& where);
    struct Kind {
        std::type_index type;
        std::string ending;
        std::function<std::shared_ptr<void>(const AssetFile&)> read;
        Size size;
    };
    struct PartKind {
        std::type_index type, whole;
        std::function<std::shared_ptr<void>(const std::shared_ptr<void>&, std::string_view)> find;
    };
    struct State;
    static State& state();

    static void add(Kind kind);
    static void add(PartKind kind);
    static std::vector<std::string> keysOf(std::type_index type, const std::vector<std::string>& begins);
    static std::shared_ptr<AssetLoad> start(std::type_index type, const std::vector<std::string>& keys);
    static std::shared_ptr<AssetLoad> startFile(const Kind& kind, const AssetFile& file);
    static std::shared_ptr<AssetLoad> startPart(const PartKind& kind, const std::string& path,
                                                const std::vector<std::string>& labels);
    // Runs the reader, or takes what a worker read; an exception is logged and leaves no asset.
    static void end(AssetLoad& load, const std::function<std::shared_ptr<void>()>& read);
    static void finish(AssetLoad& load);  // waits for it
    static bool leadsSomewhere(const AssetReference& reference);
    static void checkAll(std::string_view leaveOut);
};

template <class T> Ptr<T> AssetOperation<T>::result() const {
    if (!_load || !_load->asset()) return {};
    if constexpr (std::is_base_of_v<SceneComponent, T>) {
        if (_load->type() != typeid(SceneObject)) return {};
        T* found = findOn<T>(*static_cast<SceneObject*>(_load->asset().get()));
        return found ? Ptr<T>(std::shared_ptr<T>(_load->asset(), found)) : Ptr<T>();
    } else {
        return _load->type() == typeid(T) ? Ptr<T>(std::static_pointer_cast<T>(_load->asset())) : Ptr<T>();
    }
}

}
