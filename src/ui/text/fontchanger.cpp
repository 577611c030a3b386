/*
 * Keeps each text under its id, with the font tag it had at registration, and gives it a font
 * whenever the language changes. Both registration and setLanguage end in applyFont, which builds
 * a key from font type, language key and tag and looks it up among the loaded fonts. The fonts of
 * a language must therefore be loaded before setLanguage goes through the texts.
 */
#include "ui/text/fontchanger.h"

#include "platform/assets/assetmanager.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

LocalizationFontChanger& LocalizationFontChanger::instance() {
    static auto& changer = *new LocalizationFontChanger;
    return changer;
}

void LocalizationFontChanger::registerTextComponent(Ptr<ITextComponent> component) {
    if (_textCollection.contains(component->id())) return;
    TextHolder holder{component->fontTag(), component};
    _textCollection.add(component->id(), holder);
    applyFont(holder, LanguageManager::currentLanguage());
}

void LocalizationFontChanger::setLanguage(const Language& language) {
    for (auto [id, holder] : _textCollection) applyFont(holder, language);
}

void LocalizationFontChanger::applyFont(const TextHolder& holder, const Language& language) {
    // A text registered before the first language is chosen gets its font from the first
    // setLanguage instead.
    if (!language || !holder.textWrapper->objectRef()) return;
    FontKey key{std::string(holder.textWrapper->fontType()), language->key, holder.fontTag};
    auto keyText = [&] { return formatText("{0}-{1}-{2}", key.fontType, key.language, key.fontTag); };
    auto* font = AssetManager::getLoadedFont().find(key);
    if (!font || !font->isSuccess())
        LogUtil::logWarning("Ignoring Font Change: asset not loaded for key: " + keyText());
    else if (!font->value())
        LogUtil::logError("Error in Font Change: loaded assets is NULL for key: " + keyText());
    else
        holder.textWrapper->setFont(font->value());
}

}
