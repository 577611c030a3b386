/*
 * Presents a list or map of Ptr<A> as one of Ptr<B>, with no contents of its own. Reads go
 * straight to the source and cast what they get, while changes come in through the handlers, which
 * lead to pass() and from there to the view's own listeners. An element of the wrong type
 * therefore still counts in size() and keys(), and throws only once it is read or told.
 */
#pragma once
// A list or map under a more specific element type. Nothing is copied: each element is cast when it is read
// or told, and throws InvalidCastException when it is something else. What is missing stays missing.
//
//   auto currencies = CastedMapExtension::castToCovariant<CurrencyItem>(*items);
#include "reactive/older/map.h"

namespace ZephEngine::observable {

template <class B, class A> Ptr<B> castElement(const Ptr<A>& element) {
    auto cast = castPtr<B>(element);
    // The cast gives null both for a null element and for a wrong type, so the element itself is
    // checked to tell the two apart.
    if (element && !cast) throw InvalidCastException(formatText("This element is no {0}.", typeName<B>()));
    return cast;
}

// `Face` is a list or map of Ptr<B>.
template <class Face, class K, class A, class B> class CastedView : public DerivedView<Face, K, Ptr<A>> {
private:
    void handleAdded(const K& key, const Ptr<A>& value) override {
        pass({ChangeKind::Added, key}, value, {});
    }
    void handleRemoved(const K& key, const Ptr<A>& old) override {
        pass({ChangeKind::Removed, key}, {}, old);
    }
    void handleUpdated(const K& key, const Ptr<A>& value, const Ptr<A>& old) override {
        pass({ChangeKind::Updated, key}, value, old);
    }
    void pass(Change<K, Ptr<B>> change, const Ptr<A>& value, const Ptr<A>& old) {
        // With nobody listening the cast is skipped, so a wrong element does not throw here.
        if (this->isObserved()) {
            change.value = castElement<B>(value);
            change.old = castElement<B>(old);
        }
        // Called even when nobody listens, with both values left null: in a map, tell() also
        // counts the additions and removals that end a walk.
        this->tell(std::move(change));
    }
};

template <class A, class B> class CastedSeqCovariant final : public CastedView<Seq<Ptr<B>>, int, A, B> {
public:
    explicit CastedSeqCovariant(Seq<Ptr<A>>& source) : _source(source) { this->follow(source); }

    int size() const override { return _source->size(); }
    Ptr<B> operator[](int index) const override { return castElement<B>((*_source)[index]); }

private:
    SourceRef<Seq<Ptr<A>>> _source;
};

namespace CastedSeqExtension {
template <class B, class A> Ptr<Seq<Ptr<B>>> castToCovariant(Seq<Ptr<A>>& source) {
    return makePtr<CastedSeqCovariant<A, B>>(source);
}
}

template <class K, class A, class B> class CastedMapCovariant final
    : public CastedView<Map<K, Ptr<B>>, K, A, B> {
public:
    explicit CastedMapCovariant(Map<K, Ptr<A>>& source) : _source(source) { this->follow(source); }

    int size() const override { return _source->size(); }
    bool contains(const K& key) const override { return _source->contains(key); }
    Ptr<B> get(const K& key) const override { return castElement<B>(_source->get(key)); }
    std::vector<K> keys() const override { return _source->keys(); }
    Ptr<Seq<Ptr<B>>> values() override {
        // This is a second cast view, laid over the source map's own values(), so it follows that
        // list and not this map.
        return obtainShared(_values,
                            [this] { return CastedSeqExtension::castToCovariant<B>(*_source->values()); });
    }

private:
    SourceRef<Map<K, Ptr<A>>> _source;
    std::weak_ptr<Seq<Ptr<B>>> _values;
};

namespace CastedMapExtension {
// B stands first so that a caller names it alone; K and A are deduced from the source.
template <class B, class K, class A> Ptr<Map<K, Ptr<B>>> castToCovariant(Map<K, Ptr<A>>& source) {
    return makePtr<CastedMapCovariant<K, A, B>>(source);
}
}

}
