/*
 * Gives a text its language and its font. start() signs it up with the language manager and the
 * font changer. A new language runs localize(), which writes the text, tells the effects, and then
 * renews the binders' templates and fires the event. A new font comes through Wrapper to
 * changeFont(), which swaps the font first and then looks for the material to match. end() takes
 * the text off the font changer's list.
 */
#include "ui/text/zephtext.h"

#include "ui/text/fontmanager.h"
#include "ui/text/languagemanager.h"
#include "ui/text/textbinder.h"
#include "ui/text/timers/timerbinders.h"

namespace Tavik {

void showLocalized(IZephText& shower, const SceneObject& object, const std::string& text) {
    shower.setText(text);
    if (auto binder = object.get<ViewTextBinder>(); binder && binder->hasScope())
        binder->changeTemplate(text);
    if (auto timer = object.get<ViewTimerBinder>(); timer && timer->hasScope()) timer->changeTemplate(text);
}

// What the font changer holds in place of the text.
class ZephTextBase::Wrapper : public ITextComponent {
public:
    explicit Wrapper(ZephTextBase& text) : _text(text), _id(text.component().instanceId()) {}

    Ref<SceneComponent> objectRef() const override { return _text ? &_text->component() : nullptr; }
    int id() const override { return _id; }
    // A text without a tag counts as tag 0: -1 becomes 0, while 2 stays 2.
    int fontTag() const override { return std::max(_text->fontTag, 0); }
    void setFont(const Ptr<Font>& font) override { _text->changeFont(font); }
    std::string_view fontType() const override { return _text->fontType(); }

private:
    Ref<ZephTextBase> _text;
    // Kept apart from the text, so that id() still answers once the text is gone.
    int _id;
};

void ZephTextBase::addFields(FieldList& f) {
    f("isLocalized", isLocalized)("localizationKey", localizationKey)("fontTag", fontTag);
}

// Gathered once: an effect that joins the object later is not told.
void ZephTextBase::create() { _textEffects = component().object().getAll<IZephTextEffect>(); }

void ZephTextBase::start() {
    if (isLocalized && !localizationKey.empty())
        component().listening += LanguageManager::follow({this, &ZephTextBase::localize});
    if (fontTag != NO_TAG || !letters().style.font)
        LocalizationFontChanger::instance().registerTextComponent(makePtr<Wrapper>(*this));
}

void ZephTextBase::end() { LocalizationFontChanger::instance().unregisterText(component().instanceId()); }

void ZephTextBase::write(std::string text) {
    letters().text = std::move(text);
    for (auto& effect : _textEffects)
        if (effect) effect->onChangeText(std::string(letters().text));  // a copy: it may write the text
}

void ZephTextBase::localize(const Language&) {
    std::string text = LocalizationKey{localizationKey}.localized();
    showLocalized(*this, component().object(), text);
    _onLocalizeEvent.fire(text);
}

// Materials are named after their font, and follow it: "Title Gold" becomes "Runes Gold".
void ZephTextBase::changeFont(const Ptr<Font>& font) {
    Ptr<Font> oldFont = std::exchange(letters().style.font, font);
    auto material = sharedMaterial();
    if (!material || fontType() == PLAIN_FONT || oldFont == font) return;

    std::string oldName = material->name;
    // Without an old font, or with a "_Default" material, no name is carried over and the shared
    // material is cleared. The length check also keeps substr() below from starting past the end
    // of the name.
    bool follows = oldFont && oldName.size() >= oldFont->name.size() && !trimText(oldName).empty() &&
                   oldName.find("_Default") == oldName.npos;
    if (!follows) return setSharedMaterial(nullptr);

    std::string newName = font->name + oldName.substr(oldFont->name.size());
    // Switched off so that the new font is not drawn with the old one's material. Both outcomes
    // switch it on again; after a failed load the old material stays.
    component().setEnabled(false);
    FontManager::loadMaterialAsync(newName).onComplete(live(&component(), [=, this](const auto& loaded) {
        if (loaded.hasException())
            LogUtil::logWarning(
                formatText(R"(Change SdfText Material Failed: new="{0}", old="{1}", path="{2}")", newName,
                           oldName, component().object().path()));
        else
            setSharedMaterial(loaded.value());
        component().setEnabled(true);
    }));
}

}
