#pragma once
// Two ways for a component or record to name an asset in its file, both written as its key, "Atlas/Gear", or
// with the name of a part, "Atlas/Gear[sword]".
#include "runtime/assets/assets.h"

namespace runtime {

// Loads when asked to. Copies of it, and others with the same text, share one load.
class AssetReference {
public:
    AssetReference() = default;
    explicit AssetReference(std::string id, std::string subObjectName = {})
        : id(std::move(id)), subObjectName(std::move(subObjectName)) {}

    std::string id, subObjectName;

    explicit operator bool() const { return !id.empty(); }  // whether it names anything
    bool operator==(const AssetReference& o) const { return id == o.id && subObjectName == o.subObjectName; }

    template <class T> AssetOperation<T> load() {
        auto known = operation<T>();
        if (known.isValid() && (!known.isDone() || known.result())) return known;
        auto load = Assets::load<T>(toText());
        _load = load.untyped();
        return load;
    }
    // The load that this reference has started; not valid before, after `release`, and for another type.
    template <class T> AssetOperation<T> operation() const {
        return _load && _load->type() == typeid(Assets::Stored<T>) ? AssetOperation<T>(_load)
                                                                   : AssetOperation<T>();
    }
    // What it has loaded; empty when there is none, or of another type.
    template <class T> Ptr<T> asset() const { return operation<T>().result(); }
    // Frees the asset if nobody else holds it.
    void release() { Assets::release(std::exchange(_load, nullptr)); }

    std::string toText() const { return subObjectName.empty() ? id : id + "[" + subObjectName + "]"; }
    static std::optional<AssetReference> fromText(std::string_view text);

private:
    std::shared_ptr<AssetLoad> _load;
};

// Loaded together with whoever holds it:  Asset<Sprite> sprite;  "sprite": "Atlas/Gear[sword]"
template <class T> struct Asset : Ptr<T> {
    using Ptr<T>::Ptr;
    Asset() = default;
    Asset(Ptr<T> asset) : Ptr<T>(std::move(asset)) {}

    std::string toText() const { return Assets::keyOf(*this); }
    // None when there is no such asset.
    static std::optional<Asset> fromText(std::string_view key) {
        if (key.empty()) return Asset();
        auto asset = Assets::get<T>(key);
        return asset ? std::optional<Asset>(asset) : std::nullopt;
    }
};

}
