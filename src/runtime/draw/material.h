#pragma once
// Values that change how something is drawn, by name: on a renderer, on a material that several share, or for
// everything. A renderer's own win over its material's, and these over the global ones. Names that no effect
// knows are kept and do nothing.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "runtime/draw/texture.h"

namespace runtime {

// The same name always has the same id.
int propertyId(std::string_view name);
std::string_view propertyName(int id);

// What effects read.
enum KnownProperty : int {
    FLASH_OPACITY,  // "_FlashOpacity"  how white it is, 0 to 1
    TINT,           // "_Color"         multiplied with its colour
    FILL_AMOUNT,    // "_FillAmount"    of a Bar or an Area, 0 to 1
    FILL_LENGTH,    // "_Length"        units along which an Area fills; its height where it is not set
    BAR_COLOR,      // "_BarColor"      of what is filled
    FRAME_COLOR,    // "_FrameColor"    of what is not
    START_TIME,     // "_StartTime"     Time::time() when a Walker's present movement began
    STATE,          // "_State"         of a Walker: 0 it appears and walks, 1 it dies
    FLIP_X,         // "_FlipX"         of a Walker: 1 looks to the right, 0 to the left
};

// One value: a number, a colour or four numbers, or a texture. Files write "_FillAmount 0.5",
// "_BarColor #b82e1e" or "_Wind 1 0 0 2".
struct PropertyValue {
    int id = 0;
    Color value{0, 0, 0, 0};  // a number stands in r
    Ptr<Texture> texture;
    std::string toText() const;
    static std::optional<PropertyValue> fromText(std::string_view text);
};

class PropertyValues {
public:
    void set(int id, float value) { obtain(id).value = {value, 0, 0, 0}; }
    void set(int id, const Color& value) { obtain(id).value = value; }
    void set(int id, Ptr<Texture> texture) { obtain(id).texture = std::move(texture); }
    void set(std::string_view name, const auto& value) { set(propertyId(name), value); }

    const PropertyValue* find(int id) const {
        for (auto& v : _all)
            if (v.id == id) return &v;
        return nullptr;
    }
    float number(int id, float otherwise = 0) const {
        auto* found = find(id);
        return found ? found->value.r : otherwise;
    }
    void remove(int id);
    void clear() { _all.clear(); }
    bool empty() const { return _all.empty(); }
    void fields(FieldList& f) { f("values", _all); }

private:
    PropertyValue& obtain(int id);
    std::vector<PropertyValue> _all;
};

// Read by every effect, last.
PropertyValues& globalValues();

NAMED_ENUM(
    Effect, int, Plain,
    Bar,     // filled from the left in the bar's colour, the rest in the frame's
    Area,    // a faint picture that fills up: from its middle, or upwards where its length is not its width
    Walker,  // a picture that looks to the left and lives: it pops up, sways while it walks, collapses
);

// Shared by all renderers that name it; a copy is a material of its own.
struct Material {
    std::string name;
    Effect effect = Effect::Plain;
    PropertyValues values;
    Ptr<Texture> mainTexture;
    void fields(FieldList& f) {
        f("name", name)("effect", effect);
        values.fields(f);
    }
};

}
