#pragma once
// The base of the binders that show "list": an item for each entry, which is an object with a ZephScope bound
// to the entry's properties. Where the items come from is the business of the derived ones:
//
//   copylist.h, keyedlist.h            copies of a template
//   staticlist.h, statickeyedlist.h    children that stand in the file
//   window/                            copies for only what a scroll view shows
//
// A list that arrives while the binder's object is inactive waits for its activation. An item is bound last
// in each step, since what it shows may answer by changing the list.
#include "core/pair.h"
#include "core/schedule/cancel.h"
#include "ui/element/listseq.h"
#include "ui/view/binder.h"

namespace Tavik {

// The entries of a list are maps, or maps with a key that picks their template or child.
using MapEntry = Ptr<PropertyMap>;
using KeyedEntry = ZephEngine::Pair<std::string, Ptr<PropertyMap>>;
using KeyedListSeq = Ptr<IObservableSeq<KeyedEntry>>;

}

namespace Tavik::UI {

class ViewListActivation;

// Stands in for an item that is missing.
struct DummyScope : ZephScope {
    Ptr<PropertyMap> getMap() const { return propertyMap(); }
    static DummyScope& make(std::string name, SceneObject& parent);
};

// An item that is hidden is unbound as well: else its entry's next "enable" would show it again.
void hideItem(ZephScope& item);
void showItem(ZephScope& item, const Ptr<PropertyMap>& map);
// The object's scope, which is added where it has none.
ZephScope& scopeOf(SceneObject& item);

namespace Binder {

template <class T> class ListBinderBase : public ViewBinder {
public:
    using Seq = Ptr<IObservableSeq<T>>;

    void fields(FieldList& f);
    Ref<ViewListActivation> activation;  // where there is one, it makes the items appear

    void onStarted() override;
    void onActivated() override;
    void onDeactivated() override;
    void onAppQuit() override { _isTerminating = true; }
    void onDestroyed() override;
    void monitorProperties() override;

    // The items of the first entries stay, and show the new ones. Ends what is tied to its object by addTo.
    virtual void onSeqChanged(const Seq& seq);
    virtual Ref<ZephScope> getSubUI(int index) { return subUIScope[index]; }
    int itemCount() const { return static_cast<int>(subUIScope.size()); }
    int entryCount() const { return contentSeq ? contentSeq->size() : 0; }

protected:
    virtual void registerTemplates() = 0;
    virtual void unregisterTemplates() = 0;
    virtual void assertValidTemplate(const SceneObject& source);
    virtual Ptr<PropertyMap> getMap(const T& entry);

    // Puts an item for the entry into subUIScope at the index, and takes one out again.
    virtual ZephScope& createSubUI(int index, const T& content) = 0;
    virtual void removeSubUI(int index) = 0;

    virtual void _initializeSeq();
    virtual void releaseElements(bool releaseAll);  // else only those that the list has no entries for

    // One change each, in their order. The list itself may be further on already.
    virtual void handleAdded(int index, const T& value);
    virtual void handleUpdate(int index, const T& newValue, const T& oldValue);
    virtual void handleRemove(int index, const T& oldValue);
    virtual void handleCleared();

    // Shows the entry in the item, through the activation.
    void setPropertyAfterActivate(ZephScope& scope, const T& entry);
    void beginRemove(const Ref<ZephScope>& scope);  // tells the activation
    void removeScope(int index);
    // Gives all items back in the next frame, unless it is active again by then.
    void releaseSoon();

    List<Ref<ZephScope>> subUIScope;  // in the order of the entries
    Seq contentSeq;
    bool pendingInit = false;

private:
    void initializeSeq();
    void unmonitorCurrentSequence();
    void follow(const Change<int, T>& change);

    Registration _changes;
    ZephEngine::TaskCancelAction _release;
    bool _isTerminating = false;
    bool _isInitializing = false, _changedMeanwhile = false;
};

extern template class ListBinderBase<MapEntry>;
extern template class ListBinderBase<KeyedEntry>;

}

using Binder::ListBinderBase;

}
