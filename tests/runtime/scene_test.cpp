// The life of scene objects, rule by rule (see runtime/component.h).
#include <gtest/gtest.h>

#include <functional>

#include "basics/log.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time/routine.h"
#include "runtime/time/time.h"

using namespace runtime;

namespace {

// Every Probe writes here and take() empties it, so an expectation sees just what has happened
// since the last take.
std::string trace;
std::string take() { return std::exchange(trace, ""); }
// Text that was written before the step and not yet taken stands in front of what the step adds.
std::string frame() {
    Runtime::step();
    return take();
}

struct IHit {
    virtual ~IHit() = default;
    virtual int hit() = 0;
};

// Writes down each hook that reaches it, and runs what a test gave it.
struct Probe : SceneComponent {
    std::string id;
    std::function<void()> inCreated, inStarted, inFrame, inDeactivated;
    // The mark is written before the callback runs. So a hook that throws still leaves its mark,
    // and whatever the callback sets off stands behind it. The labels bring their own blank: id
    // "a" gives "a+ " for created but "a on " for activated.
    void say(const char* what, const std::function<void()>& then = {}) {
        trace += id + what + " ";
        if (then) then();
    }
    void onCreated() override { say("+", inCreated); }
    void onActivated() override { say(" on"); }
    void onStarted() override { say(" start", inStarted); }
    void onFrame() override { say(" frame", inFrame); }
    void onLateFrame() override { say(" late"); }
    void onDeactivated() override { say(" off", inDeactivated); }
    void onDestroyed() override { say("-"); }
    // The listed fields are what a copy takes over, so an instantiated probe keeps its id. The
    // callbacks are not listed, and a copy starts without them.
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("id", id);
    }
};
struct Body {
    virtual ~Body() = default;
    double mass = 1;
};
// Has three bases, so that references to Probe, IHit and SceneComponent have to find the right
// part of one object. Body's mass is left out of fields() on purpose of the copy test, which
// expects it to fall back to 1.
struct Target : Body, Probe, IHit {  // the component does not begin where the object does
    int health = 7;
    Ref<Probe> ally;
    Ref<IHit> enemy;
    std::vector<Ref<SceneObject>> parts;
    int hit() override { return --health; }
    void fields(FieldList& f) {
        Probe::fields(f);
        f("health", health)("ally", ally)("enemy", enemy)("parts", parts);
    }
};
struct Idle : SceneComponent {};
// A lower row than that of a plain Probe, which puts it ahead in start, frame and late phase even
// when it was created later.
struct First : Probe {
    static constexpr int FRAME_ROW = -1;
};
// The hooks of a type are known at compile time from what it overrides. Target gets the frame hook
// through Probe, while nothing in its bases overrides the physics step.
static_assert(hooksOf<Idle>() == 0 && (hooksOf<Target>() & HOOK_FRAME) &&
              !(hooksOf<Target>() & HOOK_PHYSICS_STEP));

// The id is set after add() has returned. On an active object the created and activated hooks have
// then already run with an empty id, so their marks are thrown away here. A test that wants to see
// these hooks instantiates a template or adds to an inactive object.
template <class T = Probe> T& put(SceneObject& o, const char* id) {
    auto& c = o.add<T>();
    c.id = id;
    take();
    return c;
}

class SceneTest : public testing::Test {
protected:
    // Destroyed objects write their last marks in the step, so the step has to come before the
    // take. Otherwise the "-" of an earlier test would show up in the next one.
    void SetUp() override {  // clean also where all tests share a process
        Scene::get().destroyAll(true);
        Runtime::step();
        take();
    }
    LogCapture log;
};

}

