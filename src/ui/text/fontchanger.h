#pragma once
// Texts name their font by a tag; which font that is depends on the language. The changer knows every text
// that has started, and gives each its font.
#include "ui/text/languagesettings.h"

namespace Tavik {

// The kinds of fonts that texts ask for. The settings bring only the first.
constexpr char SDF_FONT[] = "SdfFontAsset", PLAIN_FONT[] = "Font";

// A text, as the changer sees it.
class ITextComponent {
public:
    virtual ~ITextComponent() = default;
    virtual Ref<SceneComponent> objectRef() const = 0;
    virtual int id() const = 0;
    virtual int fontTag() const = 0;
    virtual void setFont(const Ptr<Font>& font) = 0;
    virtual std::string_view fontType() const = 0;
};

class LocalizationFontChanger {
public:
    static LocalizationFontChanger& instance();

    // Gives it the font of the current language. Its tag is read now; a second call does nothing.
    void registerTextComponent(Ptr<ITextComponent> component);
    void unregisterText(int id) { _textCollection.remove(id); }

    // A text whose font is not loaded keeps the one that it has, with a warning.
    void setLanguage(const Language& language);

private:
    struct TextHolder {
        int fontTag = 0;
        Ptr<ITextComponent> textWrapper;
    };
    static void applyFont(const TextHolder& holder, const Language& language);

    OrderedMap<int, TextHolder> _textCollection;
};

}
