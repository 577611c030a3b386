#pragma once
// The game's texts: those of the engine, in the player's language and its font.
//
//   "Label": {"localizationKey": "common_confirm"}
//   "Label": {"text": "Lv {level}", "fontTag": 1}, "ViewTextBinder": {}
//
// A "Label" in a file is a ZephSdfTextView. A translated text is handed on to the text or timer binder beside
// it, as that one's template.
#include "reactive/event.h"
#include "runtime/canvas/label.h"
#include "runtime/text/worldtext.h"
#include "ui/text/fontchanger.h"

namespace Tavik {

// How binders read and write any of them.
class IZephText {
public:
    virtual ~IZephText() = default;
    virtual const std::string& text() const = 0;
    virtual void setText(std::string text) = 0;
    virtual Color color() const = 0;
    virtual void setColor(const Color& color) = 0;
};

// Hears of each text that is set on its object, also of an equal one.
class IZephTextEffect {
public:
    virtual ~IZephTextEffect() = default;
    virtual void onChangeText(const std::string& text) = 0;
};

// Writes a translated text, and makes it the template of the binders on that object that have started.
void showLocalized(IZephText& shower, const SceneObject& object, const std::string& text);

// All that the three kinds add to the engine's texts.
class ZephTextBase : public IZephText {
public:
    static constexpr int NO_TAG = -1;

    bool isLocalized = true;  // where it has a key
    std::string localizationKey;
    int fontTag = NO_TAG;  // without one it keeps the font that it names, or else takes that of tag 0

    void localize(const Language& language = {});
    VoEvent<std::string>& onLocalizeEvent() { return _onLocalizeEvent; }

    // For effects.
    virtual runtime::Text& letters() = 0;
    virtual int characterCount() const = 0;
    virtual Ptr<Material> sharedMaterial() const = 0;  // none: the font as it is
    virtual void setSharedMaterial(Ptr<Material> material) = 0;

protected:
    virtual SceneComponent& component() = 0;
    virtual std::string_view fontType() const { return SDF_FONT; }
    void addFields(FieldList& f);
    void create();
    void start();
    void end();
    void write(std::string text);

private:
    class Wrapper;
    void changeFont(const Ptr<Font>& font);

    std::vector<Ref<IZephTextEffect>> _textEffects;
    VoEvent<std::string> _onLocalizeEvent;
};

template <class EngineText> class ZephTextOn : public EngineText, public ZephTextBase {
public:
    void fields(FieldList& f) {
        EngineText::fields(f);
        addFields(f);
    }
    void onCreated() override { create(); }
    void onStarted() override { start(); }
    void onDestroyed() override { end(); }

    const std::string& text() const override { return this->look.text; }
    void setText(std::string text) override { write(std::move(text)); }
    runtime::Text& letters() override { return this->look; }
    int characterCount() const override { return this->layout().characterCount(); }

private:
    SceneComponent& component() override { return *this; }
};

// On the canvas.
class ZephSdfTextView : public ZephTextOn<runtime::Label> {
public:
    Color color() const override { return Graphic::color; }
    void setColor(const Color& color) override { Graphic::color = color; }
    Ptr<Material> sharedMaterial() const override { return material; }
    void setSharedMaterial(Ptr<Material> shared) override { material = std::move(shared); }
};

// The same, for fonts of another kind than the settings bring: it keeps the one that it names.
class ZephText : public ZephSdfTextView {
    std::string_view fontType() const override { return PLAIN_FONT; }
};

// In the world.
class ZephSdfText : public ZephTextOn<runtime::WorldText> {
public:
    Color color() const override { return look.color; }
    void setColor(const Color& color) override { look.color = color; }
    Ptr<Material> sharedMaterial() const override { return Renderer::sharedMaterial(); }
    void setSharedMaterial(Ptr<Material> shared) override { setMaterial(std::move(shared)); }
};

}