TEST_F(SceneTest, ReferencesKnowWhatIsGone) {
    Ref<Probe> none;
    EXPECT_FALSE(none);
    EXPECT_THROW(none->say(""), NullReferenceException);
    auto& o = createObject("a");
    // One object is held through three types whose parts may lie at different addresses. They must
    // still compare equal, and a hit through the interface must reach the same health, which goes
    // from 7 to 6.
    Ref<Target> target = o.add<Target>();
    Ref<IHit> hit = target;
    Ref<SceneComponent> component = target;
    EXPECT_EQ(hit->hit(), 6);
    EXPECT_EQ(component, target);
    EXPECT_EQ(o.get<IHit>(), hit);
    EXPECT_EQ(o.get<Probe>(), target);
    EXPECT_FALSE(o.get<Idle>());
    // References read as empty right after destroy(), before any step, and destroying twice is
    // harmless.
    destroy(o);
    destroy(o);
    EXPECT_TRUE(!target && !hit && !component);
    EXPECT_THROW(hit->hit(), NullReferenceException);
    // The step gives the memory back. A new Target may then lie where the old one lay, and an old
    // reference must not take it for its own.
    Runtime::step();
    createObject("b").add<Target>();  // takes the freed places
    EXPECT_FALSE(hit);
}

// Follows one tree through its whole life: copied, started, switched off and on, partly disabled,
// destroyed.
TEST_F(SceneTest, L1L2ATreeIsCreatedWholeThenActivated) {
    auto& source = SceneObject::makeTemplate("root");
    put(source, "a");
    put(source, "b").setEnabled(false);
    put(SceneObject::makeTemplate("kid", &source), "c");
    EXPECT_EQ(take(), "");
    auto& copy = instantiate(source);
    // All three are created before the first is activated, parent before child. The disabled b is
    // created too, but not activated.
    EXPECT_EQ(take(), "a+ b+ c+ a on c on ");
    // Phases run through all components one after the other: both starts, then both frames, then
    // both late frames.
    EXPECT_EQ(frame(), "a start c start a frame c frame a late c late ");
    copy.setActive(false);
    EXPECT_EQ(take(), "a off c off ");
    copy.setActive(true);
    // Activated for the second time, a and c do not start again.
    EXPECT_EQ(frame(), "a on c on a frame c frame a late c late ");
    copy.get<Probe>()->setEnabled(false);
    EXPECT_EQ(take(), "a off ");
    destroy(copy);
    EXPECT_EQ(take(), "c off ");
    // The final hook waits for the step, while "c off" came at once. It reaches b as well, which
    // was created but never activated.
    EXPECT_EQ(frame(), "a- b- c- ");
    SceneObject::discardTree(source);
    EXPECT_EQ(take(), "");
}

// Creation can be cut short by a hook, and what was left out is made up for at the next
// activation.
TEST_F(SceneTest, L2WhatAnOnCreatedSwitchesOffOrThrows) {
    auto& o = createObject("o");
    // While the object is inactive, added components are not created yet, so the callbacks can be
    // set before their hooks run.
    o.setActive(false);
    put(o, "a").inCreated = [&] { o.setActive(false); };
    auto& b = put(o, "b");
    // a is created and switches the object off from within, so b is not created and nobody is
    // activated.
    o.setActive(true);
    EXPECT_EQ(take(), "a+ ");
    b.inCreated = [] { throw InvalidOperationException("oops"); };
    o.setActive(true);
    // The second try creates b alone, as a has been created already. Since b throws, it is
    // disabled and gets no "b on", while a goes on undisturbed.
    EXPECT_EQ(take(), "b+ a on ");
    EXPECT_TRUE(log.has("o: InvalidOperationException: oops"));
    EXPECT_FALSE(b.enabled());
}

