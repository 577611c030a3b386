#pragma once
// An observable list in the order of a key that is computed from each element.
//
//   auto byId = Observable::SortedSeqExtension::sortBy(*heroes, [](auto& hero) { return hero->id; });
#include "reactive/observable/seq.h"
#include "reactive/older/sorted.h"

namespace Tavik {

template <class SK, class V> class SortedVoSeq final
    : public ZephEngine::observable::SortedView<IObservableSeq<V>, SK, V> {
public:
    using ZephEngine::observable::SortedView<IObservableSeq<V>, SK, V>::SortedView;

private:
    void handleCleared() override {
        this->_keys.clear();
        this->clearAll();
    }
};

// The engine's lists have an extension of the same name.
namespace Observable::SortedSeqExtension {

template <class V, class Fn> auto sortBy(IObservableSeq<V>& source, Fn sortKey, bool ascending = true) {
    using SK = std::decay_t<std::invoke_result_t<Fn&, const V&>>;
    return makePtr<SortedVoSeq<SK, V>>(source, std::move(sortKey), ascending);
}

}

}
