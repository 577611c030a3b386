// Reads the sprites of an atlas file. Short forms are written out first; then the field list reads them.
#include <nlohmann/json.hpp>

#include "basics/error.h"
#include "basics/orderedmap.h"
#include "runtime/draw/art/art.h"

namespace runtime {

// "like" and "sprite" have no member here, since writeOut has replaced them by the time this
// reads. "drawnFor" may come from the file or be put in by writeOut and basedOn.
void Art::fields(FieldList& f) {
    f("glyph", glyph)("shape", shape)("layers", layers)("size", size)("at", at)("turn", turn)("flip", flip);
    f("tint", tint)("grey", grey)("outline", outline)("outlineWidth", outlineWidth)("fill", fill);
    f("line", line)("lineWidth", lineWidth)("corner", corner)("thick", thick)("sides", sides);
    f("points", points)("pivot", pivot)("border", border)("drawnFor", drawnFor);
}

namespace {

// Once "like" is resolved, an art must have exactly one of these. A derived sprite that names one
// drops what its base showed.
constexpr const char* CONTENTS[] = {"glyph", "shape", "sprite", "layers"};

// Sprites that are made of others twice double with every step.
constexpr std::size_t MOST_LAYERS = 500;

// The art itself counts too: a lone glyph gives 1, a list of two glyphs 3.
std::size_t countLayers(const Json& art) {
    std::size_t count = 1;
    if (auto layers = art.find("layers"); layers != art.end() && layers->is_array())
        for (auto& layer : *layers) count += countLayers(layer);
    return count;
}

// Expands names depth first: whole() writes out one sprite, and writeOut() comes back to it
// through other() for each sprite it meets. A failure leaves _open and _with as they were at that
// moment, so a reader that has thrown must not be used for further sprites.
class ArtReader {
public:
    ArtReader(Json sprites, float size, const std::string& file)
        : _sprites(std::move(sprites)), _size(size), _file(file) {}

    // The sprite with all that it names written out.
    Json whole(const std::string& name) {
        // What is written out under a "with" depends on the values then in force, so _done is
        // neither read nor filled while there are any.
        if (Json* done = _with.empty() ? _done.find(name) : nullptr) return *done;
        for (auto& open : _open)
            if (open == name) fail(name, "it is made of itself");
        if (_open.size() >= MAX_NESTING) fail(name, "it lies too deep within others");
        _open.push_back(name);
        Json art = _sprites.at(name);
        // This goes before writeOut, so that a "$..." may also stand for a sprite's name or a list
        // of layers, and so that the values of an inner "with" can be taken from the outer one.
        fillIn(art, name);
        art = writeOut(art, name);
        // Checked for each sprite before another one copies it. If every sprite lists the previous
        // one twice, beginning with a glyph, the counts run 1, 5, 13, 29, 61, 125, 253, 509, and
        // the last one fails.
        if (countLayers(art) > MOST_LAYERS) fail(name, "more than " + toText(MOST_LAYERS) + " layers");
        if (!art.contains("size")) art["size"] = {_size, _size};
        _open.pop_back();
        if (_with.empty()) _done.set(name, art);
        return art;
    }

    [[noreturn]] void fail(const std::string& name, const std::string& why) const {
        throw FormatException(_file + ": " + name + ": " + why);
    }

private:
    bool isSprite(const Json& text) const { return _sprites.contains(text.get_ref<const std::string&>()); }

    Json writeOut(const Json& given, const std::string& name) {
        // "sun" becomes {"sprite": "sun"} if there is such a sprite and it is not the innermost
        // one being written out, else {"glyph": "sun"}.
        if (given.is_string())
            return writeOut({{isSprite(given) && !isOpen(given) ? "sprite" : "glyph", given}}, name);
        if (given.is_array()) return writeOut({{"layers", given}}, name);
        if (!given.is_object()) fail(name, "a glyph, a list of layers or an object expected");

        Json art = given;
        if (auto like = art.find("like"); like != art.end()) art = basedOn(pattern(*like, art, name), art);
        // Counted after the merge with the base, so a sprite that has only "like" passes with the
        // content it inherits.
        int contents = 0;
        for (auto* content : CONTENTS) contents += art.contains(content);
        if (contents != 1) fail(name, "one of glyph, shape, sprite, layers expected");

        for (auto* key : {"size", "drawnFor"})
            if (auto size = art.find(key); size != art.end() && size->is_number()) *size = {*size, *size};
        if (auto border = art.find("border"); border != art.end() && border->is_number())
            *border = {*border, *border, *border, *border};
        if (auto fill = art.find("fill"); fill != art.end() && fill->is_string())
            *fill = Json::array({*fill});
        // The named sprite becomes the single layer, and its own size becomes "drawnFor". With a
        // sprite of 64 by 64 and "size": 32, the layer lies in [64, 64] and is stretched to [32,
        // 32]. The size must be read before the sprite is moved away.
        if (art.contains("sprite")) {
            Json sprite = other(art["sprite"], name);
            art["drawnFor"] = sprite["size"];
            if (!art.contains("size")) art["size"] = sprite["size"];
            art["layers"] = Json::array({std::move(sprite)});
            art.erase("sprite");
        } else if (auto layers = art.find("layers"); layers != art.end() && layers->is_array()) {
            for (auto& layer : *layers) layer = writeOut(layer, name);
        }
        return art;
    }

