#pragma once
// A list whose elements are computed from those of a source, each one once: when it arrives or is replaced.
//
//   auto counts = MappedSeqExtension::map(*items, [](const Ptr<Item>& item) { return item->count; });
#include <functional>

#include "reactive/older/seq.h"
#include "reactive/view.h"

namespace ZephEngine::observable {

// An element that others move keeps what was computed with its old position.
template <class Face, class A, class B> class MappedView : public DerivedView<Face, int, A> {
public:
    using MapFn = std::function<B(int index, const A& item)>;

    template <class Source> MappedView(Source& source, MapFn mapFn) : _map(std::move(mapFn)) {
        for (int i = 0; i < source.size(); ++i) handleAdded(i, source[i]);
        this->follow(source);
    }

private:
    void handleAdded(const int& index, const A& item) override { this->insert(index, _map(index, item)); }
    void handleRemoved(const int& index, const A&) override { this->removeAt(index); }
    void handleUpdated(const int& index, const A& item, const A&) override {
        this->update(index, _map(index, item));
    }

    MapFn _map;
};

template <class A, class B> using MappedSeq = MappedView<SeqMutation<B>, A, B>;

namespace MappedSeqExtension {
template <class A, class Fn> auto map(Seq<A>& source, Fn mapFn) {
    using B = std::decay_t<std::invoke_result_t<Fn&, const A&>>;
    auto ofItem = [mapFn = std::move(mapFn)](int, const A& item) { return mapFn(item); };
    return Ptr<Seq<B>>(makePtr<MappedSeq<A, B>>(source, std::move(ofItem)));
}
}

}