TEST_F(SceneTest, L3L4StartsComeBeforeTheFirstFrameAndMaySwitchOff) {
    auto& o = createObject("o");
    put(o, "a").inStarted = [&] { o.setActive(false); };
    put(o, "b");
    // a switches the object off before the turn of b, so b does not start and neither of them gets
    // a frame.
    EXPECT_EQ(frame(), "a start a off b off ");
    o.setActive(true);
    // The start of a counts as done, though it ended in a switch-off. Only b still has one to
    // come.
    EXPECT_EQ(frame(), "a on b on b start a frame b frame a late b late ");
    // Made in a frame: started before the late phase, so that it is never drawn unstarted.
    o.getAll<Probe>()[0]->inFrame = [&] {
        // The check keeps it at one kid, however often the hook runs.
        if (o.childCount() == 0) createObject("kid", &o).add<Probe>().id = "k";
    };
    // The kid's first marks have no id, as it is set after add() returns. Once named, k gets no
    // frame in the phase that made it, but it starts and takes part in the late phase.
    EXPECT_EQ(frame(), "a frame +  on b frame k start a late b late k late ");
}

// A component that is switched off before its turn is left out, and one that is switched on during
// a phase has to wait for the next phase.
TEST_F(SceneTest, L6APhaseReachesWhoWasThereAndStillIs) {
    auto& o = createObject("o");
    auto& a = put(o, "a");
    auto& b = put(o, "b");
    frame();
    a.inFrame = [&] { b.setEnabled(false); };
    EXPECT_EQ(frame(), "a frame b off a late ");
    // b comes on too late for this frame phase and in time for the late one. It has started
    // before, so there is no second start.
    a.inFrame = [&] { b.setEnabled(true); };
    EXPECT_EQ(frame(), "a frame b on a late b late ");
}

// Destroying switches off at once but frees later, so a hook may go on using its own object after
// destroying it.
TEST_F(SceneTest, L7DestroyedInItsOwnHookItKeepsItsMemoryUntilTheFrameEnds) {
    auto& o = createObject("o");
    auto& p = put(o, "p");
    auto& sibling = put(o, "q");
    Ref<Probe> toP = p, toSibling = sibling;
    p.inDeactivated = [&] { toSibling->id = "stopped"; };
    // After destroy() the reference is empty, yet p.object() can still be read until the end of
    // the frame.
    p.inFrame = [&] {
        destroy(p.object());
        trace += toP ? "alive " : "gone ";
        trace += p.object().name + " ";
    };
    // p's deactivation renames q before q is switched off, hence "stopped off" and later
    // "stopped-". Neither the frame of q nor any late frame follows.
    EXPECT_EQ(frame(), "p start q start p frame p off stopped off gone o p- stopped- ");
    EXPECT_EQ(log.count(), 0);
}

// An exception ends just the hook that threw it. Other than in onCreated, the component stays
// enabled, and a still gets its late frame.
TEST_F(SceneTest, L8AThrowingHookHarmsNobodyElse) {
    auto& o = createObject("o");
    put(createObject("kid", &o), "a").inFrame = [] { throw InvalidOperationException("oops"); };
    put(o, "b");
    EXPECT_EQ(frame(), "a start b start a frame b frame a late b late ");
    // The message is headed by the path of the object, so that one can tell which kid it was.
    EXPECT_EQ(log.count("o/kid: InvalidOperationException: oops"), 1);
}

TEST_F(SceneTest, L9TheTableComesBeforeCreation) {
    put(createObject("x"), "x");
    put<First>(createObject("y"), "y");
    EXPECT_EQ(frame(), "y start x start y frame x frame y late x late ");
}

// References into the copied tree are led over to the copy, and those that lead outside stay as
// they are.
TEST_F(SceneTest, CopiesPointIntoThemselves) {
    auto& outside = put(createObject("outside"), "out");
    auto& source = SceneObject::makeTemplate("t");
    auto& kid = SceneObject::makeTemplate("kid", &source);
    auto& a = put<Target>(source, "a");
    auto& b = put<Target>(kid, "b");
    // a and b point at each other, so one of the references leads to a component that has no copy
    // yet when the first is copied.
    a.health = 99, a.mass = 5, a.enemy = Ref<IHit>(b), a.ally = outside, a.parts = {source, kid};
    b.enemy = Ref<IHit>(a);
    auto& copy = instantiate(source);
    auto ca = copy.get<Target>(), cb = copy.child(0).get<Target>();
    EXPECT_EQ(ca->health, 99);
    EXPECT_EQ(ca->mass, 1);  // no listed field
    EXPECT_EQ(ca->enemy, cb);
    EXPECT_EQ(cb->enemy, ca);
    EXPECT_EQ(ca->ally.orNull(), &outside);
    EXPECT_EQ(ca->parts.at(0).orNull(), &copy);
    EXPECT_EQ(ca->parts.at(1).orNull(), &copy.child(0));
    // The copy of b took over health 7 and falls to 6, while the source below keeps its 7.
    EXPECT_EQ(ca->enemy->hit(), 6);
    EXPECT_EQ(b.health, 7);
    SceneObject::discardTree(source);
}

