#pragma once
// What is in the scene, and the calls that put it there and take it away. There is one scene; files add to it
// or replace it.
#include <string>
#include <vector>

#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace runtime {

// A new, empty object in the scene.
SceneObject& createObject(std::string name, SceneObject* parent = nullptr);

// A copy of a template, or of an object in the scene, with every listed field. References inside of the tree
// point into the copy, others stay; what happened to the source since it was made is not copied.
SceneObject& instantiate(const SceneObject& source, SceneObject* parent = nullptr, bool keepWorld = false);
template <class T> T& instantiate(const T& source, SceneObject* parent = nullptr, bool keepWorld = false) {
    return *instantiate(source.object(), parent, keepWorld).template get<T>();
}
// The same as part of another template, or as one of its own, for loaders.
SceneObject& copyTemplate(const SceneObject& source, SceneObject* parent = nullptr);

// Ends an object with all its children, or a single component. From here on every Ref to it is empty.
void destroy(SceneObject& object);
void destroy(SceneComponent& component);
template <class T> void destroy(const Ref<T>& what) {
    if (what) destroy(*what);
}

// The components that one phase of the frame reaches, in their order.
class PhaseList {
public:
    explicit PhaseList(Phase phase) : _phase(phase) {}
    void join(SceneComponent& c);
    void leave(SceneComponent& c);
    void run(void (SceneComponent::*hook)());

private:
    static constexpr int JOINING = -2;
    void settle();
    Phase _phase;
    bool _holes = false;
    std::vector<SceneComponent*> _members, _joining;
};

class Scene {
public:
    static Scene& get();

    const std::vector<SceneObject*>& roots() const { return _roots; }
    // Everything but what is kept across scenes; all of it when asked.
    void destroyAll(bool keptToo = false);

    template <class T> Ref<T> findFirst() const {
        for (auto* root : _roots)
            if (auto found = root->getInChildren<T>()) return found;
        return {};
    }
    template <class T> std::vector<Ref<T>> findAllActive() const {
        std::vector<Ref<T>> all;
        for (auto* root : _roots)
            for (auto& found : root->getAllInChildren<T>()) all.push_back(found);
        return all;
    }

    // The calls above, as members.
    SceneObject& create(std::string name, SceneObject* parent);
    SceneObject& copy(const SceneObject& source, SceneObject* parent, bool keepWorld);
    SceneObject& copyAsleep(const SceneObject& source, SceneObject* parent, bool inScene);
    void end(SceneObject& object);
    void end(SceneComponent& component);

    // The parts of a frame, in the order in which Runtime::step calls them.
    void runStarts();
    void runPhase(Phase phase);
    void freeDestroyed();
    void quit();  // tells every component that the game ends

private:
    friend class SceneObject;
    friend class SceneComponent;

    void adopt(SceneComponent& c);
    void refresh(SceneObject& tree);  // after a change of its flag or place: creates, activates, deactivates
    void mark(SceneObject& o, bool active);
    void markForEnd(SceneObject& o);
    void create(SceneComponent& c);
    void notify(SceneComponent& c);
    void bury(SceneObject& o);
    SceneObject* copyTree(const SceneObject& from, SceneObject* parent, bool inScene);

    std::vector<SceneObject*> _roots;
    PhaseList _phases[PHASES] = {PhaseList(PHYSICS_STEP), PhaseList(FRAME), PhaseList(LATE_FRAME)};
    std::vector<SceneComponent*> _starting;  // wait for onStarted or for their place in the phases
    std::vector<SceneComponent*> _walk;      // a stack: trees that are being activated, one inside another
    std::vector<SceneComponent*> _copied;    // of the copy under way, those with references
    std::vector<Object*> _doomed;
    std::uint64_t _adopted = 0;
};

}
