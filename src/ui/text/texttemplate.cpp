/*
 * Splits a text with names in braces into a flat list of pieces, and joins them again once the
 * slots are filled. "Lv {level}!" becomes "Lv ", an empty slot and "!", and onMatch hears of
 * "level" with slot 1.
 */
#include "ui/text/texttemplate.h"

#include "basics/text.h"

namespace Tavik::TextTemplateHelper {

void parseVariables(std::string_view rawText, Template& pieces,
                    const std::function<void(const std::string&, int)>& onMatch) {
    pieces.clear();
    std::size_t done = 0;
    for (auto open = rawText.find('{'); open != rawText.npos;) {
        auto close = rawText.find('}', open);
        if (close == rawText.npos) break;
        // Empty braces make no slot. As done stays where it is, they are carried into the next
        // still piece.
        if (close > open + 1) {
            if (open > done) pieces.emplace_back(rawText.substr(done, open - done));
            pieces.emplace_back();
            onMatch(std::string(rawText.substr(open + 1, close - open - 1)), int(pieces.size()) - 1);
            done = close + 1;
        }
        open = rawText.find('{', close);
    }
    if (done < rawText.size()) pieces.emplace_back(rawText.substr(done));
}

std::string writeTemplate(const Template& pieces) { return runtime::joinText(pieces, ""); }

}
