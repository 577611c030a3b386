/*
 * Tries out all files and gathers what is wrong with them. While `check` runs, the state points to
 * an AssetCheck; readers put their mistakes and the references they come across there, under its
 * lock because workers read too. Once all files are read, each reference is followed to see
 * whether it leads to a file or part. Without that pointer, noting does nothing, so ordinary loads
 * pass through the same code.
 */
#include <algorithm>

#include "basics/scopeguard.h"
#include "basics/text.h"
#include "runtime/assets/state.h"

namespace runtime {

// Walks the value along with the description of its type and builds up the place on the way: the
// second item of the field `icons` in "a.json" is noted as "a.json.icons[1]". Values of a map keep
// the place of the map.
void noteReferences(const Type& type, const void* at, const std::string& where) {
    auto* check = Assets::state().check;
    if (!check) return;
    // A type is recognized by the address of its description, and before the general cases, so a
    // reference is noted whole.
    if (&type == &typeOf<AssetReference>()) {
        std::lock_guard guard(check->lock);
        check->mentions.push_back({where, *static_cast<const AssetReference*>(at)});
    } else if (type.kind == Kind::Record) {
        for (auto& f : type.fields)
            noteReferences(*f.type, static_cast<const char*>(at) + f.offset,
                           where + "." + std::string(f.name));
    } else if (type.kind == Kind::Map) {
        type.each(at, [&](const void*, const void* value) { noteReferences(*type.element, value, where); });
    } else if (type.element) {
        for (std::size_t i = 0, count = type.count(at); i < count; ++i)
            noteReferences(*type.element, type.item(at, i), formatText("{0}[{1}]", where, i));
    }
}

void Assets::noteMistake(const std::string& file, const std::string& message) {
    auto* check = state().check;
    if (!check) return;
    std::lock_guard guard(check->lock);
    // Each line has to name its file, since the lines are sorted later: "a.json: bad\nno end" for
    // "a.json" gives "a.json: bad" and "a.json: no end".
    for (auto& line : splitText(message, '\n'))
        check->mistakes.push_back(line.starts_with(file) ? line : file + ": " + line);
}

// Whether any kind of asset has such a file, and such a part in it.
bool Assets::leadsSomewhere(const AssetReference& reference) {
    // A reference does not say which type it wants, so one fitting kind is enough. Whether a part
    // exists is known only by loading it.
    for (auto& kind : state().kinds) {
        if (state().find(kind.ending, reference.id, {}).empty()) continue;
        if (reference.subObjectName.empty()) return true;
        for (auto& part : state().partKinds) {
            if (part.whole != kind.type) continue;
            auto load = start(part.type, {reference.toText()});
            finish(*load);
            if (load->asset()) return true;
        }
    }
    return false;
}

void Assets::checkAll(std::string_view leaveOut) {
    std::vector<std::shared_ptr<AssetLoad>> all;
    std::filesystem::recursive_directory_iterator entries(root());
    for (auto& entry : entries) {
        auto name = std::filesystem::relative(entry.path(), root()).generic_string();
        if (name == leaveOut) entries.disable_recursion_pending();
        if (!entry.is_regular_file() || name.ends_with(".md")) continue;
        // With the endings ".json" and ".atlas.json", "Gear.atlas.json" belongs to the second.
        const Kind* kind = nullptr;  // the longest ending that fits
        for (auto& known : state().kinds)
            if (name.ends_with(known.ending) && (!kind || known.ending.size() > kind->ending.size()))
                kind = &known;
        if (!kind) {
            state().check->mistakes.push_back(name + ": no kind of asset has this ending");
            continue;
        }
        auto key = name.substr(0, name.size() - kind->ending.size());
        // "Atlas/Gear@HD" becomes "Atlas/Gear", the key that a game would ask for.
        for (auto* label : LABELS)
            if (key.ends_with(std::string("@") + label)) key.resize(key.rfind('@'));
        // Goes past `start`, which would pick one file for a key; here every variant has to be
        // read.
        all.push_back(startFile(*kind, {key, name, entry.path()}));
    }
    // Waits only after all are started, so that the workers can read side by side.
    for (auto& load : all) finish(*load);
}

std::vector<std::string> Assets::check(std::string_view leaveOut) {
    if (!std::filesystem::is_directory(root())) return {root().string() + ": there is no such folder"};
    clear();  // what is loaded would not be read again
    AssetCheck found;
    state().check = &found;
    // `found` lives on this stack, so the pointer must be reset even when an exception leaves.
    ScopeGuard end([] { state().check = nullptr; });
    checkAll(leaveOut);
    for (auto& [where, reference] : found.mentions)
        if (reference && !leadsSomewhere(reference))
            found.mistakes.push_back(formatText("{0}: there is no asset \"{1}\"", where, reference));

    std::vector<std::string> lines = std::move(found.mistakes);
    // Workers end in varying order; sorting makes the answer steady and brings equal lines
    // together, as `unique` drops only neighbours.
    std::sort(lines.begin(), lines.end());
    lines.erase(std::unique(lines.begin(), lines.end()),
                lines.end());  // a broken tree is read by all who use it
    return lines;
}

}
