#pragma once
// The table of one record type: its rows by key, in the order of the file.
//
// Whoever reads a table compiles what stands here, so loading is ordinary code in infomanager.cpp. The little
// of it that needs the type of the rows is compiled where the table is listed.
#include "data/table/configinfo.h"
#include "data/table/sources/configinfosource.h"

namespace Tavik {

// A row as everybody shares it. Empty when there is none; using it then throws.
template <class TValue> using Info = Ptr<const TValue>;

// What all tables have in common, whatever their rows.
class IConfigInfoManager {
public:
    virtual ~IConfigInfoManager() = default;
    // True when the rows are in; a failure leaves the table empty.
    Future<bool> loadConfigFuture() const { return _loading.future(); }
    const runtime::Type* rowType() const { return _rowType; }  // none before loadConfig

protected:
    // Runs once, when the rows are in.
    virtual void onLoadComplete() {}

    using SetRows = void (*)(IConfigInfoManager& table, const ConfigInfoRows& loaded);
    Future<bool> load(IConfigInfoSource& source, const runtime::Type& rowType,
                      const Ptr<GetConfigInfoParam>& param, SetRows setRows);
    bool acceptInfos();  // once; false, and an error in the log, from then on
    void logMissing(const std::string& key) const;

private:
    std::string className() const;

    Promise<bool> _loading;
    const runtime::Type* _rowType = nullptr;
    bool _isSet = false;
};

// The key as it is, but a row without one throws.
template <class TKey> TKey requireKey(TKey key) {
    if (std::is_same_v<TKey, std::string> && key == TKey()) throw ArgumentNullException("key");
    return key;
}

// Throws for a text that is no key.
template <class TKey> TKey keyFromText(const std::string& text) {
    std::optional<TKey> key;
    if constexpr (std::is_same_v<TKey, std::string>)
        key = text;
    else if constexpr (std::is_integral_v<TKey>)
        key = parseNumber<TKey>(text);
    else
        key = TKey::fromText(text);
    if (!key) throw FormatException("\"" + text + "\" is no " + std::string(typeName<TKey>()));
    return *key;
}

// Lookups never throw. Before the table has loaded they find nothing.
template <class TKey, class TValue> class ConfigInfoManager : public IConfigInfoManager {
public:
    // The row with that key; an empty one, and an error in the log, when there is none.
    const Info<TValue>& get(const TKey& key) const {
        if (const int* place = _places.find(key)) return _values[*place];
        logMissing(toText(key));
        static const Info<TValue> none;
        return none;
    }
    bool containsKey(const TKey& key) const { return _places.contains(key); }
    bool tryGetValue(const TKey& key, Info<TValue>& value) const {
        const int* place = _places.find(key);
        value = place ? _values[*place] : Info<TValue>();
        return place;
    }

    int count() const { return _places.size(); }
    const List<Info<TValue>>& values() const { return _values; }
    // The same with their keys: for (auto [key, info] : table.infos())
    auto infos() const {
        struct Infos {
            const ConfigInfoManager& table;
            auto begin() const { return Row{table._places.begin(), table._values.data()}; }
            auto end() const { return Row{table._places.end(), nullptr}; }
        };
        return Infos{*this};
    }

    // Each row under its own key, or under the text that stands for it in `keys`. Accepted once.
    void setInfos(List<Info<TValue>> infos, const List<std::string>& keys = {}) {
        OrderedMap<TKey, int> places;
        for (int i = 0; i < std::ssize(infos); ++i)
            places.add(keys.empty() ? requireKey(TValue::keyOf(*infos[i])) : keyFromText<TKey>(keys[i]), i);
        if (!acceptInfos()) return;
        _places = std::move(places);
        _values = std::move(infos);
    }

    // Called once.
    Future<bool> loadConfig(IConfigInfoSource& source, const Ptr<GetConfigInfoParam>& param) {
        return load(source, runtime::typeOf<TValue>(), param,
                    [](IConfigInfoManager& table, const ConfigInfoRows& loaded) {
                        List<Info<TValue>> infos(loaded.rows.size());
                        for (std::size_t i = 0; i < infos.size(); ++i)
                            infos[i] = std::static_pointer_cast<const TValue>(loaded.rows[i]);
                        static_cast<ConfigInfoManager&>(table).setInfos(std::move(infos), loaded.keys);
                    });
    }

protected:
    // For onLoadComplete only: the last moment at which a row may be changed.
    void finishInfos(void (*finish)(TValue& row)) {
        for (auto& info : _values) finish(const_cast<TValue&>(*info));
    }

private:
    // A row that infos() has come to.
    struct Row {
        decltype(std::declval<const OrderedMap<TKey, int>&>().begin()) place;
        const Info<TValue>* info;

        std::pair<const TKey&, const Info<TValue>&> operator*() const { return {(*place).key, *info}; }
        void operator++() { ++place, ++info; }
        bool operator==(const Row& other) const { return place == other.place; }
    };

    OrderedMap<TKey, int> _places;  // by key, in _values
    List<Info<TValue>> _values;
};

}
