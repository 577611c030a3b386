// Hooks that change the scene under their own feet: each thing a hook may do, done by each hook.
#include <gtest/gtest.h>

#include <array>
#include <functional>
#include <set>

#include "basics/log.h"
#include "runtime/physics/physics.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time/routine.h"

using namespace runtime;

namespace {

// MOMENTS comes last and is their number, the end of the test's loop.
enum Moment { CREATED, ACTIVATED, STARTED, PHYSICS, FRAME_, LATE, DEACTIVATED, DESTROYED, MOMENTS };

struct Witness;
std::function<void(Witness&)> act;
Moment when;
const char* who;
// Witnesses between onCreated and onDestroyed; it must be empty when a round is over.
std::set<Witness*> living;

// Holds the runtime to its word at each call, and does `act` once, where `who` and `when` say.
struct Witness : SceneComponent {
    // What the witness has been through so far. The hooks check their order against these: created
    // once, awake and asleep in turn, started once however often it is activated.
    bool created = false, awake = false, started = false, destroyed = false;

    void at(Moment moment) {
        // In onDestroyed the component already counts as dead, in all other hooks as alive.
        EXPECT_EQ(isAlive(), moment != DESTROYED);
        // `act` is emptied before it runs, so the hooks that the deed itself sets off do not
        // repeat it. An empty `act` also tells the test that the moment has come.
        if (moment == when && object().name == who && act) std::exchange(act, nullptr)(*this);
    }
    void onCreated() override {
        EXPECT_FALSE(std::exchange(created, true));
        living.insert(this);
        at(CREATED);
    }
    void onActivated() override {
        EXPECT_TRUE(created && !std::exchange(awake, true));
        // Goes on frame after frame and must end with the deactivation, or it finds the witness
        // asleep.
        Routines::start(*this, [this] {
            EXPECT_TRUE(isAlive() && awake);
            return Wait::nextFrame();
        });
        at(ACTIVATED);
    }
    void onStarted() override {
        EXPECT_TRUE(awake && !std::exchange(started, true));
        at(STARTED);
    }
    void step(Moment moment) {
        EXPECT_TRUE(awake && started);
        at(moment);
    }
    void onPhysicsStep() override { step(PHYSICS); }
    void onFrame() override { step(FRAME_); }
    void onLateFrame() override { step(LATE); }
    void onDeactivated() override {
        EXPECT_TRUE(std::exchange(awake, false));
        at(DEACTIVATED);
    }
    void onDestroyed() override {
        // A witness that is awake must hear onDeactivated first.
        EXPECT_TRUE(created && !awake && !std::exchange(destroyed, true));
        // Comes before at(), whose deed may throw and would then leave the witness in the list.
        living.erase(this);
        at(DESTROYED);
    }
};

// parent > object > kid, each with a body, a shape and witnesses around them.
SceneObject& makeTree() {
    SceneObject* above = nullptr;
    for (auto* name : {"parent", "object", "kid"}) {
        above = &SceneObject::makeTemplate(name, above);
        // One witness before the body and the shape and one after them, so that the deeds happen
        // on both sides of the physics components.
        above->add<Witness>();
        above->add<RigidBody>();
        above->add<CircleCollider>();
        above->add<Witness>();
    }
    while (above->parent()) above = above->parent();
    return *above;
}

// None while the last one is being destroyed.
SceneObject* top() {
    auto& roots = Scene::get().roots();
    return roots.empty() ? nullptr : roots.front();
}

struct Deed {
    const char* name;
    std::function<void(Witness&)> act;
};
const Deed DEEDS[] = {
    {"destroy its object", [](Witness& w) { destroy(w.object()); }},
    {"destroy itself", [](Witness& w) { destroy(w); }},
    {"destroy the top",
     [](Witness&) {
         // While the last root is being destroyed there may be none left to take.
         if (top()) destroy(*top());
     }},
    {"destroy the kids",
     [](Witness& w) {
         for (auto* kid : w.object().children()) destroy(*kid);
     }},
    {"destroy the body", [](Witness& w) { destroy(w.object().get<RigidBody>()); }},
    {"switch off", [](Witness& w) { w.object().setActive(false); }},
    {"switch off and on", [](Witness& w) { w.object().setActive(false), w.object().setActive(true); }},
    {"switch on", [](Witness& w) { w.object().setActive(true), w.setEnabled(true); }},
    {"switch the top off and on",
     [](Witness&) {
         if (auto* it = top()) it->setActive(false), it->setActive(true);
     }},
    {"disable itself", [](Witness& w) { w.setEnabled(false); }},
    {"move to the top", [](Witness& w) { w.object().setParent(nullptr); }},
    {"move away and destroy what was above",
     [](Witness& w) {
         // Fetched first, since after the move parent() would no longer lead there.
         auto* above = w.object().parent();
         w.object().setParent(nullptr);
         if (above) destroy(*above);
     }},
    {"bring in another", [](Witness& w) { instantiate(w.object(), &w.object()); }},
    {"add a component", [](Witness& w) { w.object().add<Witness>(); }},
    {"throw", [](Witness&) { throw InvalidOperationException("on purpose"); }},
};

}

// Runs 15 deeds at 8 moments by 3 objects, 360 rounds. Each round takes a fresh copy of the tree
// through its whole life, creation, frames, off, on and destruction, so that every moment comes
// up, and then checks that nothing is left.
TEST(Reentry, AnyHookMayChangeTheSceneAroundIt) {
    LogCapture log;
    auto& tree = makeTree();
    for (auto& deed : DEEDS)
        for (int moment = 0; moment < MOMENTS; ++moment)
            for (auto* name : {"parent", "object", "kid"}) {
                SCOPED_TRACE(std::string(deed.name) + " at " + std::to_string(moment) + " by the " + name);
                // Must be set before instantiate(), which may already call the first hooks.
                act = deed.act, when = Moment(moment), who = name;
                // A Ref, because the deed may destroy the copy at any time; the steps below ask it
                // before each use.
                Ref<SceneObject> top = instantiate(tree);
                Runtime::steps(2, 0.06);
                if (top) top->setActive(false);
                Runtime::step(0.06);
                if (top) top->setActive(true);
                Runtime::step(0.06);
                Scene::get().destroyAll(true);
                Runtime::step(0.06);
                Scene::get().destroyAll(true);  // what an onDestroyed brought in
                Runtime::step(0.06);
                // Without this, a hook that is not called at all would pass unnoticed.
                EXPECT_FALSE(act) << "never happened";
                EXPECT_TRUE(living.empty());
                EXPECT_TRUE(Scene::get().roots().empty());
                std::array<Ref<Collider>, 1> found;
                EXPECT_EQ(Physics::overlapCircle({}, 1e6f, {}, found), 0);
                living.clear();
                // Ends at the first failing round, whose trace names the deed, the moment and the
                // object.
                if (HasFailure()) return;
            }
    // The tree is made of templates, which are not among the scene's roots, so destroyAll() does
    // not reach it.
    SceneObject::discardTree(tree);
}
