#pragma once
// One node of a behaviour tree: a question, a deed, or a rule for the tasks below it.
//
//   struct Howl : Task {
//       Shared<float> loudness;
//       void fields(FieldList& f) { f("loudness", loudness); }
//       TaskStatus onUpdate() override { play(valueOf(loudness)); return TaskStatus::Success; }
//   };
//
// Files know it once a package says TaskTypes::add<Howl>().
#include <any>
#include <map>

#include "basics/error.h"
#include "basics/json.h"

namespace runtime {

class BehaviourTree;
class SceneObject;

enum class TaskStatus { Running, Success, Failure };

// The values that the tasks of one tree pass to each other, by name.
class TreeVariables {
public:
    // Made when it is first asked for; it keeps its place and its type from then on. Throws
    // InvalidCastException when it is asked for as another type.
    template <class T> T& get(std::string_view name) {
        auto found = _all.find(name);
        if (found == _all.end()) found = _all.emplace(name, T()).first;
        if (T* value = std::any_cast<T>(&found->second)) return *value;
        throw InvalidCastException("The variable " + found->first + " is no " + std::string(typeName<T>()) +
                                   ".");
    }

private:
    std::map<std::string, std::any, std::less<>> _all;
};

// False when the text is no JSON of such a value.
bool readValue(const Type& type, void* at, std::string_view text);

// A field that is a variable of the tree, "$aim", or has a value of its own, 0.5 or "[0, 2]".
template <class T> struct Shared {
    std::string name = {};  // empty: it has its own
    T own = {};

    std::string toText() const { return "$" + name; }
    static std::optional<Shared> fromText(std::string_view text) {
        if (text.starts_with('$')) return Shared{std::string(text.substr(1))};
        Shared constant;
        return readValue(typeOf<T>(), &constant.own, text) ? std::optional(constant) : std::nullopt;
    }
};

class Task {
public:
    virtual ~Task() = default;
    void fields(FieldList&) {}

    virtual void onAwake() {}           // once, before the tree first runs
    virtual void onStart() {}           // each time the task begins
    virtual TaskStatus onUpdate() = 0;  // in the same tick, and in each one while it answers Running
    virtual void onEnd() {}             // when it has answered otherwise, or is cut short
    virtual void onReset() {}           // when the tree begins a new life

    // Begins it where it does not run yet, and takes a step. Those below it end with it.
    TaskStatus tick();
    // Cuts it short, if it runs.
    void stop();

    std::vector<std::unique_ptr<Task>> children;

protected:
    BehaviourTree& tree() const { return *_tree; }
    SceneObject& object() const;
    TreeVariables& variables() const;
    template <class T> T& valueOf(Shared<T>& field) const {
        return field.name.empty() ? field.own : variables().get<T>(field.name);
    }

private:
    friend class BehaviourTree;
    BehaviourTree* _tree = nullptr;
    bool _isRunning = false;
};

// The tasks that files may name, under their class names.
class TaskTypes {
public:
    template <class... T> static void add() { (add(typeName<T>(), make<T>), ...); }
    // A task with all below it. Throws FormatException.
    static std::unique_ptr<Task> read(const Json& json, const std::string& where);

private:
    using Make = std::unique_ptr<Task> (*)(const Json& fields, const std::string& where);
    template <class T> static std::unique_ptr<Task> make(const Json& fields, const std::string& where) {
        auto task = std::make_unique<T>();
        readJson(typeOf<T>(), task.get(), fields, where);
        return task;
    }
    static void add(std::string_view name, Make make);
    static std::map<std::string_view, Make>& all();
};

}
