#pragma once
// Lists of a few items that stand in the file, each in a place of its own: the first child shows the first
// entry, and so on. Children without an entry are hidden.
#include "ui/lists/listbinder.h"

namespace Tavik::UI {

// More entries than children are an error in the log; empty objects stand in.
class ViewStaticListBinder : public ListBinderBase<MapEntry> {
public:
    void fields(FieldList& f);
    bool isReverse = false;  // the last child shows the first entry

protected:
    void registerTemplates() override;
    void unregisterTemplates() override { registeredScope.clear(); }
    ZephScope& createSubUI(int index, const MapEntry& content) override;
    void removeSubUI(int index) override;
    void handleAdded(int index, const MapEntry& value) override;
    void handleRemove(int index, const MapEntry& oldValue) override;

    virtual ZephScope& _createScope(int index);  // the item at that place
    int childCount() const { return static_cast<int>(registeredScope.size()); }
    List<Ref<ZephScope>> registeredScope;

private:
    void resyncContent(int startIndex, bool hasNewEntry);
};

// Entries beyond the children get copies of a template.
class ViewDynamicFallbackStaticListBinder : public ViewStaticListBinder {
public:
    void fields(FieldList& f);
    Ref<SceneObject> subUITemplate;
    bool releaseOnDeactivate = false;  // a list that stays hidden for a frame lets go of its items

    void onDeactivated() override;  // the activation is not told

protected:
    void registerTemplates() override;
    void unregisterTemplates() override;
    ZephScope& _createScope(int index) override;
    void removeSubUI(int index) override;
};

}
