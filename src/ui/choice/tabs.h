#pragma once
// A strip of tabs, one for each key and in the order of the keys, of which one is selected. Its view is a
// list.
//
//   TabsGroupElement<Page> tabs{*this, "tabs"};
//   tabs.setSequence({Page::Gear, Page::Items});
//   tabs.setOnTabClick([this](Page page) { show(page); });
//   tabs.select(Page::Gear);
#include "reactive/observable/indexed.h"
#include "reactive/observable/sorted.h"
#include "ui/choice/selectiontoggler.h"
#include "ui/element/livesequence.h"
#include "ui/element/states.h"

namespace Tavik {

// E is a button that is an ISelectableElement too.
template <class T, class E> class TabsGroupElementBase : public UIElement {
public:
    using UIElement::UIElement;

    // Keys that come or go later bring their tabs along. None is selected at first.
    void setSequence(const Ptr<IObservableSeq<T>>& tabs) {
        toggler.clear();
        auto keys = ObservableExtension::indexBy(*tabs, [](const T& key) { return key; });
        tapMap =
            ValueMappedMapExtension::mapValue(*keys, [this](const T& key) { return CreateElement(key); });
        _removals = tapMap->onRemoved()->register_([this](const T&, const Ptr<E>& tab) {
            if (toggler.current() == tab.get()) toggler.clear();
        });
        using Row = Pair<T, Ptr<E>>;
        auto sorted =
            Observable::SortedSeqExtension::sortBy(*tapMap->pairs(), [](const Row& row) { return row.a; });
        seq.setSequence(MappedVoSeqExtension::map(*sorted, [](const Row& row) { return row.b; }));
    }
    void setSequence(std::initializer_list<T> tabs) { setSequence(makePtr<VoSeq<T>>(List<T>(tabs))); }

    // A click tells it where the selection changes, `select` always.
    void setOnTabClick(Callback<T> action) { onClickTab = std::move(action); }
    // Throws KeyNotFoundException for a key without a tab.
    void select(const T& key) {
        if (!tapMap) return LogUtil::logError("Seq not set");
        toggler.select(tapMap->get(key).get());
        if (onClickTab) onClickTab(key);
    }
    // By its place in the strip; none beyond the last.
    E* tryGetElement(int index) const { return index < seq.Count() ? seq[index].get() : nullptr; }

    Ptr<E> CreateElement(const T& key) {
        auto tab = makePtr<E>();
        tab->setLeftClick([this, key, clicked = tab.get()] {
            if (toggler.select(clicked) && onClickTab) onClickTab(key);
        });
        return tab;
    }

    // The view may hold the list, and so the tabs, for longer than the strip lasts.
    ~TabsGroupElementBase() override {
        for (auto& tab : seq) tab->setLeftClick(nullptr);
        seq.setSequence(nullptr);
    }

    UISequence<E> seq{*this, ""};
    Ptr<IObservableMap<T, Ptr<E>>> tapMap;
    SelectionToggler<E> toggler;
    Callback<T> onClickTab;

private:
    Registration _removals;
};

// The plain tab, whose state is "active" or "inactive".
class TabButtonElement : public StateButtonElement<ActiveInactiveState>, public ISelectableElement {
public:
    TabButtonElement() { TabButtonElement::setIsSelected(false); }
    void setIsSelected(bool value) override {
        setCurrentState(value ? ActiveInactiveState::active : ActiveInactiveState::inactive);
        if (value) selectElement();
    }

    // They share the button's properties.
    StateControlElement<ActiveInactiveState> background{*this, ""}, text{*this, ""};
};

template <class T> struct TabsGroupElement : TabsGroupElementBase<T, TabButtonElement> {
    using TabButtonElement = Tavik::TabButtonElement;
    using TabsGroupElementBase<T, TabButtonElement>::TabsGroupElementBase;
};

}