    // A sprite may stand on the glyph that is its name.
    bool isOpen(const Json& text) const { return !_open.empty() && text == Json(_open.back()); }

    Json other(const Json& which, const std::string& name) {
        if (!which.is_string() || !isSprite(which)) fail(name, "no sprite " + which.dump() + " in this file");
        return whole(which.get<std::string>());
    }

    // The sprite that another is like, with what that one puts in the place of its "$..." texts.
    Json pattern(const Json& which, Json& art, const std::string& name) {
        auto with = art.find("with");
        if (with == art.end()) return other(which, name);
        if (!with->is_object()) fail(name, "\"with\" must be an object");
        Json around = _with;
        // Inner values win over outer ones of the same name, and the outer ones stay visible
        // further in. The keys carry the dollar sign, as in {"$top": "red"}, because fillIn looks
        // up the whole text. The saved copy is put back once the base is written out.
        _with.update(*with);
        art.erase(with);
        Json whole = other(which, name);
        _with = std::move(around);
        return whole;
    }

    void fillIn(Json& art, const std::string& name) const {
        if (art.is_structured()) {
            for (auto& part : art) fillIn(part, name);
        } else if (art.is_string()) {
            auto& text = art.get_ref<const std::string&>();
            // Only a text that begins with the sign is replaced, and then as a whole: "$top" is,
            // "a$top" and a lone "$" are not. The value may be any JSON and is not searched again.
            if (text.size() < 2 || text[0] != '$') return;
            if (!_with.contains(text)) fail(name, "nothing is given for " + text);
            art = Json(_with[text]);
        }
    }

    static Json basedOn(Json base, const Json& changes) {
        for (auto* content : CONTENTS)
            if (changes.contains(content))
                for (auto* old : {"glyph", "shape", "layers", "drawnFor"}) base.erase(old);
        // Layers of its own grow and shrink with the picture.
        if (base.contains("layers") && !base.contains("drawnFor") && changes.contains("size"))
            base["drawnFor"] = base["size"];
        // Replaces whole top-level keys: a "fill" in the changes takes the place of the base's
        // list and is not mixed with it.
        base.update(changes);
        base.erase("like");
        return base;
    }

    // The reader's own copy, whereas _file is a reference and must outlive the reader.
    const Json _sprites;  // and patterns
    float _size;
    const std::string& _file;
    Json _with = Json::object();  // what stands for "$..." in the sprite that is being written out
    OrderedMap<std::string, Json> _done;
    std::vector<std::string> _open;  // being written out, one inside the other
};

}

std::vector<NamedArt> readArt(const Json& sprites, const Json& patterns, float size,
                              const std::string& file) {
    if (!sprites.is_object()) throw FormatException(file + ": \"sprites\" must be an object");
    // A sprite takes precedence over a pattern of the same name. Patterns can be named by sprites
    // but yield no entry themselves, as the loop below runs over the sprites alone; so their
    // "$..." texts need no value until something is like them.
    Json both = patterns;
    both.update(sprites);
    ArtReader reader(std::move(both), size, file);
    std::vector<NamedArt> all;
    all.reserve(sprites.size());
    for (auto& [name, given] : sprites.items()) {
        Art art = fromJson<Art>(reader.whole(name), file + ": " + name);
        if (!(art.size.x >= 1 && art.size.y >= 1 && art.size.x <= 2048 && art.size.y <= 2048))
            reader.fail(name, "a size from 1 to 2048 expected");
        if (!art.border.empty() && art.border.size() != 4) reader.fail(name, "a border has four sides");
        all.push_back({name, std::move(art)});
    }
    return all;
}

}
