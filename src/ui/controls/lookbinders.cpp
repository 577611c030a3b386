/*
 * Passes values of the element on to what is drawn. Each binder names its properties in
 * monitorProperties(), and the matching change method then writes the new value to the target. The
 * flags decide which properties are monitored or which parts of the target are written, so the
 * same value can have different effects on two objects.
 */
#include "ui/controls/lookbinders.h"

namespace Tavik {

// ---- groups

void ViewCanvasGroupBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myGroup", myGroup)("canChangeInteractable", canChangeInteractable);
    f("canChangeRaycast", canChangeRaycast)("canChangeAlpha", canChangeAlpha);
}

void ViewCanvasGroupBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    // Either flag is reason enough to monitor, so the change method has to test each one again
    // before it writes.
    if (canChangeInteractable || canChangeRaycast)
        monitor("interactable", &ViewCanvasGroupBinder::changeInteractable);
    if (canChangeAlpha) monitor("alpha", &ViewCanvasGroupBinder::changeAlpha);
}

void ViewCanvasGroupBinder::changeInteractable(bool value) {
    if (!isThere(myGroup, "CanvasGroup")) return;
    if (canChangeInteractable) myGroup->interactable = value;
    if (canChangeRaycast) myGroup->hearsPointers = value;
}

// ---- colours

void ViewGraphicColorBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myGraphic", myGraphic)("applyAlpha", applyAlpha);
}

void ViewGraphicColorBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    // Without a graphic at this moment the property is not monitored, and one assigned later gets
    // no colours until monitoring begins again.
    if (myGraphic) monitor("color", &ViewGraphicColorBinder::changeColor);
}

void ViewGraphicColorBinder::changeColor(Color value) {
    // With `applyAlpha` off, an opaque red sent to a graphic of alpha 0.4 gives red at 0.4. This
    // lets something else fade the graphic.
    if (isThere(myGraphic, "Graphic"))
        myGraphic->color = applyAlpha ? value : value.withAlpha(myGraphic->color.a);
}

void ViewGraphicInteractableBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myGraphic", myGraphic)("canChangeRaycast", canChangeRaycast)("canChangeColor", canChangeColor);
    f("activeColor", activeColor)("inactiveColor", inactiveColor);
}

void ViewGraphicInteractableBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (myGraphic) monitor("interactable", &ViewGraphicInteractableBinder::changeInteractable);
}

void ViewGraphicInteractableBinder::changeInteractable(bool value) {
    if (!isThere(myGraphic, "Graphic")) return;
    if (canChangeRaycast) myGraphic->raycastTarget = value;
    // The colour is replaced whole, its alpha included, so a fade made elsewhere is lost at each
    // change.
    if (canChangeColor) myGraphic->color = value ? activeColor : inactiveColor;
}

// ---- sprites

void ViewImageInteractableBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myImage", myImage)("activeSprite", activeSprite)("inactiveSprite", inactiveSprite);
}

void ViewImageInteractableBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (myImage) monitor("interactable", &ViewImageInteractableBinder::changeInteractable);
}

void ViewImageInteractableBinder::changeInteractable(bool value) {
    // The chosen sprite is not tested: one that was left unset is assigned like any other.
    if (isThere(myImage, "Image")) myImage->sprite = value ? activeSprite : inactiveSprite;
}

}