// The dead reference must not come to life through a new object in the same slot.
TEST_F(SceneTest, CopiesLeaveDeadReferencesDead) {
    auto& source = SceneObject::makeTemplate("t");
    auto& a = put<Target>(source, "a");
    auto& gone = createObject("gone");
    a.parts = {gone};
    destroy(gone);
    Runtime::step();
    // The heir lies inside the copied tree. If it were taken for the dead target, the copy would
    // hold a reference to the heir's copy instead of none.
    auto& heir = SceneObject::makeTemplate("takes the freed slots", &source);
    EXPECT_FALSE(instantiate(source).get<Target>()->parts.at(0));
    EXPECT_EQ(heir.parent(), &source);
    SceneObject::discardTree(source);
}

// Between destroy() and the end of the frame the object still has its memory, so such calls must
// be refused and not left to chance.
TEST_F(SceneTest, NothingIsPutBelowOrAboveWhatIsDestroyed) {
    auto &o = createObject("o"), &other = createObject("other");
    destroy(o);
    EXPECT_THROW(o.setParent(&other), NullReferenceException);
    EXPECT_THROW(other.setParent(&o), NullReferenceException);
    EXPECT_THROW(createObject("kid", &o), NullReferenceException);
    EXPECT_THROW(instantiate(other, &o), NullReferenceException);
    // A transform cannot be destroyed on its own, as its object needs one.
    EXPECT_THROW(destroy(other.transform()), InvalidOperationException);
    // Without a parent there is nothing to order, and the call has to come back without throwing.
    o.setSiblingIndex(1);
}

TEST_F(SceneTest, ObjectsAreFoundMovedAndOrdered) {
    auto& root = createObject("root");
    auto& hand = createObject("hand", &root);
    auto& finger = createObject("finger", &hand);
    auto& foot = createObject("foot", &root);
    EXPECT_EQ(root.find("hand/finger").orNull(), &finger);
    // A path begins with a direct child. The finger is two levels down, so its bare name finds
    // nothing.
    EXPECT_FALSE(root.find("finger"));
    EXPECT_EQ(finger.path(), "root/hand/finger");
    foot.setSiblingIndex(0);
    EXPECT_EQ(hand.siblingIndex(), 1);
    // The finger is below the root, and this would close a circle.
    EXPECT_THROW(root.setParent(&finger), ArgumentException);
    auto probe = Ref(put(finger, "p"));
    EXPECT_EQ(root.getInChildren<Probe>(), probe);
    hand.setActive(false);
    // Searches leave out what is inactive, also through a parent, unless they are told to include
    // it.
    EXPECT_FALSE(root.getInChildren<Probe>());
    EXPECT_EQ(root.getAllInChildren<Probe>(true).size(), 1u);
    EXPECT_FALSE(Scene::get().findFirst<Probe>());
    take();
    // Going from an inactive parent to an active one activates the probe. The take before this
    // line removed the mark of its deactivation.
    finger.setParent(&foot);
    EXPECT_EQ(take(), "p on ");
    destroy(foot);
    // The destroyed foot no longer counts as a child, before any step has run. The hand is left.
    EXPECT_EQ(root.childCount(), 1);
}

