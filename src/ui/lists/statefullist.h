#pragma once
// A list whose items are copies of several templates, picked by "state":
//
//   "ViewStatefulTemplateListBinder": {"stateProvider": "FromContentScope", "subUITemplates": [
//       {"stateID": "small", "template": "@small"}, {"stateID": "large", "template": "@large"}]}
//
// For an entry without a template a warning is logged, and an empty object stands in.
#include "ui/lists/copylist.h"
#include "ui/view/statetable.h"

namespace Tavik::UI {

class ViewStatefulTemplateListBinder : public DynamicListBinder<MapEntry> {
public:
    // The state of the list counts for the copies that are made from then on; or each entry has its own.
    MEMBER_ENUM(StateProviderMode, int, FromBinderScope, FromContentScope);
    struct StatedTemplate {
        std::string stateID;
        Ref<SceneObject> template_;
        void fields(FieldList& f) { f("stateID", stateID)("template", template_); }
    };

    StateProviderMode stateProvider = StateProviderMode::FromBinderScope;
    std::vector<StatedTemplate> subUITemplates;
    void fields(FieldList& f);

    void monitorProperties() override;

protected:
    void registerTemplates() override;
    void unregisterTemplates() override;
    Ref<SceneObject> getTemplateInstance(int index, const MapEntry& content) override;
    void returnTemplateInstance(SceneObject& instance) override;
    void releaseElements(bool releaseAll) override;
    void handleUpdate(int index, const MapEntry& newValue, const MapEntry& oldValue) override;

private:
    Ref<SceneObject> templateFor(const MapEntry& entry) const;

    StateBinderImpl<Ref<SceneObject>> _stateHandler;
    OrderedMap<std::int32_t, Ref<SceneObject>> _instanceToTemplate;  // by the copy's instance id
};

}
