/*
 * Turns JSON into trees of scene objects and ties this reading to Assets. readTree hands one
 * document to a TreeReader: make creates an object or copies another tree, describe applies its
 * entries and goes on to the kids, and component fields wait in a queue. read works through that
 * queue once the objects stand. Mistakes gather on the way and leave as one exception. A "use"
 * goes through Assets, so one tree may load others while it is read.
 */
#include "runtime/assets/tree.h"

#include <nlohmann/json.hpp>

#include "basics/text.h"
#include "runtime/assets/assets.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/assets/state.h"
#include "runtime/canvas/place.h"
#include "runtime/layers.h"
#include "runtime/packages.h"
#include "runtime/scene.h"

namespace runtime {

namespace {

// Objects are made first. When all of them stand, the fields of their components are read in the order of the
// text, so that a reference finds its target wherever it stands. A mistake is noted and the rest goes on.
class TreeReader {
public:
    explicit TreeReader(const std::string& file) : _file(file) {}

    Ptr<SceneObject> read(const Json& json, const std::string& name) {
        // The pointer has discardTree as its deleter from the start, so the throw at the end takes
        // the half-read tree away with its kids.
        Ptr<SceneObject> root(make(json, nullptr), [](SceneObject* o) { SceneObject::discardTree(*o); });
        if (!json.is_object() || !json.contains("name")) root->name = name;
        describe(*root, json);
        for (auto& [component, fields] : _later) readFields(*component, *fields);
        if (!_mistakes.empty()) throw FormatException(joinText(_mistakes, "\n"));
        return root;
    }

private:
    // Runs one step; what it throws becomes a mistake.
    template <class Step> void attempt(const std::string& where, Step step) {
        try {
            step();
        } catch (const FormatException& e) {  // names its place
            _mistakes.push_back(e.message());
        } catch (const std::exception& e) {
            mistake(where, e.what());
        }
    }
    void mistake(const std::string& where, const std::string& what) {
        _mistakes.push_back(where + ": " + what);
    }
    std::string place(const SceneObject& o) const { return _file + ": " + o.path(); }
    std::string placeOf(const SceneComponent& c) const {
        return place(c.object()) + ": " + std::string(c.classInfo().name);
    }

    // A "use" that fails is noted and an empty object stands in, so that the entries beside it are
    // still read and their mistakes found in the same run.
    SceneObject* make(const Json& json, SceneObject* parent) {
        if (json.is_object() && json.contains("use")) {
            SceneObject* copy = nullptr;
            std::string where = parent ? place(*parent) : _file;
            // The object does not exist yet, so its place is put together from the parent and the
            // text. A name that is no string must not throw here: that would be caught only around
            // the whole "kids" list and cost the siblings that follow.
            if (parent && json.contains("name") && json["name"].is_string())
                where += "/" + json["name"].get<std::string>();
            where += ": use";
            attempt(where, [&] {
                auto key = fromJson<std::string>(json["use"], where);
                auto used = Assets::get<SceneObject>(key);
                if (!used) throw FormatException(where + ": there is no tree \"" + key + "\"");
                copy = &copyTemplate(*used, parent);
            });
            if (copy) return copy;
        }
        return &SceneObject::makeTemplate("", parent);
    }

    void describe(SceneObject& o, const Json& json) {
        if (!json.is_object()) return mistake(place(o), "an object expected");
        if (json.contains("name"))
            attempt(place(o), [&] { o.name = fromJson<std::string>(json["name"], place(o) + ": name"); });
        // This comes before the entries, wherever "rect" or "box" stands among them, so that
        // position, rotation and scale are read into the transform that the object ends up with.
        if (json.contains("rect") || json.contains("box")) o.useRect();
        for (auto& [key, value] : json.items())
            attempt(place(o) + ": " + key, [&] { readEntry(o, key, value); });
    }