TEST(Transform, PlacesFollowParentsAndBack) {
    auto& root = createObject("root");
    auto& kid = createObject("kid", &root);
    root.transform().setAt({10, 0});
    root.transform().setAngle(90);
    root.transform().setLocalScale({2, 2, 0});
    kid.transform().setLocalPosition({1, 0, 5});
    auto near = [](Vec2 a, Vec2 b) { return distance(a, b) < 1e-4f; };
    // Scale first, then turn, then move: (1, 0) becomes (2, 0), then (0, 2), then (10, 2).
    EXPECT_TRUE(near(kid.transform().at(), {10, 2}));
    // The same way back: (0, 4) seen from the root turns into (4, 0), is halved to (2, 0), and
    // less the kid's own (1, 0) leaves (1, 0).
    EXPECT_TRUE(near(kid.transform().toLocal({10, 4, 0}).xy(), {1, 0}));
    kid.transform().setAt({0, 0});
    EXPECT_TRUE(near(kid.transform().at(), {0, 0}));
    // Without its parent the kid keeps its place and its angle in the world.
    kid.setParent(nullptr);
    EXPECT_TRUE(near(kid.transform().at(), {0, 0}));
    EXPECT_FLOAT_EQ(kid.transform().angle(), 90);
    // move() goes along the kid's own axes. At 90 degrees, 3 to the right is 3 upwards.
    kid.transform().move({3, 0});
    EXPECT_TRUE(near(kid.transform().at(), {0, 3}));
}

TEST(Transform, KeepsItsPlaceUnderMirroredAndLargeParents) {
    auto near = [](Vec2 a, Vec2 b) { return distance(a, b) < 1e-4f; };
    auto& large = createObject("large");
    large.transform().setLocalScale({-2, 2, 1});
    large.transform().setAngle(20);
    auto& o = createObject("o");
    o.transform().setAt({1, 2});
    o.transform().setAngle(30);
    // Place and angle alone would miss a wrong scale or a lost mirroring, so a second point of the
    // object is compared too.
    Vec2 tip = o.transform().toWorld({3, 0}).xy();
    // The copy is made while o still stands free. It is below large from the start, so setParent
    // must change nothing for it, while o itself really moves.
    for (auto* copy : {&instantiate(o, &large, true), &o}) {
        copy->setParent(&large);
        EXPECT_TRUE(near(copy->transform().at(), {1, 2}));
        EXPECT_TRUE(near(copy->transform().toWorld({3, 0}).xy(), tip));
        EXPECT_NEAR(copy->transform().angle(), 30, 1e-4);
    }
}

TEST(Transform, ReportsWhatMovedOnce) {
    auto& root = createObject("root");
    auto& kid = createObject("kid", &root);
    // Only the kid is watched. A move of the root is reported through it, and the root itself is
    // not counted.
    kid.transform().watch();
    int seen = 0;
    auto count = [&] {
        seen = 0;
        Transform::takeMoved([&](Transform&) { ++seen; });
        return seen;
    };
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(count(), 0);
    root.transform().setAt({1, 1});
    root.transform().setAt({2, 1});
    // Two moves between two questions are one report.
    EXPECT_EQ(count(), 1);
    root.transform().setAt({3, 1});
    // A pending report goes away with the object, so the callback never gets a destroyed
    // transform.
    destroy(kid);
    EXPECT_EQ(count(), 0);
}

TEST(RectTransform, SpansItsAnchors) {
    auto& screen = createObject("screen").useRect();
    screen.setSizeDelta({200, 100});
    auto& box = createObject("box", &screen.object()).useRect();
    box.setAnchors({0, 0}, {1, 0.5f});
    box.setSizeDelta({-20, 0});
    // The anchors span all of 200 and half of 100, and the size delta takes 20 off the width: 180
    // by 50.
    EXPECT_EQ(box.size(), (Vec2{180, 50}));
    // Seen from the middle of the screen, the lower half reaches from -50 to 0, so its middle lies
    // at -25.
    EXPECT_EQ(box.localPosition().xy(), (Vec2{0, -25}));
    box.setPivot({0, 0});
    EXPECT_EQ(box.rect(), (Rect{0, 0, 180, 50}));
    EXPECT_EQ(&box.object().transform(), &box);
    EXPECT_THROW(createObject("x").rectTransform(), InvalidCastException);

    auto& late = createObject("late");
    auto& kid = createObject("kid", &late);
    late.transform().setAt({3, 4});
    EXPECT_EQ(kid.transform().at(), (Vec2{3, 4}));
    // useRect() puts another transform in the place of the plain one. It must take over the
    // position, and the kid must follow the new one from here on.
    EXPECT_EQ(late.useRect().at(), (Vec2{3, 4}));
    late.transform().setAt({5, 4});
    EXPECT_EQ(kid.transform().at(), (Vec2{5, 4}));
}

