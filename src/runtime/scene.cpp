/*
 * Drives the life of objects and components from creation through activation, start and phase
 * hooks to destruction, and copies whole trees. Changes of activity pass through notify, which
 * compares what holds now with what the component was last told. Newly active components that have
 * a start or phase hook queue in _starting, and runStarts moves them into the phase lists.
 * Destroying ends them for references at once, but the memory stays until freeDestroyed. Hooks may
 * call back into the scene, so state is checked again after them.
 */
#include "runtime/scene.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "basics/log.h"
#include "runtime/time/routine.h"

namespace runtime {

namespace {

// L8. False when the hook threw.
bool guarded(SceneComponent& c, void (SceneComponent::*hook)()) {
    // A hook that throws is logged with the object's path and does not keep the other hooks from
    // running.
    try {
        (c.*hook)();
        return true;
    } catch (...) {
        Log::caught(c.object().path());
        return false;
    }
}

bool comesBefore(std::uint64_t a, std::uint64_t b) { return a < b; }

// L9: by row, then by who came first.
std::uint64_t orderOf(int row, std::uint64_t arrival) {
    // The row fills the bits from 40 up, the arrival those below, so one comparison settles both:
    // row -1 has 1048575 on top and comes before row 0 with 1048576. Arrivals must stay below
    // 2^40, or they would spill into the row.
    constexpr std::int64_t MIDDLE = 1 << 20;  // rows may be negative
    return static_cast<std::uint64_t>(MIDDLE + row) << 40 | arrival;
}

// A battle lives on pools. When one of their copies was made depends on the battles before, so there each
// activation counts as a new arrival: else one seed would give different battles.
bool arrivesAnew(int row) { return row >= BAND_BATTLE && row < BAND_OTHERS; }

}

Scene& Scene::get() {
    static auto& scene = *new Scene;
    return scene;
}

// ---- activation: L1, L2, L5

void Scene::adopt(SceneComponent& c) {
    c._order = orderOf(c._class->row, ++_adopted);
    if (!c._object->_activeInScene) return;
    create(c);
    notify(c);
}

void Scene::refresh(SceneObject& tree) {
    // An object is active only if it and everything above it is switched on. A tree whose end has
    // begun cannot wake again.
    bool active = !tree._ending && tree._active && (!tree._parent || tree._parent->_activeInScene);
    if (active == tree._activeInScene) return;
    // _walk is used like a stack, since a hook may cause another refresh: each call works on its
    // own stretch and cuts it off at the end. Indexes are needed because the vector may grow
    // meanwhile.
    auto from = _walk.size();
    mark(tree, active);
    auto to = _walk.size();
    // All components of the tree are created before the first of them is activated, so onActivated
    // can rely on its neighbours.
    if (active)
        for (auto i = from; i < to; ++i) create(*_walk[i]);
    for (auto i = from; i < to; ++i) notify(*_walk[i]);
    _walk.resize(from);
}

// Flags the whole tree first, so that the hooks see it as one.
void Scene::mark(SceneObject& o, bool active) {
    o._activeInScene = active;
    _walk.insert(_walk.end(), o._components.begin(), o._components.end());
    // A kid that is switched off itself keeps sleeping, and its whole branch with it.
    for (auto* kid : o._children)
        if (kid->_active && kid->_activeInScene != active) mark(*kid, active);
}

void Scene::create(SceneComponent& c) {
    // Creation happens once, and waits until the object is active for the first time.
    if (c._created || !c.isAlive() || !c._object->_activeInScene) return;
    c._created = true;
    // A component whose onCreated threw is disabled, so notify does not activate it.
    if (c._class->hooks & HOOK_CREATED && !guarded(c, &SceneComponent::onCreated)) c._enabled = false;
}

void Scene::notify(SceneComponent& c) {
    bool active = c._created && c._enabled && c._object->_activeInScene && !c._ending && c.isAlive();
    if (active == c._notified) return;
    // Noted before the hooks run: a hook that switches the component off again then causes a
    // proper deactivation, not a second activation.
    c._notified = active;
    auto hooks = c._class->hooks;
    if (active) {
        if (arrivesAnew(c._class->row)) c._order = orderOf(c._class->row, ++_adopted);
        if (hooks & HOOK_ACTIVATED) guarded(c, &SceneComponent::onActivated);
        constexpr int JOINS = HOOK_STARTED | HOOK_PHYSICS_STEP | HOOK_FRAME | HOOK_LATE_FRAME;
        // onActivated may already have switched it off again. _waitsForStart keeps a component
        // that goes off and on from being queued twice.
        if (c._notified && !c._waitsForStart && hooks & JOINS) {
            c._waitsForStart = true;
            _starting.push_back(&c);
        }
    } else {
        // Leaves the phases and ends its routines before onDeactivated, so none of them runs after
        // that hook. An entry in _starting stays and is skipped there.
        for (auto& phase : _phases) phase.leave(c);
        if (c._hasRoutines) Routines::endAll(c);
        if (hooks & HOOK_DEACTIVATED) guarded(c, &SceneComponent::onDeactivated);
    }
}

// ---- starts: L3, L4. Only what has started joins the phases.

void Scene::runStarts() {
    static auto& batch =
        *new std::vector<SceneComponent*>;  // it and `_starting` take turns with their memory
    // Repeats until no start hook wakes anything more. The batch is shared between calls, so a
    // hook must not call runStarts itself.
    while (!_starting.empty()) {
        batch.clear();
        batch.swap(_starting);
        std::sort(batch.begin(), batch.end(),
                  [](auto* a, auto* b) { return comesBefore(a->_order, b->_order); });
        for (auto* c : batch) {
            c->_waitsForStart = false;
            if (!c->_notified) continue;
            auto hooks = c->_class->hooks;
            // onStarted runs once in a component's life. One that was activated again passes
            // through here only to rejoin the phases.
            if (!std::exchange(c->_started, true) && hooks & HOOK_STARTED)
                guarded(*c, &SceneComponent::onStarted);
            // onStarted may have switched it off or destroyed it; it must not join a phase then.
            if (!c->_notified) continue;
            if (hooks & HOOK_PHYSICS_STEP) _phases[PHYSICS_STEP].join(*c);
            if (hooks & HOOK_FRAME) _phases[FRAME].join(*c);
            if (hooks & HOOK_LATE_FRAME) _phases[LATE_FRAME].join(*c);
        }
    }
}

// ---- phases: L6, L9

void PhaseList::join(SceneComponent& c) {
    // A place is -1 outside the list, JOINING while it waits for settle, and otherwise the index
    // in _members.
    if (c._place[_phase] != -1) return;
    c._place[_phase] = JOINING;
    _joining.push_back(&c);
}

void PhaseList::leave(SceneComponent& c) {
    int place = std::exchange(c._place[_phase], -1);
    if (place == JOINING) {
        std::erase(_joining, &c);
    } else if (place >= 0) {
        // Leaves a hole instead of closing the gap, so that a loop in run and the places of the
        // other members stay right.
        _members[place] = nullptr;
        _holes = true;
    }
}

void PhaseList::settle() {
    if (!_holes && _joining.empty()) return;
    auto less = [](auto* a, auto* b) { return comesBefore(a->_order, b->_order); };
    // Holes go first, since the comparison reads through the pointers.
    std::erase(_members, nullptr);
    // Only newcomers need sorting. The members are in order already, because an order changes only
    // while its component is outside the lists.
    std::sort(_joining.begin(), _joining.end(), less);
    static auto& merged = *new std::vector<SceneComponent*>;  // a merge in place would allocate each time
    merged.clear();
    std::merge(_members.begin(), _members.end(), _joining.begin(), _joining.end(), std::back_inserter(merged),
               less);
    _members.assign(merged.begin(), merged.end());
    for (std::size_t i = 0; i < _members.size(); ++i) _members[i]->_place[_phase] = static_cast<int>(i);
    _joining.clear();
    _holes = false;
}

void PhaseList::run(void (SceneComponent::*hook)()) {
    settle();
    // A member that an earlier hook switched off is a hole by now and is not called. Newcomers
    // wait for the next settle.
    for (std::size_t i = 0; i < _members.size(); ++i)
        if (auto* c = _members[i]) guarded(*c, hook);
}

void Scene::runPhase(Phase phase) {
    // In the order of Phase, whose value is the index.
    constexpr void (SceneComponent::*HOOKS[])() = {&SceneComponent::onPhysicsStep, &SceneComponent::onFrame,
                                                   &SceneComponent::onLateFrame};
    _phases[phase].run(HOOKS[phase]);
}

// ---- the end: L7

void destroy(SceneObject& object) { Scene::get().end(object); }
void destroy(SceneComponent& component) { Scene::get().end(component); }

void Scene::end(SceneObject& o) {
    if (!o.isAlive()) return;
    if (o.isTemplate())
        throw InvalidOperationException("A template is discarded by who made it: " + o.path());
    // Set before any hook runs, so that no hook can wake the tree again.
    o._ending = true;
    auto from = _walk.size();
    markForEnd(o);
    for (auto i = from, to = _walk.size(); i < to; ++i) notify(*_walk[i]);
    _walk.resize(from);
    // Going on would put the object into _doomed a second time and free it twice.
    if (!o.isAlive()) return;  // a hook was faster
    bury(o);
    std::erase(o.siblings(), &o);  // its own pointer to the parent stays, for logs
    _doomed.push_back(&o);
}

// Also finds what sleeps already but was not told yet: destroy may be called by a hook in the middle of a
// deactivation.
void Scene::markForEnd(SceneObject& o) {
    o._activeInScene = false;
    for (auto* c : o._components)
        if (c->_notified) _walk.push_back(c);
    for (auto* kid : o._children) markForEnd(*kid);
}

void Scene::end(SceneComponent& c) {
    if (!c.isAlive()) return;
    if (&c == c._object->_transform) throw InvalidOperationException("Every object has a transform.");
    c._ending = true;
    notify(c);
    if (!c.isAlive()) return;
    // From here on references to it are false, though its memory lasts until freeDestroyed.
    c.die();
    c.listening.unregister();
    _doomed.push_back(&c);
}

void Scene::bury(SceneObject& o) {
    o.die();
    for (auto* c : o._components) {
        c->die();
        c->listening.unregister();
    }
    for (auto* kid : o.children())
        if (kid->isAlive()) bury(*kid);
}

void Scene::freeDestroyed() {
    // What a hook destroys here goes in the same frame.
    std::vector<Object*> gone;
    // By index and with the size read anew, since onDestroyed may add to _doomed.
    for (std::size_t next = 0; next < _doomed.size(); ++next) {
        auto* doomed = _doomed[next];
        auto end = [](SceneComponent* c) {
            // Clearing the mark makes onDestroyed run once, even when a component and its object
            // are both doomed. One that was never created gets no call.
            if (std::exchange(c->_created, false) && c->_class->hooks & HOOK_DESTROYED)
                guarded(*c, &SceneComponent::onDestroyed);
        };
        if (auto* object = dynamic_cast<SceneObject*>(doomed))
            object->visit(
                [&](const SceneObject& o) {
                    for (auto* c : o._components) end(c);
                },
                true);
        else
            end(static_cast<SceneComponent*>(doomed));
    }
    if (_doomed.empty()) return;
    gone.swap(_doomed);
    // These are plain pointers, which the deletes below would leave dangling.
    std::erase_if(_starting, [](auto* c) { return !c->isAlive(); });

    // Single components leave their objects first, since some of those go too.
    std::erase_if(gone, [](Object* o) {
        auto* c = dynamic_cast<SceneComponent*>(o);
        if (!c) return false;
        std::erase(c->_object->_components, c);
        delete c;
        return true;
    });
    for (auto* o : gone) SceneObject::discardTree(*static_cast<SceneObject*>(o));
}

void Scene::destroyAll(bool keptToo) {
    // Walks a copy, since destroy takes roots out of the list. A root that a hook destroyed
    // meanwhile still has its memory, and end ignores it.
    for (auto* root : std::vector(_roots))
        if (keptToo || !root->keptAcrossScenes) destroy(*root);
}

void Scene::quit() {
    // References, since a quit hook may destroy components that have not had their turn.
    std::vector<Ref<SceneComponent>> all;
    for (auto* root : _roots) root->visit([&](const SceneObject& o) { o.collect(all); }, true);
    for (auto& c : all)
        if (c && c->_created && c->_class->hooks & HOOK_QUIT) guarded(*c, &SceneComponent::onAppQuit);
}

// ---- making and copying

SceneObject& createObject(std::string name, SceneObject* parent) {
    return Scene::get().create(std::move(name), parent);
}
SceneObject& instantiate(const SceneObject& source, SceneObject* parent, bool keepWorld) {
    return Scene::get().copy(source, parent, keepWorld);
}

SceneObject& Scene::create(std::string name, SceneObject* parent) {
    if (parent && parent->isTemplate())
        throw InvalidOperationException("An object of the scene cannot lie in a template.");
    if (parent) parent->demandAlive();
    auto* o = new SceneObject(std::move(name), parent, true);
    o->siblings().push_back(o);
    o->_activeInScene = !parent || parent->isActive();
    o->_transform = &o->add<Transform>();
    return *o;
}

// The copy is whole, but nobody has called its hooks yet.
SceneObject& Scene::copyAsleep(const SceneObject& source, SceneObject* parent, bool inScene) {
    source.demandAlive();
    if (parent) parent->demandAlive();
    auto from = _copied.size();
    auto* copy = copyTree(source, parent, inScene);
    // Only after the whole tree exists, as a reference may point to a part that is copied later.
    // References that lead out of the tree keep their target.
    for (auto i = from; i < _copied.size(); ++i) {
        auto* c = _copied[i];
        repointValue(*c->_class->type, c->_class->begin(c));
    }
    _copied.resize(from);
    // Marks left behind would make a later copy point its references into this one.
    source.visit(
        [](const SceneObject& o) {
            const_cast<SceneObject&>(o)._copy = nullptr;
            for (auto* c : o._components) c->_copy = nullptr;
        },
        true);
    // Listed only now: if the parent lies inside the source, copyTree would otherwise walk into
    // its own copy. A template without a parent is in no list.
    if (parent || inScene) copy->siblings().push_back(copy);
    return *copy;
}

SceneObject& Scene::copy(const SceneObject& source, SceneObject* parent, bool keepWorld) {
    auto& copy = copyAsleep(source, parent, true);
    // Before refresh, so that the first hooks already see the final place.
    if (keepWorld) copy._transform->setPlace(source._transform->place());
    refresh(copy);
    return copy;
}

SceneObject& copyTemplate(const SceneObject& source, SceneObject* parent) {
    if (parent && !parent->isTemplate())
        throw InvalidOperationException("A template cannot lie in the scene.");
    return Scene::get().copyAsleep(source, parent, false);
}

static void copyFields(const ClassInfo& type, SceneComponent* to, const SceneComponent* from) {
    auto* target = static_cast<char*>(type.begin(to));
    auto* source = static_cast<const char*>(type.begin(from));
    for (auto& step : type.copySteps) {
        // Steps with a type are copied by that type's rules, those without as plain bytes.
        if (step.type)
            copyValue(*step.type, target + step.offset, source + step.offset);
        else
            std::memcpy(target + step.offset, source + step.offset, step.size);
    }
}

SceneObject* Scene::copyTree(const SceneObject& from, SceneObject* parent, bool inScene) {
    auto* to = new SceneObject(from.name, parent, inScene);
    const_cast<SceneObject&>(from)._copy = to;
    to->layer = from.layer;
    to->flags = from.flags;
    to->_active = from._active;
    to->_components.reserve(from._components.size());
    for (auto* c : from._components) {
        // A destroyed component stays in its object's list until it is freed, but must not come to
        // life again in a copy.
        if (!c->isAlive()) continue;
        auto& type = *c->_class;
        SceneComponent* copy = type.make();
        copy->_object = to;
        copy->_class = &type;
        copyFields(type, copy, c);
        c->_copy = copy;
        to->_components.push_back(copy);
        if (c == from._transform) to->_transform = static_cast<Transform*>(copy);
        if (inScene) adopt(*copy);  // not active yet: no hook runs
        if (type.type->holdsRefs) _copied.push_back(copy);
    }
    to->_children.reserve(from._children.size());
    for (auto* kid : from._children) to->_children.push_back(copyTree(*kid, to, inScene));
    return to;
}

}
