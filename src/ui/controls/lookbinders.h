/*
 * Declares small components that sit on a scene object and let the element's logic drive its look.
 * Each holds a reference to its target, which may be set in the data or taken from its own object
 * on creation, and flags or values that shape the effect.
 */
#pragma once
// Binders by which a group, a graphic or an image follows "interactable", "alpha" or "color".
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/image.h"
#include "ui/view/binder.h"

namespace Tavik {

class ViewCanvasGroupBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::GroupAlpha> myGroup;
    bool canChangeInteractable = true, canChangeRaycast = true;  // "interactable" drives both
    // Off at first, so "alpha" reaches the group only where the data asks for it.
    bool canChangeAlpha = false;

    void changeInteractable(bool value);
    void changeAlpha(float value) { myGroup->alpha = value; }

    void onCreated() override { takeOwn(myGroup); }
    void monitorProperties() override;
};

class ViewGraphicColorBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Graphic> myGraphic;
    bool applyAlpha = true;  // else the graphic keeps its own

    void changeColor(Color value);

    void onCreated() override { takeOwn(myGraphic); }
    void monitorProperties() override;
};

class ViewGraphicInteractableBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Graphic> myGraphic;
    // Unlike the group's binder, this one leaves the hearing of pointers alone unless told
    // otherwise.
    bool canChangeRaycast = false, canChangeColor = true;
    // These stand in for the graphic's own colour, which is not kept: once a value has come, the
    // graphic shows one of the two.
    Color activeColor, inactiveColor{0.5f, 0.5f, 0.5f};

    void changeInteractable(bool value);

    void onCreated() override { takeOwn(myGraphic); }
    void monitorProperties() override;
};

class ViewImageInteractableBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Image> myImage;
    Asset<Sprite> activeSprite, inactiveSprite;

    void changeInteractable(bool value);

    void onCreated() override { takeOwn(myImage); }
    void monitorProperties() override;
};

}
