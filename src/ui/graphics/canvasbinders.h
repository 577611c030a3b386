#pragma once
// Binders that hand one property on to one setting of the canvas.
#include <any>

#include "runtime/canvas/canvas.h"
#include "ui/graphics/fillbinder.h"

namespace Tavik {

// "canvas_enable", "canvas_sortingOrder" and "canvas_sortingLayer". A page has one, so that it is not drawn
// below a popup that fills the screen.
class ViewCanvasBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    void onCreated() override { takeOwn(_canvas); }
    void monitorProperties() override;

private:
    Ref<runtime::Canvas> _canvas;
};

// "raycastTarget": whether they stop pointers.
class RayCastTargetBinder : public ViewBinder {
public:
    std::vector<Ref<runtime::Graphic>> graphics;
    void fields(FieldList& f);
    void monitorProperties() override;
};

// "setSiblingIndex"
class ViewSiblingIndexBinder : public ViewBinder {
public:
    void monitorProperties() override;
};

// "enable" switches a part of the canvas on its object, and leaves the object itself alone.
class ViewBehaviorBinder : public ViewBinder {
public:
    bool canBeDisabled = true;  // else, and without such a part, it is a plain binder
    void fields(FieldList& f);
    void onCreated() override;
    void monitorProperties() override;

private:
    Ref<runtime::CanvasPart> _behaviour;
};

// The filling of a bar that also follows "color".
class ViewSlicedFillImageColorBinder : public UI::ViewSlicedFilledImageBinder {
public:
    bool canChangeColor = true;
    void fields(FieldList& f);
    void monitorProperties() override;

    Color color() const { return myImage->color; }
    void setColor(Color color) { myImage->color = color; }
};

// A name and its value: a float, an int, a bool, or a Color, which also holds any four numbers.
using MaterialParameter = std::pair<std::string, std::any>;

// "singleMaterialParameter"
class ViewMaterialBinder : public ViewBinder {
public:
    Asset<Material> myMaterial;  // none: the graphic beside it gets a copy of its own
    bool canChangeParameter = false;
    void fields(FieldList& f);
    void onCreated() override;
    void monitorProperties() override;

private:
    void changeParameter(const MaterialParameter& parameter);
};

}
