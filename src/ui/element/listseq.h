#pragma once
// What stands under "list": the properties of each entry, in their order. For both sides.
#include "reactive/observable/seq.h"
#include "ui/element/element.h"

namespace Tavik {

using PropertyMapSeq = IObservableSeq<Ptr<PropertyMap>>;
using ListSeq = Ptr<PropertyMapSeq>;
extern template class IObservableSeq<Ptr<PropertyMap>>;
extern template class VoSeq<Ptr<PropertyMap>>;

// An element that stands for an observable list. It counts as empty until it is given one.
template <class T> class UISequenceBase : public UIElement {
public:
    using UIElement::UIElement;

    virtual void setSequence(Ptr<IObservableSeq<T>> seq) { sequence = std::move(seq); }
    int Count() const { return sequence ? sequence->size() : 0; }
    const T& operator[](int index) const { return (*sequence)[index]; }
    auto begin() const { return items().begin(); }
    auto end() const { return items().end(); }

    Ptr<IObservableSeq<T>> sequence;

private:
    const IObservableSeq<T>& items() const {
        static const IObservableSeq<T>& NONE = *new VoSeq<T>;
        return sequence ? *sequence : NONE;
    }
};
extern template class UISequenceBase<Ptr<PropertyMap>>;

}
