/*
 * Starts, steps and stops tasks, and builds them from JSON. tick and stop share _isRunning, so
 * that onStart comes once at the beginning of a run and onEnd once at its end. read finds types in
 * the table that add fills, so a task must be added before a file can name it.
 */
#include "runtime/behaviour/task.h"

#include <nlohmann/json.hpp>

#include "runtime/behaviour/behaviourtree.h"

namespace runtime {

bool readValue(const Type& type, void* at, std::string_view text) try {
    readJson(type, at, parseJson(text, "value"), "value");
    return true;
} catch (const FormatException&) {
    return false;
}

TaskStatus Task::tick() {
    if (!_tree->isRunning()) return TaskStatus::Failure;  // what a task before it did has ended the tree
    if (!std::exchange(_isRunning, true)) onStart();
    TaskStatus status = onUpdate();
    if (status != TaskStatus::Running) stop();
    return status;
}

void Task::stop() {
    // Cleared before anything else, so a stop from within onEnd does nothing. The children end
    // before their parent does.
    if (!std::exchange(_isRunning, false)) return;
    for (auto& child : children) child->stop();
    onEnd();
}

SceneObject& Task::object() const { return _tree->object(); }
TreeVariables& Task::variables() const { return _tree->variables; }

std::map<std::string_view, TaskTypes::Make>& TaskTypes::all() {
    static auto& types = *new std::map<std::string_view, Make>;
    return types;
}

void TaskTypes::add(std::string_view name, Make make) { all()[name] = make; }

std::unique_ptr<Task> TaskTypes::read(const Json& json, const std::string& where) {
    // A bare name is read as a task without fields: "Howl" becomes {"Howl": {}}.
    if (json.is_string()) return read(Json{{json.get<std::string>(), Json::object()}}, where);
    if (!json.is_object() || json.size() != 1) throw FormatException(where + ": one task expected");
    std::string name = json.begin().key(), place = where + "/" + name;
    auto type = all().find(name);
    if (type == all().end()) throw FormatException(place + ": there is no such task");

    Json fields = json.begin().value();
    if (fields.is_array()) fields = Json{{"do", fields}};
    if (!fields.is_object()) throw FormatException(place + ": fields or a list of tasks expected");
    Json below = fields.value("do", Json::array());
    // Taken out so that the maker is handed only the task's own fields.
    fields.erase("do");
    auto task = type->second(fields, place);
    for (auto& child : below) task->children.push_back(read(child, place));
    return task;
}

}
