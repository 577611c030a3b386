#pragma once
// A list that the player swipes through, with one entry in focus.
//
//   CarouselElement<ChapterCard> chapters{*this, "chapters", true};
//   chapters.sequence->add(makePtr<ChapterCard>());
//   chapters.setSelectionFocusedCallback([this](const Ptr<ChapterCard>& card) { ... });
#include "ui/choice/selectionchange.h"
#include "ui/element/livesequence.h"

namespace Tavik {

template <class T> class CarouselElement : public UISequence<T> {
public:
    // With `useDefaultSeq` it has a list of its own; else it is given one by setSequence.
    CarouselElement(UIElement::Parent parent, std::string_view path, bool useDefaultSeq = false)
        : UISequence<T>(parent, path) {
        if (useDefaultSeq) initDefaultSequence();
        setBinderSelectionProperty(0);
        this->template setCallback<int>("carouselItemSelectedCallback",
                                        {this, &CarouselElement::onBinderSelectionChanged});
    }
    explicit CarouselElement(bool useDefaultSeq = false) : CarouselElement({}, {}, useDefaultSeq) {}

    void initDefaultSequence() {
        sequence = makePtr<VoSeq<Ptr<T>>>();
        this->setSequence(sequence);
    }

    int selectedIndex() const {
        return this->template getProperty<ElementSelectionChangesParam>(SELECTION).selectionIndex;
    }
    // The view scrolls there; the callback is not told. Here and below, an index outside is ignored.
    void setSelectionToIndex(int index) { moveFocus(index, true); }
    // The player has settled on an entry, perhaps the same again.
    void onBinderSelectionChanged(const Sender&, int contentIdx) {
        if (moveFocus(contentIdx, false) && _onSelectionFocused) _onSelectionFocused(Ptr<T>(selectedElement));
    }
    void setSelectionFocusedCallback(Callback<Ptr<T>> action) { _onSelectionFocused = std::move(action); }
    void setBinderSelectionProperty(int newSelectionIdx, bool invokeBinderChanges = true) {
        this->setProperty(
            SELECTION, ElementSelectionChangesParam{newSelectionIdx, selectedIndex(), invokeBinderChanges});
    }

    Ptr<VoSeq<Ptr<T>>> sequence;                      // its own list, where it has one
    Ptr<T> selectedElement, previousSelectedElement;  // none until the first selection

private:
    static constexpr std::string_view SELECTION = "carouselSelectionIndex";

    bool moveFocus(int index, bool scrolls) {
        if (index < 0 || index >= this->Count()) return false;
        Ptr<T> entry = (*this)[index];
        setBinderSelectionProperty(index, scrolls);
        if (entry != selectedElement) previousSelectedElement = std::exchange(selectedElement, entry);
        return true;
    }

    Callback<Ptr<T>> _onSelectionFocused;
};

}
