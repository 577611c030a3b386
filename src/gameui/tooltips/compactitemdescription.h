#pragma once
// Puts a description above a thing, or below it where there is no room, with an arrow that points at it and a
// hole in the veil over it. The description stays between the sides of the parent.
#include "ui/view/binder.h"

namespace Tavik {

class CompactItemDescription : public SceneComponent {
public:
    Ref<RectTransform> contentTransform, pointerTransform;  // the description and the arrow, its children
    Ref<RectTransform> unmaskTransform;                     // the hole
    void fields(FieldList& f);

    void setPosition(const RectTransform& target);
};

// Does so for "targetTransform", a Ref<RectTransform>, at the end of the frame: then all has its size.
class CompactItemDescriptionBinder : public ViewBinder {
public:
    Ref<CompactItemDescription> description;
    void fields(FieldList& f);

    void onCreated() override { takeOwn(description); }
    void monitorProperties() override;

private:
    void aimAt(const Ref<RectTransform>& target);
};

}
