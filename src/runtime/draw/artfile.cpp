// Reads the sprites of an atlas file. Short forms are written out first; then the field list reads them.
#include <nlohmann/json.hpp>

#include "basics/error.h"
#include "basics/orderedmap.h"
#include "runtime/draw/art.h"

namespace runtime {

// Reads what writeOut has prepared, where sizes, borders and fills given in short form are already
// lists.
void Art::fields(FieldList& f) {
    f("glyph", glyph)("shape", shape)("layers", layers)("size", size)("at", at)("turn", turn)("flip", flip);
    f("tint", tint)("grey", grey)("outline", outline)("outlineWidth", outlineWidth)("fill", fill);
    f("line", line)("lineWidth", lineWidth)("corner", corner)("thick", thick)("sides", sides);
    f("points", points)("pivot", pivot)("border", border)("drawnFor", drawnFor);
}

namespace {

constexpr const char* CONTENTS[] = {"glyph", "shape", "sprite", "layers"};

// Each sprite is written out once and then copied from _done wherever it is named. The way there
// is recursive: whole() to writeOut() to other() and back to whole(), with _open as the trail that
// reveals circles.
class ArtReader {
public:
    ArtReader(const Json& sprites, float size, const std::string& file)
        : _sprites(sprites), _size(size), _file(file) {}

    // The sprite with all that it names written out.
    Json whole(const std::string& name) {
        if (Json* done = _done.find(name)) return *done;
        for (auto& open : _open)
            if (open == name) fail(name, "it is made of itself");
        _open.push_back(name);
        Json art = writeOut(_sprites.at(name), name);
        // Comes before the result is handed on, since writeOut and basedOn read the "size" of a
        // sprite they build on without asking whether it is there.
        if (!art.contains("size")) art["size"] = {_size, _size};
        _open.pop_back();
        _done.set(name, art);
        return art;
    }

    [[noreturn]] void fail(const std::string& name, const std::string& why) const {
        throw FormatException(_file + ": " + name + ": " + why);
    }

private:
    // Takes texts only; callers test is_string first, as get_ref throws on other kinds.
    bool isSprite(const Json& text) const { return _sprites.contains(text.get_ref<const std::string&>()); }

    Json writeOut(const Json& given, const std::string& name) {
        // Each short form is wrapped in an object and sent through again, so the checks below
        // apply to it too. A list ["a", "b"] turns into {"layers": ["a", "b"]}, and its texts are
        // resolved further down.
        if (given.is_string())
            return writeOut({{isSprite(given) && !isOpen(given) ? "sprite" : "glyph", given}}, name);
        if (given.is_array()) return writeOut({{"layers", given}}, name);
        if (!given.is_object()) fail(name, "a glyph, a list of layers or an object expected");

        Json art = given;
        // This must precede the count of contents and the short forms, because the changes may
        // still hold a plain number as size while the base has a pair.
        if (auto like = art.find("like"); like != art.end()) art = basedOn(other(*like, name), art);
        int contents = 0;
        for (auto* content : CONTENTS) contents += art.contains(content);
        if (contents != 1) fail(name, "one of glyph, shape, sprite, layers expected");

        if (auto size = art.find("size"); size != art.end() && size->is_number()) *size = {*size, *size};
        if (auto border = art.find("border"); border != art.end() && border->is_number())
            *border = {*border, *border, *border, *border};
        if (auto fill = art.find("fill"); fill != art.end() && fill->is_string())
            *fill = Json::array({*fill});
        // A reference ends as an art with one layer, so nothing after this needs to know of
        // "sprite". Without a size of its own it takes the sprite's, and then nothing is
        // stretched.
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
    bool isOpen(const Json& text) const { return !_open.empty() && _open.back() == text; }

    // The test for the name comes first, so that a wrong one is reported along with the sprite
    // that uses it.
    Json other(const Json& which, const std::string& name) {
        if (!which.is_string() || !isSprite(which)) fail(name, "no sprite " + which.dump() + " in this file");
        return whole(which.get<std::string>());
    }

    // "sprite" is not among the keys to erase, because the base is already written out and has
    // "layers" instead. "drawnFor" goes with the old content, as it describes that content's
    // space. For a base of 64 by 64 with layers and a change to 128, "drawnFor" becomes [64, 64]
    // and the layers double.
    static Json basedOn(Json base, const Json& changes) {
        for (auto* content : CONTENTS)
            if (changes.contains(content))
                for (auto* old : {"glyph", "shape", "layers", "drawnFor"}) base.erase(old);
        // Layers of its own grow and shrink with the picture.
        if (base.contains("layers") && !base.contains("drawnFor") && changes.contains("size"))
            base["drawnFor"] = base["size"];
        base.update(changes);
        base.erase("like");
        return base;
    }

    // Both references belong to the caller of readArt and need to last only as long as that call.
    const Json& _sprites;
    float _size;
    const std::string& _file;
    OrderedMap<std::string, Json> _done;
    std::vector<std::string> _open;  // being written out, one inside the other
};

}

std::vector<NamedArt> readArt(const Json& sprites, float size, const std::string& file) {
    if (!sprites.is_object()) throw FormatException(file + ": \"sprites\" must be an object");
    ArtReader reader(sprites, size, file);
    std::vector<NamedArt> all;
    all.reserve(sprites.size());
    for (auto& [name, given] : sprites.items()) {
        Art art = fromJson<Art>(reader.whole(name), file + ": " + name);
        // Written as a negation so that a value that is not a number fails as well.
        if (!(art.size.x >= 1 && art.size.y >= 1 && art.size.x <= 2048 && art.size.y <= 2048))
            reader.fail(name, "a size from 1 to 2048 expected");
        if (!art.border.empty() && art.border.size() != 4) reader.fail(name, "a border has four sides");
        all.push_back({name, std::move(art)});
    }
    return all;
}

}