    // The order of the tests decides: fixed words, then '@' for a path, then a capital for a
    // component class, then "set", "add" and "kids". With an empty key, key[0] is the closing
    // zero, which matches none of them, so it ends as an unknown entry.
    void readEntry(SceneObject& o, const std::string& key, const Json& value) {
        auto where = place(o) + ": " + key;
        if (key == "name" || key == "use") return;
        if (key == "active") return o.setActive(fromJson<bool>(value, where));
        if (key == "layer") return readLayer(o, value, where);
        if (key == "position") return readField(o.transform(), key, value);
        // A single number turns about z: 90 is read as [0, 0, 90]. The list is a temporary, which
        // readField may take but readLater may not, as that one keeps the address.
        if (key == "rotation")
            return readField(o.transform(), key, value.is_number() ? Json{0, 0, value} : value);
        // 2 is read as [2, 2, 1], so the depth stays as it is.
        if (key == "scale")
            return readField(o.transform(), key, value.is_number() ? Json{value, value, 1} : value);
        if (key == "rect") return readLater(o.transform(), value);
        if (key == "box") return placeBox(o.rectTransform(), value, where);
        if (key[0] == '@') return change(o, key, value, where);
        if (key[0] >= 'A' && key[0] <= 'Z') return readComponent(o, key, value);
        if (key == "set") {
            if (!value.is_object()) throw FormatException(where + ": an object expected");
            for (auto& [target, changes] : value.items()) change(o, target, changes, where);
            return;
        }
        if (key != "add" && key != "kids")
            throw FormatException(place(o) + ": unknown entry \"" + key + "\"");
        if (!value.is_array()) throw FormatException(where + ": a list expected");
        for (auto& item : value) {
            if (key == "add") {
                addComponent(o, item, where);
            } else {
                describe(*make(item, &o), item);
            }
        }
    }

    // Layers run from 0 to 31. With 32 or -1 the object goes back to layer 0 before the throw, so
    // no number out of range stays in the tree.
    void readLayer(SceneObject& o, const Json& value, const std::string& where) {
        o.layer =
            value.is_string() ? layerOf(value.get_ref<const std::string&>()) : fromJson<int>(value, where);
        if (o.layer >= 0 && o.layer < 32) return;
        o.layer = 0;
        throw FormatException(where + ": there is no layer " + value.dump());
    }

    void addComponent(SceneObject& o, const Json& item, const std::string& where) {
        // An object with two entries is refused, since one item adds one component. Unlike
        // readComponent, this adds another even if the class is there already.
        bool named = item.is_object() && item.size() == 1;
        if (!named && !item.is_string())
            return mistake(where, "\"Component\" or {\"Component\": {fields}} expected");
        auto& name = named ? item.begin().key() : item.get_ref<const std::string&>();
        auto* type = ComponentTypes::find(name);
        if (!type) return mistake(where, "there is no component " + name);
        auto& component = o.add(*type);
        if (named) readLater(component, item.front());
    }

    // Takes the first match in the object's order. For a name that ComponentTypes does not know,
    // type is null and matches nothing, but a component whose class carries that name is still
    // found.
    static SceneComponent* componentNamed(const SceneObject& o, const std::string& name) {
        auto* type = ComponentTypes::find(name);
        for (auto* component : o.components())
            if (&component->classInfo() == type || component->classInfo().name == name) return component;
        return nullptr;
    }

    // Changes the component, or adds it where there is none.
    void readComponent(SceneObject& o, const std::string& name, const Json& fields) {
        auto* component = componentNamed(o, name);
        if (fields.is_null())
            return component ? drop(*component) : mistake(place(o), "there is no " + name + " here");
        if (component) return readLater(*component, fields);
        auto* type = ComponentTypes::find(name);
        if (!type) return mistake(place(o), "there is no component " + name);
        readLater(o.add(*type), fields);
    }

    // One entry of "set".
    void change(SceneObject& o, const std::string& target, const Json& changes, const std::string& where) {
        if (target.starts_with('@')) {
            // The path is followed now, not at the end as with references: it reaches the objects
            // of a used tree and kids already read, but not kids from an entry still to come.
            auto* below = follow(o, target);
            return below ? describe(*below, changes) : mistake(where, "\"" + target + "\" leads nowhere");
        }
        if (auto* component = componentNamed(o, target)) return readLater(*component, changes);
        mistake(where, "there is no " + target + " here");
    }

