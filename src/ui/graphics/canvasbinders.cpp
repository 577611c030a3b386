/*
 * Ties named properties to small setters for parts of the canvas. The flags and parts are looked
 * at when monitorProperties runs, so a flag changed later waits for the next binding.
 * ViewBehaviorBinder and ViewMaterialBinder first prepare in onCreated what their setters use.
 */
#include "ui/graphics/canvasbinders.h"

namespace Tavik {

void ViewCanvasBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("canvas", _canvas);
}

void ViewCanvasBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (!_canvas) return;
    monitor<bool>("canvas_enable", [this](bool isOn) { _canvas->setEnabled(isOn); });
    monitor<int>("canvas_sortingOrder", [this](int order) { _canvas->order = order; });
    monitor<std::string>("canvas_sortingLayer",
                         [this](const std::string& name) { _canvas->sortingLayer.name = name; });
}

void RayCastTargetBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("graphics", graphics);
}

void RayCastTargetBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor<bool>("raycastTarget", [this](bool stops) {
        for (auto& graphic : graphics)
            if (graphic) graphic->raycastTarget = stops;
    });
}

void ViewSiblingIndexBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor<int>("setSiblingIndex", [this](int index) { object().setSiblingIndex(index); });
}

void ViewBehaviorBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("canBeDisabled", canBeDisabled);
}

void ViewBehaviorBinder::onCreated() {
    takeOwn(_behaviour);
    // The setter for "enable" uses the part unchecked, so without one the flag must be off before
    // properties are bound.
    if (!_behaviour) canBeDisabled = false;
}

void ViewBehaviorBinder::monitorProperties() {
    // The base's properties are bound only in the plain case; otherwise "enable" is the one
    // property bound here.
    if (!canBeDisabled) return ViewBinder::monitorProperties();
    monitor<bool>("enable", [this](bool isOn) { _behaviour->setEnabled(isOn); });
}

void ViewSlicedFillImageColorBinder::fields(FieldList& f) {
    ViewSlicedFilledImageBinder::fields(f);
    f("canChangeColor", canChangeColor);
}

void ViewSlicedFillImageColorBinder::monitorProperties() {
    ViewSlicedFilledImageBinder::monitorProperties();
    if (canChangeColor) monitor("color", &ViewSlicedFillImageColorBinder::setColor);
}

// ---- materials

void ViewMaterialBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myMaterial", myMaterial)("canChangeParameter", canChangeParameter);
}

void ViewMaterialBinder::onCreated() {
    auto graphic = object().get<runtime::Graphic>();
    if (myMaterial || !graphic) return;
    // Binder and graphic share one new material, so a value set later shows on this graphic and
    // leaves others that use the old material alone.
    graphic->material = myMaterial = makePtr<Material>(graphic->material ? *graphic->material : Material());
}

void ViewMaterialBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeParameter) monitor("singleMaterialParameter", &ViewMaterialBinder::changeParameter);
}

void ViewMaterialBinder::changeParameter(const MaterialParameter& parameter) {
    auto& [name, value] = parameter;
    auto& values = myMaterial->values;
    // any_cast through a pointer yields null unless the type matches exactly: a bool true is set
    // as 1.0, while a double or a string ends in the error below.
    if (auto* number = std::any_cast<float>(&value)) return values.set(name, *number);
    if (auto* whole = std::any_cast<int>(&value)) return values.set(name, float(*whole));
    if (auto* isOn = std::any_cast<bool>(&value)) return values.set(name, *isOn ? 1.0f : 0.0f);
    if (auto* color = std::any_cast<Color>(&value)) return values.set(name, *color);
    LogUtil::logError(formatText("Unknown Parameter Type: {0}", typeName(value.type())));
}

}
