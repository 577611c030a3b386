/*
 * Passes a state down through nested components and sets the colour or picture of each. A
 * component tells those below it first and then looks the state up in its own settings, so one
 * call at the top reaches the whole tree. The lists must not form a circle, since the calls would
 * never end.
 */
#include "ui/graphics/statefulobjects.h"

namespace Tavik {

static void tellAll(const StatefulObjects& objects, const std::string& state) {
    for (auto& object : objects) object->doChangeState(state);
}

// Reads the settings at each call and keeps no table, so changes to them count at once; the first
// entry that lists the state wins.
template <class T> static const T* lookOf(const OrderedMap<std::string, T>& looks, std::string_view state) {
    for (auto look : looks)
        if (listsState(look.key, state)) return &look.value;
    return nullptr;
}

void VoStatefulUIColor::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("myGraphic", myGraphic)("colors", colors)("fallback", fallback);
    f("subStatefulUIObjects", subStatefulUIObjects);
}

void VoStatefulUIColor::doChangeState(const std::string& state) {
    tellAll(subStatefulUIObjects, state);
    if (!myGraphic) myGraphic = object().get<runtime::Image>();
    // An empty state would match an empty key, or one that ends in a comma such as "gold,", so it
    // goes straight to the fallback.
    const Color* listed = state.empty() ? nullptr : lookOf(colors, state);
    myGraphic->color = listed ? *listed : fallback;
    if (listed) myGraphic->setEnabled(true);
}

void VoStatefulUIImage::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("myImage", myImage)("sprites", sprites)("fallback", fallback);
    f("subStatefulUIObjects", subStatefulUIObjects);
}

void VoStatefulUIImage::doChangeState(const std::string& state) {
    tellAll(subStatefulUIObjects, state);
    if (!myImage) myImage = object().get<runtime::Image>();
    const Asset<Sprite>* listed = lookOf(sprites, state);
    myImage->sprite = listed ? *listed : fallback;
    myImage->setEnabled(listed || fallback);
}

void VoStatefulGroup::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("subStatefulUIObjects", subStatefulUIObjects);
}

void VoStatefulGroup::updateSubUIState(const std::string& state) { tellAll(subStatefulUIObjects, state); }

void VoStatefulGroupBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("images", images)("subStatefulUIObjects", subStatefulUIObjects);
}

void VoStatefulGroupBinder::doChangeState(const std::string& state) {
    // changeState rather than doChangeState, so that each binder also keeps the state and calls
    // its onStateChange.
    for (auto& image : images) image->changeState(state);
    tellAll(subStatefulUIObjects, state);
}

}
