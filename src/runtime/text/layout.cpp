/*
 * Turns a text with tags into glyphs and sprites at their places in a box. `Reader` makes one item
 * for each, `breakLines` divides them into lines, `cut` shortens these where the style asks for
 * it, and `place` gives each item its position, with y growing upwards. Lines are ranges of
 * indices into `_items`, so no step before `place` may remove an item. `place` drops the blanks,
 * and from then on the ranges no longer fit the items.
 */
#include "runtime/text/layout.h"

#include <algorithm>

#include "basics/text.h"

namespace runtime {

void TextStyle::fields(FieldList& f) {
    f("font", font)("size", size)("bold", bold)("hasTags", hasTags)("wraps", wraps);
    f("align", align)("anchor", anchor)("overflow", overflow);
}

namespace {

constexpr std::pair<std::string_view, Color> COLOR_NAMES[] = {
    {"white", {1, 1, 1}},           {"black", {0, 0, 0}},         {"red", {1, 0.25f, 0.2f}},
    {"green", {0.35f, 0.9f, 0.3f}}, {"blue", {0.3f, 0.6f, 1}},    {"yellow", {1, 0.9f, 0.2f}},
    {"orange", {1, 0.6f, 0.1f}},    {"purple", {0.75f, 0.4f, 1}}, {"grey", {0.6f, 0.6f, 0.6f}}};

// Of a sprite between letters, for letters of size 1.
constexpr float SPRITE_HEIGHT = 1.15f, SPRITE_MIDDLE = 0.36f, SPRITE_GAP = 0.05f;

bool isBlank(const TextLayout::Item& item) { return item.glyph && item.glyph->isBlank; }
// A line break is blank as well: it has no width and ends the line it stands in.
bool isNewLine(const TextLayout::Item& item) { return item.glyph && item.glyph->first == '\n'; }

// Scripts without blanks between their words, and pictures.
bool standsAlone(const TextLayout::Item& item) {
    return !item.glyph || item.glyph->isPicture ||
           (item.glyph->first >= 0x2E80 && item.glyph->first < 0xD7B0);
}
// Whether a line may end between the two.
bool mayPart(const TextLayout::Item& left, const TextLayout::Item& right) {
    if (isBlank(right)) return false;  // blanks go with what is before them
    // The no-break space is blank, yet holds its neighbours together. In "a b" the only place to
    // part is after the blank.
    if (isBlank(left)) return left.glyph->first != 0xA0;
    return standsAlone(left) || standsAlone(right) || left.glyph->first == '-';
}

}

// ---- characters and tags

class TextLayout::Reader {
public:
    Reader(TextLayout& layout, const TextStyle& style, Font& font)
        : _layout(layout), _style(style), _font(font) {}

    void read(std::string_view text) {
        while (!text.empty()) {
            if (text[0] == '<' && _style.hasTags && takeTag(text)) continue;
            std::string_view character = Font::takeCharacter(text);
            add(character == "\t" ? " " : character);
        }
    }

private:
    void add(std::string_view character) {
        bool bold = _style.bold || _bold > 0;
        float size = _sizes.empty() ? _style.size : _sizes.back();
        const Glyph& glyph = _font.glyph(character, bold);
        auto& items = _layout._items;
        // Kerning widens or narrows the item before, so it must be added before the next one is
        // pushed. Letters of different sizes get none, nor do those with a sprite between them.
        if (!items.empty() && items.back().glyph && items.back().size == size)
            items.back().advance += _font.kerning(*items.back().glyph, glyph) * size;
        push({&glyph, nullptr, {}, size, glyph.advance * size, 0, false, {}});
    }
    void push(Item item) {
        // Blanks count too, so the numbers have gaps once `place` has dropped them.
        item.character = _layout._characters++;
        if (!_colors.empty()) item.colored = true, item.color = _colors.back();
        _layout._items.push_back(item);
    }

