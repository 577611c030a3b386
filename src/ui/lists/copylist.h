#pragma once
// The usual list: a copy of a template for each entry, below the binder's object. A layout there places them.
//
//   {"name": "cards", "ZephNamespaceScope": {}, "Grid": {"cell": [118, 118]},
//    "ViewListBinder": {"subUITemplate": "@card"}, "kids": [{"use": "UI/Kit/Card", "name": "card"}]}
#include "ui/lists/listbinder.h"

namespace Tavik::UI {

// A copy from the template's pool, or none; and one in the middle of its new parent, upright and at full
// size.
Ref<SceneObject> takeCopy(const Ref<SceneObject>& source);
void adoptCopy(SceneObject& copy, SceneObject& list);
// The last thing that a list does with a template.
void letGoOfTemplate(const Ref<SceneObject>& source, SceneComponent& list);

namespace Binder {

template <class T> class DynamicListBinder : public ListBinderBase<T> {
public:
    void fields(FieldList& f);
    bool releaseOnDeactivate = false;  // a list that stays hidden for a frame gives its copies back
    bool startInFront = false;         // the copies stand before the children of the file, not behind them
    bool reverseSiblingOrder = false;

    void onCreated() override;
    void onDeactivated() override;

protected:
    // Where it gives none, an empty object stands in and a warning is logged.
    virtual Ref<SceneObject> getTemplateInstance(int index, const T& content) = 0;
    // The same as a routine of one step.
    virtual Routine getTemplateInstanceAsync(int index, const T& content, Callback<Ref<SceneObject>> take);
    virtual void returnTemplateInstance(SceneObject& instance) = 0;

    ZephScope& createSubUI(int index, const T& content) override;
    void removeSubUI(int index) override;

    int startingIndex = 0;  // of the first copy among the children
};

extern template class DynamicListBinder<MapEntry>;
extern template class DynamicListBinder<KeyedEntry>;

}

using Binder::DynamicListBinder;

class ViewListBinder : public DynamicListBinder<MapEntry> {
public:
    void fields(FieldList& f);
    Ref<SceneObject> subUITemplate;  // is hidden where it is a child of the list

protected:
    void registerTemplates() override;
    void unregisterTemplates() override;
    Ref<SceneObject> getTemplateInstance(int index, const MapEntry& content) override;
    void returnTemplateInstance(SceneObject& instance) override;
};

}
