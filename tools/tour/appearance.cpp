/*
 * Walks over all that the canvas shows and returns a line for each flaw, starting with the path of
 * the object. One walk judges texts, sprites and the size of buttons; the other looks for pictures
 * that stop at the sides of the game in a wide window. Whether a text is translated is judged word
 * by word against the tables of the current language. An OnPurpose on the object or above it
 * exempts it from some of the tests.
 */
#include "tour/appearance.h"

#include <regex>
#include <set>

#include "core/text/localnumber.h"
#include "data/table/localizationinfo.h"
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/cutoutmask.h"
#include "runtime/canvas/image.h"
#include "runtime/canvas/label.h"
#include "ui/controls/buttonbinder.h"
#include "ui/graphics/spritebinder.h"
#include "ui/text/languagemanager.h"
#include "ui/view/onpurpose.h"

namespace Tavik {

namespace {

// The shorter side a button needs, in units of its own box; the check allows half a unit for
// rounding.
constexpr float FINGER = 72;
constexpr std::size_t SHORTEST_WORD = 4;  // "Lv" and "ATK" go in any language

// In lower case, without what stands in tags.
std::vector<std::string> wordsOf(const std::string& text) {
    // The last entry is the word being written, and anything but a letter closes it. "<b>Level 12
    // up</b>" gives "level" and "up", and only "level" is long enough to stay. Letters outside
    // ASCII also split words, but they do so in the tables too, so both sides still match.
    std::vector<std::string> words(1);
    bool isInTag = false;
    for (unsigned char letter : lowerText(text)) {
        if (letter == '<' || letter == '>') isInTag = letter == '<';
        if (!isInTag && std::isalpha(letter))
            words.back() += char(letter);
        else if (!words.back().empty())
            words.emplace_back();
    }
    std::erase_if(words, [](auto& word) { return word.size() < SHORTEST_WORD; });
    return words;
}

// All words of the tables in the player's language. Any other one was written into code or into a view.
class Vocabulary {
public:
    Vocabulary() {
        for (auto& row : LocalizationInfo::manager().values())
            add(LocalizationInfo::Manager::getString(*row));
        for (auto& row : SystemLocalizationInfo::manager().values())
            add(LocalizationInfo::Manager::getString(*row));
        // Languages are listed under their own names, which the tables of the current language
        // need not hold.
        for (auto& language : LanguageManager::getAllLanguage()) add(language->localizedName);
    }
    bool knows(const std::string& text) const {
        // Each word has to occur somewhere in the tables, not the phrase as a whole. A text
        // without any long word, such as a number, is known.
        return std::ranges::all_of(wordsOf(text), [this](auto& word) { return _words.contains(word); });
    }

private:
    void add(const std::string& text) {
        for (auto& word : wordsOf(text)) _words.insert(word);
    }
    std::set<std::string> _words;
};

// The pointer to a member chooses which exemption is asked for. A mark on a parent covers
// everything below it.
bool isOnPurpose(const SceneObject& object, bool OnPurpose::*what) {
    return std::ranges::any_of(object.getAllInParents<OnPurpose>(),
                               [&](auto& said) { return (*said).*what; });
}

bool isKey(const std::string& text) {
    Info<LocalizationInfo> row;
    // The underscore is required because a plain word can be a key and a proper text at once.
    return text.find('_') != text.npos && LocalizationInfo::manager().tryGetValue(text, row);
}

// "0.15%" among German texts.
bool hasForeignMarks(const std::string& text) {
    static const std::regex parted(R"(\d([.,])(\d+))"), percent(R"(\d%)");
    auto& marks = numberMarks();
    for (std::sregex_iterator found(text.begin(), text.end(), parted), end; found != end; ++found) {
        // A group mark is right only before exactly three digits. Where "." groups and "," is the
        // decimal mark, "1.500" passes and "0.15" does not.
        bool isGrouped = (*found)[1] == marks.group && (*found)[2].length() == 3;
        if ((*found)[1] != marks.decimal && !isGrouped) return true;
    }
    // Matters where the percent mark is more than the bare sign, say with a space before it; then
    // a sign right behind a digit is foreign.
    return marks.percent != "%" && std::regex_search(text, percent);
}

// What is written in English has no need to stand in a table; it shows up in the other languages.
bool isTranslated(const std::string& text) {
    if (LanguageManager::currentLanguage()->key == "English") return true;
    // Built at the first call, from the language of that moment, and kept for good. A process that
    // changed its language afterwards would still compare with the old words.
    static const Vocabulary vocabulary;
    return vocabulary.knows(text) && !hasForeignMarks(text);
}

// The first test that applies names the flaw. Unknown keys and unfilled texts come first, since
// the last test would call many of them merely untranslated. Returns null for a text without a
// flaw.
const char* flawOf(const runtime::Label& label) {
    const std::string& text = label.text();
    auto has = [&](const char* part) { return text.find(part) != text.npos; };
    if (has("ERR:")) return "has a key that no table knows";
    if (has("NULL") || (has("{") && has("}"))) return "is not filled in";
    if (isKey(text)) return "is a key, not its text";
    if (label.overflows()) return "leaves its box";
    if (!isTranslated(text) && !isOnPurpose(label.object(), &OnPurpose::isUntranslated))
        return "is not translated";
    return nullptr;
}

// The name of the picture that the logic has asked for in vain.
std::optional<std::string> missingSprite(const SceneObject& object) {
    // Only a binder that may change its sprite and has none is suspect. A blank name means that no
    // picture is wanted, so it is passed over.
    auto binder = object.get<UI::ViewImageBinder>();
    auto scope = object.getInParents<ComponentScope>();
    if (!binder || !scope || !binder->canChangeSprite || binder->sprite()) return {};
    for (auto* property : {"spriteName", "spriteFuture"}) {
        auto* entry = scope->getProperty(property);
        if (auto* name = entry ? entry->value<std::string>() : nullptr; name && !trimText(*name).empty())
            return *name;
    }
    return {};
}

}

// Unlike a moon or a figure.
static bool hasStraightSides(const runtime::Graphic& graphic, bool isCutOff) {
    // A sprite that fills its box, or is sliced by a border, is taken to end in straight lines.
    // One that keeps its proportions counts only if the view cuts it off, for the cut itself is
    // straight. Of the other graphics, only a cutout mask counts.
    auto* image = dynamic_cast<const runtime::Image*>(&graphic);
    if (!image) return dynamic_cast<const runtime::CutoutMask*>(&graphic) != nullptr;
    bool fillsItsBox =
        image->sprite && (!image->preserveAspect || image->sprite->border() != runtime::Border{});
    return fillsItsBox || (image->sprite && isCutOff);
}

std::vector<std::string> flawsInAppearance() {
    std::vector<std::string> flaws;
    runtime::Canvas::visitShown([&](SceneObject& object, const runtime::CanvasLook&) {
        for (auto& label : object.getAll<runtime::Label>())
            if (auto* flaw = label->isActive() && !label->text().empty() ? flawOf(*label) : nullptr)
                flaws.push_back(formatText(R"({0}: "{1}" {2})", object.path(), label->text(), flaw));
        if (auto name = missingSprite(object))
            flaws.push_back(formatText(R"({0}: there is no sprite "{1}")", object.path(), *name));

        // Leaves the callback for this object, so tests that apply to more than buttons have to
        // stand above.
        if (!object.get<ViewButtonBinder>() || isOnPurpose(object, &OnPurpose::isSmall)) return;
        // Its own box: a button that pulses or grows in is not to blame for that.
        if (Vec2 size = object.rectTransform().rect().size(); std::min(size.x, size.y) < FINGER - 0.5f)
            flaws.push_back(formatText("{0}: a button of {1} x {2} is too small for a finger", object.path(),
                                       std::lround(size.x), std::lround(size.y)));
    });
    return flaws;
}

std::vector<std::string> picturesThatEndInMidAir() {
    Vec2 window = runtime::Canvas::size();
    // The game is a column in the middle of the window, as high as the window itself.
    Rect game = Rect::around(window / 2, {runtime::Canvas::SCREEN.x, window.y});
    auto isSame = [](float a, float b) { return std::abs(a - b) < 1; };
    std::vector<std::string> flaws;
    runtime::Canvas::visitShown([&](SceneObject& object, const runtime::CanvasLook& look) {
        for (auto& graphic : object.getAll<runtime::Graphic>()) {
            if (!graphic->isActive()) continue;
            Rect box = runtime::boundsOf(object.transform().matrix(), graphic->margin.within(graphic->box()));
            // Only the part inside the view counts, since a mask may hide the edge or create a new
            // one.
            Rect seen = box.common(look.view);
            if (seen.width <= 0 || seen.height <= 0 ||
                !hasStraightSides(*graphic, !isSame(seen.width, box.width)))
                continue;
            // In a window of 2000 with a game of 1000, the game lies between 500 and 1500: a
            // picture from 500 to 900 is reported, one from 0 to 2000 is not. The window has to be
            // wider than the game, or each full background would touch both sides.
            if (!isOnPurpose(object, &OnPurpose::isNarrow) &&
                (isSame(seen.x, game.x) || isSame(seen.max().x, game.max().x)))
                flaws.push_back(object.path() + ": ends in mid-air in a wide window");
        }
    });
    return flaws;
}

}
