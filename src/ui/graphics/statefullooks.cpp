/*
 * Holds the settings, the creation and the choice of look for the colour, picture and particle
 * binders; the chosen value is written by the short overrides in the header.
 */
#include "ui/graphics/statefullooks.h"

namespace Tavik {

// ---- colours

void ViewStatefulColorBinderBase::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("colors", colors)("fallbackColor", fallbackColor)("ignoreUnmatchedState", ignoreUnmatchedState);
    f("myGraphic", myGraphic);
}

void ViewStatefulColorBinderBase::onCreated() {
    takeOwn(myGraphic);
    ViewStatefulBase::onCreated();
}

void ViewStatefulColorBinderBase::doChangeState(const std::string& state) {
    // The lookup comes first: for a state given before creation it runs onCreated, which sets up
    // myGraphic for _doChangeState.
    auto* listed = lookOf(state);
    if (listed || !ignoreUnmatchedState) _doChangeState(listed ? *listed : fallbackColor);
}

void StatefulParticleSystemStartColorBinder::onCreated() {
    StatefulParticleSystemBinderBase::onCreated();
    // onCreated may run twice, once for an early state and again at creation. Without the test the
    // second run would keep that state's colour as the default.
    if (!_defaultValue) _defaultValue = myParticleSystem->startColor;
}

// ---- pictures

void StatefulSpriteBinderBase::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("sprites", sprites)("fallback", fallback);
}

void ViewStatefulImageBinder::fields(FieldList& f) {
    StatefulSpriteBinderBase::fields(f);
    f("ignoreUnmatchedState", ignoreUnmatchedState)("myImage", myImage);
}

void ViewStatefulImageBinder::onCreated() {
    takeOwn(myImage);
    ViewStatefulBase::onCreated();
}

void ViewStatefulImageBinder::doChangeState(const std::string& state) {
    auto* listed = lookOf(state);
    if (listed || !ignoreUnmatchedState) show(myImage, listed);
}

void StatefulSpriteBinder::fields(FieldList& f) {
    StatefulSpriteBinderBase::fields(f);
    f("mySprite", mySprite);
}

void StatefulSpriteBinder::onCreated() {
    takeOwn(mySprite);
    ViewStatefulBase::onCreated();
}

}
