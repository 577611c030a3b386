#pragma once
// A list on a screen that follows an observable list of elements, such as a view of the player's gear. Each
// element is the root of its own properties. For lists that are filled by hand: sequence.h.
//
//   UISequence<GearCard> cards{*this, "cards"};
//   auto toCard = [](auto& piece) { return makePtr<GearCard>(piece); };
//   cards.setSequence(MappedVoSeqExtension::map(*gear, toCard));
#include "reactive/observable/mapped.h"
#include "ui/element/listseq.h"

namespace Tavik {

template <class T> class UISequence : public UISequenceBase<Ptr<T>> {
public:
    using UISequenceBase<Ptr<T>>::UISequenceBase;

    // The view begins anew, also for the same list. None shows no entries.
    void setSequence(Ptr<IObservableSeq<Ptr<T>>> seq) override {
        this->sequence = seq;
        auto mapOf = [](const Ptr<T>& element) { return element->map(); };
        this->setProperty("list", seq ? MappedVoSeqExtension::map(*seq, mapOf) : ListSeq());
    }
};

}
