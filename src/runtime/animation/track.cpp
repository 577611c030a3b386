/*
 * Resolves a track's name once, in the constructor, to a place that read and write can then reach
 * without another search. That place is either a Handle, for values that must go through a setter,
 * or the address of a plain field inside a component. The object's own values are tried before the
 * fields of its components. A name that leads nowhere is logged and leaves the owner empty, so
 * reading gives 0 and writing does nothing.
 */
#include "runtime/animation/track.h"

#include "basics/log.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace runtime {

struct Track::Handle {
    std::string_view name;
    float (*read)(SceneComponent& owner);
    void (*write)(SceneComponent& owner, float value);
};

namespace {

Vec2 placeOf(SceneComponent& c) {
    auto* box = RectTransform::of(c.transform());
    return box ? box->offset() : c.transform().localPosition().xy();
}

// A track moves only in the plane: the box is moved by its offset, anything else keeps its z.
void moveTo(SceneComponent& c, Vec2 place) {
    if (auto* box = RectTransform::of(c.transform()))
        box->setOffset(place);
    else
        c.transform().setLocalPosition({place, c.transform().localPosition().z});
}

Vec3 scaleOf(SceneComponent& c) { return c.transform().localScale(); }
void scaleTo(SceneComponent& c, float x, float y) { c.transform().setLocalScale({x, y, scaleOf(c).z}); }

using Owner = SceneComponent&;
constexpr Track::Handle OF_OBJECTS[] = {
    {"scale", [](Owner c) { return scaleOf(c).x; }, [](Owner c, float v) { scaleTo(c, v, v); }},
    {"scale.x", [](Owner c) { return scaleOf(c).x; }, [](Owner c, float v) { scaleTo(c, v, scaleOf(c).y); }},
    {"scale.y", [](Owner c) { return scaleOf(c).y; }, [](Owner c, float v) { scaleTo(c, scaleOf(c).x, v); }},
    {"x", [](Owner c) { return placeOf(c).x; },
     [](Owner c, float v) {
         moveTo(c, {v, placeOf(c).y});
     }},
    {"y", [](Owner c) { return placeOf(c).y; },
     [](Owner c, float v) {
         moveTo(c, {placeOf(c).x, v});
     }},
    {"turn", [](Owner c) { return c.transform().localRotation().z; },
     [](Owner c, float v) {
         c.transform().setLocalRotation({0, 0, v});
     }},
    {"active", [](Owner c) { return float(c.object().activeSelf()); },
     [](Owner c, float v) { c.object().setActive(v >= 0.5f); }},
};
// Not among OF_OBJECTS because it belongs to a component rather than the object. It replaces the
// raw field so that setEnabled is called.
constexpr Track::Handle ENABLED{"enabled", [](Owner c) { return float(c.enabled()); },
                                [](Owner c, float v) { c.setEnabled(v >= 0.5f); }};

// Takes what stands before the first dot off the name.
std::string_view takeStep(std::string_view& name) {
    // "color.a" gives "color" and leaves "a"; a last step without a dot leaves the name empty,
    // which ends the loop in findField.
    auto step = name.substr(0, name.find('.'));
    name.remove_prefix(std::min(name.size(), step.size() + 1));
    return step;
}

// Colours are words in files, so their parts are not listed as fields.
const Field* partOf(const Type& type, std::string_view name) {
    static const Field CHANNELS[] = {{"r", offsetof(Color, r), &typeOf<float>()},
                                     {"g", offsetof(Color, g), &typeOf<float>()},
                                     {"b", offsetof(Color, b), &typeOf<float>()},
                                     {"a", offsetof(Color, a), &typeOf<float>()}};
    if (&type == &typeOf<Color>())
        for (auto& channel : CHANNELS)
            if (channel.name == name) return &channel;
    return type.find(name);
}

}

Track::Track(SceneObject& animated, std::string_view name) {
    // "paper:scale" looks for "scale" on the object found at "paper"; without a colon the animated
    // object itself is meant.
    auto colon = name.find(':');
    bool isBelow = colon != name.npos;
    Ref<SceneObject> object = isBelow ? animated.find(name.substr(0, colon)) : Ref(animated);
    if (!object || !findField(*object, isBelow ? name.substr(colon + 1) : name))
        Log::error(formatText("{0}: the track \"{1}\" leads nowhere", animated.path(), name));
}

bool Track::findField(SceneObject& object, std::string_view name) {
    for (auto& handle : OF_OBJECTS)
        if (handle.name == name) {
            _owner = object.transform();
            _handle = &handle;
            return true;
        }
    std::string_view field = name;
    // "Image.color.r" is tried as "color.r" on a component of the class Image, and in full on the
    // others. When the first step names no class, as in "alpha", each component is asked for the
    // whole name and the first match wins.
    const ClassInfo* named = ComponentTypes::find(takeStep(field));
    for (auto* component : object.components()) {
        if (component == &object.transform()) continue;  // its fields need their setters
        if (findField(*component, &component->classInfo() == named ? field : name)) return true;
    }
    return false;
}

bool Track::findField(SceneComponent& component, std::string_view name) {
    const Type* type = component.classInfo().type;
    auto* at = static_cast<char*>(component.classInfo().begin(&component));
    // Noted now, since the loop eats the name up.
    bool isSwitch = name == ENABLED.name;
    while (!name.empty()) {
        auto* part = partOf(*type, takeStep(name));
        if (!part) return false;
        type = part->type;
        at += part->offset;
    }
    // Asks for float itself and not just Kind::Float, because read and write cast the address to
    // float*. The members are set only after this test, so a failed try leaves the track as it
    // was.
    if (type != &typeOf<float>() && type->kind != Kind::Int && type->kind != Kind::Bool) return false;
    _owner = component;
    _handle = isSwitch ? &ENABLED : nullptr;
    _type = type;
    _at = at;
    return true;
}

float Track::read() const {
    if (!_owner) return 0;
    if (_handle) return _handle->read(*_owner);
    return _type->kind == Kind::Float ? *static_cast<float*>(_at) : float(readInteger(*_type, _at));
}

// Curves give fractions, so a switch is on from 0.5 and an integer is rounded, halves away from
// zero: 2.5 becomes 3.
void Track::write(float value) const {
    if (!_owner) return;
    if (_handle)
        _handle->write(*_owner, value);
    else if (_type->kind == Kind::Float)
        *static_cast<float*>(_at) = value;
    else
        writeInteger(*_type, _at, _type->kind == Kind::Bool ? value >= 0.5f : std::lround(value));
}

}
