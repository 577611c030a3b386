#pragma once
// Lists whose items stand in the file and are picked by name: an entry is shown by the child that is called
// like its key, wherever that stands. For a key without a child a warning is logged and an empty object
// stands in. Entries with one key share their child.
#include "ui/lists/listbinder.h"

namespace Tavik::UI {

class ViewStaticKeyedListBinder : public ListBinderBase<KeyedEntry> {
public:
    using DummyScope = UI::DummyScope;

    void fields(FieldList& f);
    std::vector<Ref<SceneObject>> ignoreList;  // children that are no items; nor are inactive ones

protected:
    void registerTemplates() override;
    void unregisterTemplates() override { lookup.clear(); }
    // Hides the child. Throws ArgumentException for the second of one name.
    ZephScope& registerTemplate(SceneObject& child);
    ZephScope& makeDummy(const std::string& name);

    void _initializeSeq() override;
    void releaseElements(bool releaseAll) override;
    ZephScope& createSubUI(int index, const KeyedEntry& content) override;
    void removeSubUI(int index) override;
    void handleUpdate(int index, const KeyedEntry& newValue, const KeyedEntry& oldValue) override;
    void handleRemove(int index, const KeyedEntry& oldValue) override;
    void handleCleared() override;

    OrderedMap<std::string, Ref<ZephScope>> lookup;  // its items; subUIScope stays empty
};

// Is handed its children later, as a std::vector<Ref<SceneObject>> under "listRegisterTemplates".
class ViewAsyncStaticKeyedListBinder : public ViewStaticKeyedListBinder {
public:
    void fields(FieldList& f);
    bool includeLocalChildren = false;

    void monitorProperties() override;
    void registerTemplates(const std::vector<Ref<SceneObject>>& templates);
    // Takes the place of an empty object of its name, and shows its entry. Nothing where the name is taken.
    void addTemplate(SceneObject& child);

protected:
    void registerTemplates() override;
};

}
