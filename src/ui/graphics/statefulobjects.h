#pragma once
// Colours and pictures by state, for components that hold them and tell them their state: unlike the binders
// of stateful.h they follow no property, and so cost a long list nothing.
//
//   "VoStatefulUIImage": {"sprites": {"1": "Atlas/Boxes[gray]", "2, 3": "Atlas/Boxes[green]"}}
#include "ui/graphics/statefullooks.h"

namespace Tavik {

class VoStatefulUIObjectBase : public SceneComponent {
public:
    virtual void doChangeState(const std::string& state) = 0;
};
using StatefulObjects = std::vector<Ref<VoStatefulUIObjectBase>>;

// An unlisted state shows the fallback, and leaves a hidden graphic hidden.
class VoStatefulUIColor : public VoStatefulUIObjectBase {
public:
    Ref<runtime::Graphic> myGraphic;  // none: the image of its own object
    OrderedMap<std::string, Color> colors;
    Color fallback;
    StatefulObjects subStatefulUIObjects;  // are told first
    void fields(FieldList& f);

    void doChangeState(const std::string& state) override;
};

// An unlisted state shows the fallback, or else nothing.
class VoStatefulUIImage : public VoStatefulUIObjectBase {
public:
    Ref<runtime::Image> myImage;  // none: that of its own object
    OrderedMap<std::string, Asset<Sprite>> sprites;
    Asset<Sprite> fallback;
    StatefulObjects subStatefulUIObjects;  // are told first
    void fields(FieldList& f);

    void doChangeState(const std::string& state) override;
};

// Tells several of them one state.
class VoStatefulGroup : public SceneComponent {
public:
    StatefulObjects subStatefulUIObjects;
    void fields(FieldList& f);

    void doChangeState(const std::string& state) { updateSubUIState(state); }
    void updateSubUIState(const std::string& state);
};

// The same with "state".
class VoStatefulGroupBinder : public StatefulBinderBase {
public:
    std::vector<Ref<ViewStatefulImageBinder>> images;
    StatefulObjects subStatefulUIObjects;
    void fields(FieldList& f);

    void doChangeState(const std::string& state) override;
};

}
