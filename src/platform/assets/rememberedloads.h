#pragma once
// Loads by name, each of them done once. One that brings nothing fails, and is forgotten: the next who asks
// for the name tries again.
#include "core/names.h"

namespace Tavik {

template <class T> class RememberedLoads {
public:
    // `load` begins one when there is none; `complaint` tells what is wrong when it brings nothing.
    template <class Load>
    Future<Ptr<T>> obtain(const std::string& name, const std::string& complaint, Load load) {
        if (auto* known = _loads.find(name)) return *known;
        auto begun = futures::tryMap(load(), [this, name, complaint](const Ptr<T>& loaded) {
            if (loaded) return loaded;
            _loads.remove(name);
            throw Exception(complaint);
        });
        if (!begun.isFailure()) _loads.add(name, begun);
        return futures::logFailureError(begun, complaint, false);
    }

    // Remembers what needed no load. False, and nothing changes, when the name is taken.
    bool adopt(const std::string& name, const Ptr<T>& asset) {
        if (_loads.contains(name)) return false;
        _loads.add(name, futures::success(asset));
        return true;
    }

    // What `find` makes of the first asset for which it gives anything.
    template <class Find> auto firstOf(Find find) const {
        for (auto [name, load] : _loads)
            if (load.isSuccess())
                if (auto found = find(load.value())) return found;
        return decltype(find(std::declval<const Ptr<T>&>())){};
    }

private:
    OrderedMap<std::string, Future<Ptr<T>>> _loads;
};

}
