#pragma once
// Which font each kind of text component shows in which language, and the fonts that are loaded.
#include "core/names.h"
#include "core/text/zephlanguage.h"
#include "reactive/event.h"

namespace Tavik {

using ZephEngineBridge::ZephLanguage;
struct FontChangeSetting;

struct FontKey {
    std::string fontType;  // typeName of the text component's fonts
    std::string language;  // its key
    int fontTag = 0;

    bool operator==(const FontKey&) const = default;
    std::size_t hash() const;
    std::string toText() const;
};

class FontAssetSystem {
public:
    using Fonts = OrderedMap<FontKey, Future<Ptr<Font>>>;

    // Where two settings name the same font, the first one stays and an error is logged.
    static void registerSettings(std::string_view fontType, const List<FontChangeSetting>& settings);
    // A font that is loaded already. Throws ArgumentException when there is one.
    static void registerFont(FontKey key, Ptr<Font> font);

    // All fonts of a language. Fails, and logs it, when one of them has no reference.
    static Future<List<Ptr<Font>>> requestFont(const ZephLanguage& language);
    // A font appears here as soon as it is asked for.
    static const Fonts& loadedFontDic();
    // The reference's id, the font and the language, for each font that a request has loaded.
    static VoEvent<std::string, Ptr<Font>, ZephLanguage>& onFontLoaded();

    static void dispose();
};

}