    // False where there is none that can be understood.
    bool takeTag(std::string_view& text) {
        // Keeps a lone '<' in a long text from being searched to the end. What is no tag is shown
        // as it stands.
        constexpr std::size_t LONGEST = 64;
        auto end = text.substr(0, LONGEST).find('>');
        if (end == std::string_view::npos || !apply(text.substr(1, end - 1))) return false;
        text.remove_prefix(end + 1);
        return true;
    }
    bool apply(std::string_view tag) {
        // A count, so that in "<b><b>x</b>y</b>" the y is still bold. It never goes below 0, or a
        // stray "</b>" would swallow the next "<b>".
        if (tag == "b") return ++_bold;
        if (tag == "/b") return _bold = std::max(_bold - 1, 0), true;
        if (tag == "br") return add("\n"), true;
        if (tag == "/color") return pop(_colors);
        if (tag == "/size") return pop(_sizes);
        auto sign = tag.find('=');
        if (sign == std::string_view::npos) return false;
        std::string_view name = tag.substr(0, sign), value = tag.substr(sign + 1);
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
            value = value.substr(1, value.size() - 2);
        if (name == "color") return pushColor(value);
        if (name == "size") return pushSize(value);
        // The tag is split at its '=', so <sprite name="coin"> has "sprite name" on the left. A
        // sprite that is not found leaves the tag in the text.
        return name == "sprite name" && addSprite(value);
    }
    template <class T> static bool pop(std::vector<T>& all) {
        // A closing tag without an opening one is taken off the text all the same.
        if (!all.empty()) all.pop_back();
        return true;
    }
    bool pushColor(std::string_view value) {
        auto color = Color::fromText(value);
        // The names come second and so win over what `fromText` makes of the same word.
        for (auto& [name, named] : COLOR_NAMES)
            if (value == name) color = named;
        if (color) _colors.push_back(*color);
        return color.has_value();
    }
    bool pushSize(std::string_view value) {
        constexpr float LARGEST = 1000;
        bool isPart = value.ends_with('%');
        auto number = parseNumber<float>(isPart ? value.substr(0, value.size() - 1) : value);
        // Put this way round, the test refuses NaN too.
        if (!number || !(*number > 0 && *number <= LARGEST)) return false;
        // Parts are of the style's size, not of the tag around it: at 40, "50%" inside of "150%"
        // gives 20, not 30.
        _sizes.push_back(isPart ? _style.size * *number / 100 : *number);
        return true;
    }
    bool addSprite(std::string_view name) {
        auto sprite = _font.sprite(name);
        if (!sprite) return false;
        float size = _sizes.empty() ? _style.size : _sizes.back();
        // A sprite of 64 by 32 is 2.3 wide, and 2.4 with its gaps; at size 20 it advances by 48.
        float width = SPRITE_HEIGHT * sprite->size().x / sprite->size().y;
        push({nullptr, sprite.get(), {}, size, (width + 2 * SPRITE_GAP) * size, 0, false, {}});
        // The item has only a plain pointer; this keeps the sprite alive as long as the layout
        // shows it.
        _layout._sprites.push_back(std::move(sprite));
        return true;
    }