    void drop(SceneComponent& component) {
        // The queue lets go first; otherwise read would later write fields into a component that
        // is gone. An earlier entry may have left some open.
        std::erase_if(_later, [&](const Fields& open) { return open.component == &component; });
        SceneObject::discard(component);
    }

    // Only addresses are stored, so the JSON has to live until read is done. A component may be
    // queued twice, as by "add" and then "set"; the later entry overwrites the fields they share.
    void readLater(SceneComponent& component, const Json& fields) {
        if (&component == &component.transform())
            readFields(component, fields);  // has no references, and a "rect" may replace it
        else
            _later.push_back({&component, &fields});
    }

    void readFields(SceneComponent& component, const Json& fields) {
        if (!fields.is_object()) return mistake(placeOf(component), "an object with fields expected");
        for (auto& [name, value] : fields.items())
            attempt(placeOf(component) + "." + name, [&] { readField(component, name, value); });
    }

    // The field's address is the start of the component's fields plus its offset. readJson writes
    // the value there and lists the references in it, which are then followed from the component's
    // object.
    void readField(SceneComponent& component, const std::string& name, const Json& value) {
        auto& type = component.classInfo();
        auto* field = type.type->find(name);
        if (!field) throw FormatException(placeOf(component) + ": no field \"" + name + "\"");
        auto where = placeOf(component) + "." + name;
        void* at = static_cast<char*>(type.begin(&component)) + field->offset;
        std::vector<OpenRef> refs;
        readJson(*field->type, at, value, where, &refs);
        noteReferences(*field->type, at, where);
        for (auto& ref : refs) {
            // A bad reference is noted, not thrown, so the others in a list such as ["@^",
            // "@/Door"] are still bound.
            auto* target = follow(component.object(), ref.path);
            if (!target || !ref.type->bind(ref.at, target))
                mistake(ref.where, "\"" + ref.path + "\" leads to no " + std::string(ref.type->name));
        }
    }

    // Gives null for a path without '@', for a step that finds nothing and for '^' at the top. '@'
    // alone is the object itself.
    static SceneObject* follow(SceneObject& from, std::string_view path) {
        if (!path.starts_with('@')) return nullptr;
        path.remove_prefix(1);
        SceneObject* o = &from;
        if (path.starts_with('/')) {
            while (o->parent()) o = o->parent();
            path.remove_prefix(1);
        }
        while (o && !path.empty()) {
            auto step = path.substr(0, path.find('/'));
            // The slash goes with its step: "wing/tip" loses 5 characters and leaves "tip", where
            // 4 is cut down to the 3 that remain.
            path.remove_prefix(std::min(path.size(), step.size() + 1));
            if (step == "^")
                o = o->parent();
            else if (step != ".")
                o = o->find(step).orNull();
        }
        return o;
    }

    struct Fields {
        SceneComponent* component;
        const Json* json;
    };
    const std::string& _file;
    std::vector<Fields> _later;
    std::vector<std::string> _mistakes;
};

Ptr<SceneFile> readScene(const AssetFile& file) {
    auto json = file.json();
    // The check stands here because describe would accept entries such as "position" or "add" at
    // the top too.
    for (auto& [key, value] : json.items())
        if (key != "kids")
            throw FormatException(file.name + ": a scene has \"kids\" only, not \"" + key + "\"");
    return makePtr<SceneFile>(SceneFile{readTree(json, "", file.name)});
}

}

Ptr<SceneObject> readTree(const Json& json, const std::string& name, const std::string& file) {
    return TreeReader(file).read(json, name);
}

void registerTrees() {
    Assets::addKind<SceneObject>(".tree.json", [](const AssetFile& file) {
        // "Monsters/Egg" gives "Egg". A key without a slash stays whole, as npos + 1 is 0.
        return readTree(file.json(), file.key.substr(file.key.rfind('/') + 1), file.name);
    });
    Assets::addKind<SceneFile>(".scene.json", readScene);
}

}
