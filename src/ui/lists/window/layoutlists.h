#pragma once
// Long lists that stand in a row or column beside other things, which move on as the list grows. Every such
// list gives its box its length by itself; these two also place their copies anew with each entry that comes
// or goes.
#include "ui/lists/window/gridlist.h"
#include "ui/lists/window/linelist.h"

namespace Tavik::UI {

template <class WindowList> class InLayoutGroup : public WindowList {
protected:
    void handleAdded(int index, const MapEntry& value) override {
        WindowList::handleAdded(index, value);
        this->setLayoutDirty();
    }
    void handleRemove(int index, const MapEntry& oldValue) override {
        WindowList::handleRemove(index, oldValue);
        this->setLayoutDirty();
    }
    void handleCleared() override {
        WindowList::handleCleared();
        this->setLayoutDirty();
    }
};

class ViewInfiniteListLayoutGroupBinder : public InLayoutGroup<ViewInfiniteListBinder> {};
class ViewInfiniteGridListLayoutGroupBinder : public InLayoutGroup<ViewInfiniteGridListBinder> {};

}
