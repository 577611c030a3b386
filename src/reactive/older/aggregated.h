#pragma once
// All elements of a list taken together as one value, such as their sum.
//
//   auto sum = AggregatedSeqExtension::aggregate(*counts, std::plus<double>(), std::minus<double>());
#include <functional>

#include "reactive/older/single.h"
#include "reactive/view.h"

namespace ZephEngine::observable {

// Starts with B{} and always has a value. Without `removeFn` each change reads the whole source again.
template <class A, class B> class AggregatedSeq final : public DerivedView<SingleSeq<B>, int, A> {
public:
    using Fn = std::function<B(const B& sum, const A& item)>;

    AggregatedSeq(Seq<A>& source, Fn addFn, Fn removeFn)
        : _source(source), _add(std::move(addFn)), _remove(std::move(removeFn)) {
        recalculate();
        this->follow(source);
    }

private:
    void handleAdded(const int&, const A& item) override {
        if (!_remove) return recalculate();
        this->setContent(_add(this->content(), item));
    }
    void handleRemoved(const int&, const A& old) override {
        if (!_remove) return recalculate();
        this->setContent(_remove(this->content(), old));
    }
    void handleUpdated(const int&, const A& item, const A& old) override {
        if (!_remove) return recalculate();
        this->setContent(_add(_remove(this->content(), old), item));
    }
    void recalculate() {
        B sum{};
        for (const A& item : *_source) sum = _add(sum, item);
        this->setContent(std::move(sum));
    }

    SourceRef<Seq<A>> _source;
    Fn _add, _remove;
};

namespace AggregatedSeqExtension {
template <class V> Ptr<SingleSeq<V>> aggregate(Seq<V>& source, typename AggregatedSeq<V, V>::Fn addFn,
                                               typename AggregatedSeq<V, V>::Fn removeFn = {}) {
    return makePtr<AggregatedSeq<V, V>>(source, std::move(addFn), std::move(removeFn));
}
}

}