    TextLayout& _layout;
    const TextStyle& _style;
    Font& _font;
    int _bold = 0;
    std::vector<Color> _colors;
    std::vector<float> _sizes;
};

// ---- lines

void TextLayout::set(std::string_view text, const TextStyle& style, Vec2 box) {
    _items.clear();
    _lines.clear();
    _sprites.clear();
    _size = {};
    _characters = 0;
    _breaksWord = false;
    Ptr<Font> font = style.font ? Ptr<Font>(style.font) : Font::main();
    Reader(*this, style, *font).read(text);
    // An empty text has no lines and the size 0.
    if (_items.empty()) return;
    breakLines(style, box.x);
    if (style.overflow != TextOverflow::Overflow) cut(style, *font, box);
    place(style, *font, box);
}

// Fills each line as far as it goes. `part` is the last place where the line may end, and counts
// only when it is beyond `first`. With letters 1 wide, a blank of 0.5 and a limit of 3, "ab cd"
// reaches 2.5 after the blank; c would make it 3.5, so the line ends at item 3, where c begins.
void TextLayout::breakLines(const TextStyle& style, float width) {
    // What was measured as wide as the box must fit into it.
    float limit = style.wraps && width > 0 ? width + style.size * 0.001f : INFINITY;
    int first = 0, part = 0, count = int(_items.size());
    float x = 0;
    for (int i = 0; i < count; ++i) {
        if (i > first && mayPart(_items[i - 1], _items[i])) part = i;
        // Blanks may stick out, as they are not seen at a line's end. The first item is taken
        // however wide it is, or the loop would never get on.
        if (x + _items[i].advance > limit && i > first && !isBlank(_items[i])) {
            int end = part > first ? part : i;  // a word that is too long is broken anywhere
            _breaksWord |= part <= first;
            _lines.push_back({first, end});
            first = end;
            // The loop's own step then goes to `end`, so what was carried over is measured again
            // for the new line.
            i = end - 1;
            x = 0;
            continue;
        }
        x += _items[i].advance;
        if (!isNewLine(_items[i])) continue;
        _lines.push_back({first, i + 1});
        first = i + 1;
        x = 0;
    }
    // After a line break at the very end this line is empty; `sizeOf` gives it the style's size,
    // so it still has a height.
    _lines.push_back({first, count});
}

// Without the blanks at its end.
float TextLayout::widthOf(const Line& line) const {
    int end = line.end;
    while (end > line.first && isBlank(_items[end - 1])) --end;
    float width = 0;
    for (int i = line.first; i < end; ++i) width += _items[i].advance;
    return width;
}

float TextLayout::sizeOf(const Line& line, const TextStyle& style) const {
    if (line.first == line.end) return style.size;
    float size = 0;
    for (int i = line.first; i < line.end; ++i) size = std::max(size, _items[i].size);
    return size;
}

void TextLayout::cut(const TextStyle& style, Font& font, Vec2 box) {
    std::size_t fitting = 0;
    for (float height = 0; fitting < _lines.size(); ++fitting) {
        height += sizeOf(_lines[fitting], style) * font.lineHeight();
        // The first line stays even when it is too high, and a box without height has room for
        // all. With lines of 23.2 in a box of 50, two fit with 46.4, and the third would need
        // 69.6.
        if (box.y > 0 && fitting > 0 && height > box.y * 1.001f) break;
    }
    bool isShortened = fitting < _lines.size();
    _lines.resize(fitting);

    const Glyph& dots = font.glyph("…", style.bold);
    for (auto& line : _lines) {
        // The last line that is kept gets its dots even when it has room to spare, since text is
        // missing after it.
        bool isLast = isShortened && &line == &_lines.back();
        float width = widthOf(line);
        if (!isLast && !(box.x > 0 && width > box.x * 1.001f)) continue;
        bool hasDots = style.overflow == TextOverflow::Ellipsis;
        float room = box.x > 0 ? box.x * 1.001f : INFINITY;
        if (hasDots) room -= dots.advance * style.size;
        while (line.end > line.first && (isBlank(_items[line.end - 1]) || widthOf(line) > room)) --line.end;
        if (!hasDots) continue;
        // They take the place of the first character that is left out.
        Item& next = _items[line.end++];
        // Where the last line was not shortened itself, this may be the first item of the line
        // below, which is no longer shown. The dots keep its number and colour, but have the
        // style's size.
        next = {&dots,          nullptr,      {},        style.size, dots.advance * style.size,
                next.character, next.colored, next.color};
    }
}

void TextLayout::place(const TextStyle& style, Font& font, Vec2 box) {
    for (auto& line : _lines) {
        _size.x = std::max(_size.x, widthOf(line));
        _size.y += sizeOf(line, style) * font.lineHeight();
    }
    // 0 for what begins at the box's left or upper edge, 1 for what ends at the other.
    float across = float(style.align) / 2, down = float(style.anchor) / 2;
    // A text 40 high in a box of 100 starts at 100, 70 or 40, and so ends at 60, 30 or 0.
    float top = lerp(box.y, _size.y, down);
    int kept = 0;
    for (auto& line : _lines) {
        float size = sizeOf(line, style), baseline = top - size * font.ascent;
        float x = (box.x - widthOf(line)) * across;
        top -= size * font.lineHeight();
        for (int i = line.first; i < line.end; ++i) {
            // A copy, since the items are packed towards the front of the same vector. `kept`
            // never overtakes `i`, so nothing is overwritten before it is read.
            Item item = _items[i];
            item.at = {x, baseline};
            x += item.advance;
            if (isBlank(item)) continue;
            if (item.sprite) {
                // The gap before the sprite is skipped, and its middle is set at 0.36 above the
                // line: at size 20 it moves right by 1 and down by 4.3. The size becomes the
                // sprite's height, 23, only after that.
                item.at += Vec2{SPRITE_GAP, SPRITE_MIDDLE - SPRITE_HEIGHT / 2} * item.size;
                item.size *= SPRITE_HEIGHT;
            }
            _items[kept++] = item;
        }
    }
    _items.resize(kept);
}

Vec2 measureText(std::string_view text, const TextStyle& style, float width) {
    TextLayout layout;
    // A height of 0 keeps `cut` from dropping lines.
    layout.set(text, style, {width, 0});
    return layout.size();
}

}
