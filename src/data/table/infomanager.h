#pragma once
// The table of one record type: its rows by key, in the order of the file.
#include <functional>

#include "data/table/configinfosource.h"

namespace Tavik {

// A row as everybody shares it. Empty when there is none; using it then throws.
template <class TValue> using Info = Ptr<const TValue>;

// Lookups never throw. Before the table has loaded they find nothing.
template <class TKey, class TValue> class InfoManager {
public:
    using Infos = OrderedMap<TKey, Info<TValue>>;

    virtual ~InfoManager() = default;

    // The row with that key; an empty one, and an error in the log, when there is none.
    const Info<TValue>& get(const TKey& key) const {
        static const Info<TValue> none;
        const Info<TValue>* found = _infos.find(key);
        if (!found) LogUtil::logError("Key not found in " + className() + ": " + toText(key));
        return found ? *found : none;
    }
    bool containsKey(const TKey& key) const { return _infos.contains(key); }
    bool tryGetValue(const TKey& key, Info<TValue>& value) const {
        const Info<TValue>* found = _infos.find(key);
        value = found ? *found : Info<TValue>();
        return found;
    }

    int count() const { return _infos.size(); }
    const Infos& infos() const { return _infos; }  // for (auto [key, info] : table.infos())
    const List<Info<TValue>>& values() const { return _values; }

    // Accepted once; later rows are logged and dropped.
    void setInfos(Infos infos) {
        if (_isSet) return LogUtil::logError("Infos already set: " + className());
        _isSet = true;
        _infos = std::move(infos);
        _values = _infos.values();
    }

protected:
    // As messages name the table: "Manager" for a record's own one.
    std::string className() const {
        std::string name = typeName(typeid(*this));
        return name.starts_with("ConfigInfoManager<") ? "ConfigInfoManager`2"
                                                      : name.substr(0, name.find('<'));
    }

private:
    Infos _infos;
    List<Info<TValue>> _values;
    bool _isSet = false;
};

// A table as those see it who load, compile or check all of them.
class IConfigInfoManager {
public:
    virtual ~IConfigInfoManager() = default;
    // Called once. True when the rows are in; a failure leaves the table empty.
    virtual Future<bool> loadConfig(IConfigInfoSource& source, const Ptr<GetConfigInfoParam>& param) = 0;

    virtual const runtime::Type& listType() const = 0;  // of all rows: a list of Ptr
    virtual std::string keyText(const void* row) const = 0;
};

// The form that every table has: it can be loaded, and a record's own Manager builds its indices from here.
template <class TKey, class TValue> class ConfigInfoManager : public InfoManager<TKey, TValue>,
                                                              public IConfigInfoManager {
public:
    using typename InfoManager<TKey, TValue>::Infos;

    Future<bool> loadConfig(IConfigInfoSource& source, const Ptr<GetConfigInfoParam>& param) override {
        auto loading = source.getConfigInfo<TValue>(param);
        _loading.completeWith(futures::tryMap(loading, [this](const Infos& infos) {
            this->setInfos(processLoadedInfos(infos));
            onLoadComplete();
            return true;
        }));
        return loadConfigFuture();
    }
    Future<bool> loadConfigFuture() const { return _loading.future(); }

    const runtime::Type& listType() const override { return runtime::typeOf<List<Ptr<TValue>>>(); }
    std::string keyText(const void* row) const override {
        return toText(TValue::keyOf(*static_cast<const TValue*>(row)));
    }

protected:
    // Gives the rows to keep, for a table that files them under other keys.
    virtual Infos processLoadedInfos(Infos infos) { return infos; }
    // Runs once, when the rows are in.
    virtual void onLoadComplete() {}

    // For onLoadComplete only: the last moment at which a row may be changed.
    void finishInfos(const std::function<void(TValue&)>& finish) {
        for (auto& info : this->values()) finish(const_cast<TValue&>(*info));
    }

private:
    Promise<bool> _loading;
};

}