TEST(Routine, WaitsForFramesSecondsAndOperations) {
    struct Load : Operation {
        void finish() { complete(); }
    };
    auto load = std::make_shared<Load>();
    std::vector<std::int64_t> frames;
    auto first = Time::frameCount();
    // The function is called anew after each wait, and n, kept inside it, tells how far it is.
    auto handle = Routines::start([&, n = 0]() mutable {
        frames.push_back(Time::frameCount() - first);
        switch (n++) {
            case 0:
                return Wait::nextFrame();
            case 1:
                return Wait::seconds(0.25f);
            case 2:
                return Wait::until(load);
            case 3:
                return Wait::until(load);  // done already: no pause
            default:
                return Wait::done();
        }
    });
    EXPECT_TRUE(handle);
    for (int i = 0; i < 8; ++i) {
        if (i == 6) load->finish();
        Runtime::step(0.125);
    }
    // The first call comes at once, in frame 0, and the next in 1. A quarter of a second is two
    // steps of 0.125, which gives 3. The load is finished before the seventh step, hence 7, and
    // waiting for it again goes on in that same frame.
    EXPECT_EQ(frames, (std::vector<std::int64_t>{0, 1, 3, 7, 7}));
    EXPECT_FALSE(handle);
    // A routine that ends in its first call leaves nothing to hold on to.
    EXPECT_FALSE(Routines::start([] { return Wait::done(); }));
}

TEST(Routine, EndsWithItsComponentAndWithWhatItThrows) {
    LogCapture log;
    int calls = 0;
    auto count = [&] {
        ++calls;
        return Wait::nextFrame();
    };
    auto& o = createObject("o");
    auto& c = o.add<Idle>();
    Routines::start(c, count);
    Runtime::step();
    // Switching the object off ends the routine for good. Switching it on does not bring it back,
    // so calls stays at 2.
    o.setActive(false);
    o.setActive(true);
    Runtime::step();
    EXPECT_EQ(calls, 2);
    auto handle = Routines::start(c, count);
    handle.stop();
    Runtime::step();
    EXPECT_EQ(calls, 3);
    // It throws in its first call, inside start(). The exception goes to the log under the
    // object's name and not to the caller.
    Routines::start(c, []() -> Wait { throw FormatException("odd"); });
    EXPECT_TRUE(log.has("o: routine: FormatException: odd"));
}

TEST(Time, StandsStillAtScaleZeroWhileFramesGoOn) {
    struct Steps : SceneComponent {
        int steps = 0;
        void onPhysicsStep() override { ++steps; }
    };
    auto& c = createObject("o").add<Steps>();
    Runtime::steps(11, 0.02);
    int before = c.steps;
    EXPECT_GE(before, 9);
    Time::setTimeScale(0);
    double time = Time::time(), real = Time::unscaledTime();
    Runtime::steps(5, 0.02);
    // At scale zero game time stands still and with it the physics steps, while unscaled time
    // grows by 5 times 0.02.
    EXPECT_EQ(c.steps, before);
    EXPECT_EQ(Time::time(), time);
    EXPECT_NEAR(Time::unscaledTime() - real, 0.1, 1e-9);
    EXPECT_THROW(Time::setTimeScale(-1), ArgumentOutOfRangeException);
}
