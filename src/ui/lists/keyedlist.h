#pragma once
// Lists whose entries have keys, each of which picks a template. Templates are not hidden here: write them
// inactive.
//
//   "ViewKeyedListBinder": {"subUITemplates": [{"key": "gold, gems", "template": "@currency"}],
//                           "fallbackTemplate": "@item"}
#include "ui/lists/appearing/stagger.h"
#include "ui/lists/copylist.h"

namespace Tavik::UI {

class ViewKeyedListBinder : public DynamicListBinder<KeyedEntry> {
public:
    struct Setting {
        std::string key;  // or several, with commas between them
        Ref<SceneObject> template_;
        void fields(FieldList& f) { f("key", key)("template", template_); }
    };
    void fields(FieldList& f);
    std::vector<Setting> subUITemplates;  // a key that stands twice ends the start with an ArgumentException
    Ref<SceneObject> fallbackTemplate;

    Ref<SceneObject> getOrigin(const SceneObject& instance) const;  // the template of a copy in use

protected:
    void registerTemplates() override;
    void unregisterTemplates() override;
    // Always all of them: another list has other keys.
    void releaseElements(bool releaseAll) override;
    void handleUpdate(int index, const KeyedEntry& newValue, const KeyedEntry& oldValue) override;
    Ref<SceneObject> getTemplateInstance(int index, const KeyedEntry& content) override;
    void returnTemplateInstance(SceneObject& instance) override;

private:
    OrderedMap<std::string, Ref<SceneObject>> _templates;
    OrderedMap<std::int32_t, Ref<SceneObject>> _origins;  // by the copy's instance id
};

// Starts its new items one after the other.
class ViewActivationKeyedListBinder : public ViewKeyedListBinder, public Stagger {
public:
    void fields(FieldList& f);
    void onFrame() override;

protected:
    virtual void deactivate(ZephScope&) {}  // it has to wait
    virtual void start(ZephScope& scope, bool activate) = 0;
    virtual void reset(ZephScope& scope) = 0;  // it goes

    void releaseElements(bool releaseAll) override;
    ZephScope& createSubUI(int index, const KeyedEntry& content) override;
    void removeSubUI(int index) override;
};

// Starting is playing the clip of the item's ClipPlayer; until then it has the pose of that clip's beginning.
class ViewAnimationKeyedListBinder : public ViewActivationKeyedListBinder {
protected:
    void deactivate(ZephScope& scope) override { reset(scope); }
    void start(ZephScope& scope, bool activate) override;
    void reset(ZephScope& scope) override;
};

}
