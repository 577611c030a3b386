/*
 * Writes the look listed for a state to one component: a graphic, a sprite renderer or a particle
 * system. Each family copies its settings map into the table of ViewStatefulBase, searches it with
 * lookOf and hands the result to its component. While there is no table, lookOf calls the virtual
 * onCreated, which also sets up the component, so the lookup has to come before the component is
 * touched. Later changes to a map count only after getStateDict.
 */
#pragma once
// Colours, pictures and materials by state; stateful.h tells how they are listed.
#include "runtime/canvas/image.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/effects/particlesystem.h"
#include "ui/graphics/stateful.h"

namespace Tavik {

class ViewStatefulColorBinderBase : public ViewStatefulBase<Color> {
public:
    OrderedMap<std::string, Color> colors;
    Color fallbackColor;
    // When true, a state that no entry lists leaves the colour as it was; when false, it gets
    // fallbackColor.
    bool ignoreUnmatchedState = false;
    Ref<runtime::Graphic> myGraphic;
    void fields(FieldList& f);
    void onCreated() override;

protected:
    StateDict generateStateDict() override { return tableOf(colors); }
    void doChangeState(const std::string& state) override;
    virtual void _doChangeState(Color color) = 0;
};

class ViewStatefulGraphicColorBinder : public ViewStatefulColorBinderBase {
    void _doChangeState(Color color) override { myGraphic->color = color; }
};

// Tints the graphic, and leaves its own colour to others.
class ViewStatefulCanvasRendererColorBinder : public ViewStatefulColorBinderBase {
    void _doChangeState(Color color) override { myGraphic->rendererColor = color; }
};

// An unlisted state shows the fallback, or else nothing.
class StatefulSpriteBinderBase : public ViewStatefulBase<Asset<Sprite>> {
public:
    OrderedMap<std::string, Asset<Sprite>> sprites;
    Asset<Sprite> fallback;
    void fields(FieldList& f);

protected:
    StateDict generateStateDict() override { return tableOf(sprites); }
    // Only a missing look brings in the fallback. With neither, the sprite is emptied and the
    // component switched off; a later listed state switches it on again.
    template <class Shower> void show(const Ref<Shower>& shower, const Asset<Sprite>* listed) {
        shower->sprite = listed ? *listed : fallback;
        shower->setEnabled(listed || fallback);
    }
};

class ViewStatefulImageBinder : public StatefulSpriteBinderBase {
public:
    bool ignoreUnmatchedState = false;
    Ref<runtime::Image> myImage;
    void fields(FieldList& f);
    void onCreated() override;

private:
    void doChangeState(const std::string& state) override;
};

// The same in the world.
class StatefulSpriteBinder : public StatefulSpriteBinderBase {
public:
    Ref<SpriteRenderer> mySprite;
    void fields(FieldList& f);
    void onCreated() override;

private:
    // show takes mySprite by reference, so its body sees the Ref that lookOf may fill through
    // onCreated, whichever argument is evaluated first.
    void doChangeState(const std::string& state) override { show(mySprite, lookOf(state)); }
};

// An unlisted state takes the material away.
template <class T> class ViewStatefulGraphicMaterialBinderBase : public ViewStatefulBase<Asset<Material>> {
public:
    OrderedMap<std::string, Asset<Material>> materials;
    Ref<T> myGraphic;
    void fields(FieldList& f) {
        ViewBinder::fields(f);
        f("materials", materials)("myGraphic", myGraphic);
    }
    void onCreated() override {
        takeOwn(myGraphic);
        ViewStatefulBase::onCreated();
    }

private:
    StateDict generateStateDict() override { return tableOf(materials); }
    void doChangeState(const std::string& state) override {
        auto* listed = lookOf(state);
        myGraphic->material = listed ? *listed : Asset<Material>();
    }
};
// Types of their own rather than aliases; T is the component type that myGraphic refers to.
struct ViewStatefulImageMaterialBinder : ViewStatefulGraphicMaterialBinderBase<runtime::Image> {};
struct ViewStatefulRawImageMaterialBinder : ViewStatefulGraphicMaterialBinderBase<runtime::RawImage> {};

// The base depends on T, so its members need "this->" or a qualified name here; a plain takeOwn or
// lookOf would not be found.
template <class T> class StatefulParticleSystemBinderBase : public ViewStatefulBase<T> {
public:
    OrderedMap<std::string, T> states;
    Ref<ParticleSystem> myParticleSystem;
    void fields(FieldList& f) {
        ViewBinder::fields(f);
        f("states", states)("myParticleSystem", myParticleSystem);
    }
    void onCreated() override {
        this->takeOwn(myParticleSystem);
        ViewStatefulBase<T>::onCreated();
    }

protected:
    virtual void _doChangeState(const T& value) = 0;
    virtual void _doDefaultState() = 0;

private:
    typename ViewStatefulBase<T>::StateDict generateStateDict() override { return this->tableOf(states); }
    void doChangeState(const std::string& state) override {
        auto* listed = this->lookOf(state);
        listed ? _doChangeState(*listed) : _doDefaultState();
    }
};

// An unlisted state brings back the colour that the particles had at first.
class StatefulParticleSystemStartColorBinder : public StatefulParticleSystemBinderBase<Gradient> {
public:
    void onCreated() override;

private:
    void _doChangeState(const Gradient& value) override { myParticleSystem->startColor = value; }
    void _doDefaultState() override { _doChangeState(*_defaultValue); }
    // Set by the first onCreated, which lookOf runs itself while there is no table, so an early
    // unlisted state also has a colour to come back to.
    std::optional<Gradient> _defaultValue;
};

}
