/*
 * Registers the world text component and the loader that turns .font.json files into fonts.
 */
#include "runtime/assets/componenttypes.h"
#include "runtime/packages.h"
#include "runtime/text/worldtext.h"

namespace runtime {

void registerText() {
    ComponentTypes::add<WorldText>();
    Assets::addKind<Font>(".font.json", [](const AssetFile& file) {
        auto font = file.record<Font>();
        // A key without a slash is taken whole: rfind gives npos, and npos + 1 is 0.
        font->name = file.key.substr(file.key.rfind('/') + 1);
        for (auto& named : {font->file, font->bold})
            if (!named.empty() && !Font::isInstalled(named))
                Assets::noteMistake(file.name, "there is no font file \"" + named + "\"");
        return font;
    });
}

}
