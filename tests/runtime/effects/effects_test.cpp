// Particles and trails over scripted time.
#include <gtest/gtest.h>

#include "runtime/effects/particlesystem.h"
#include "runtime/effects/trail.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time/time.h"

using namespace runtime;

namespace {

// Particle systems and trails are stepped through chosen spans of time, and then their counts,
// bounds and messages are checked; nothing is drawn. The fixture's particles stand still and live
// for a second, so that numbers and places can be worked out by hand. Components act on the time
// that a step passes, so most checks follow one or more steps.
struct Ear : SceneComponent, ParticleListener {
    int heard = 0;
    void onParticlesStopped() override { ++heard; }
};

class EffectsTest : public testing::Test {
protected:
    void TearDown() override {
        Scene::get().destroyAll(true);
        Runtime::step(0);
    }
    // Stands still, emits nothing by itself, and lives for a second.
    ParticleSystem& add(SceneObject& object) {
        auto& system = object.add<ParticleSystem>();
        system.speed = {0};
        return system;
    }
    SceneObject& object = createObject("effect");
};

}

TEST_F(EffectsTest, EmitsByTimeWhateverTheFramesAre) {
    // One second at 25 a second gives 25 particles, and the bursts add 3 and 4, whether it passes
    // in a hundred frames or in one. The long life keeps any from dying before they are counted.
    for (double frame : {0.01, 0.07, 0.4, 2.0}) {
        auto& system = add(createObject("effect"));
        system.emissionRate = 25;
        system.bursts = {{0, 3}, {0.5f, 4}, {1, 100}};  // the last one lies behind the end
        system.life = {100};
        for (double time = 0; time < 2; time += frame) Runtime::step(frame);
        EXPECT_NEAR(system.particleCount(), 32, 1) << frame;
        EXPECT_FALSE(system.isEmitting());

        system.play();  // the living ones stay
        system.loops = true;
        for (double time = 0; time < 2.95; time += frame) Runtime::step(frame);
        EXPECT_TRUE(system.isEmitting());
        // To the 32 from before, 2.95 seconds of looping add nearly three rounds of 32.
        EXPECT_GT(system.particleCount(), 110);
        system.stop(true);
        EXPECT_EQ(system.particleCount(), 0);
    }
}

TEST_F(EffectsTest, EmitsAtThePresentPlaceAndLeavesTheLivingAlone) {
    auto& system = add(object);
    system.size = {0.2f};
    object.transform().setAt({1, 1});
    system.emit(1);
    object.transform().setAt({3, 1});
    object.transform().setLocalScale({2, 2, 1});
    system.emit(2);
    EXPECT_EQ(system.particleCount(), 3);
    Rect all = system.bounds();
    // A particle reaches three quarters of its size to each side: 0.15 for a size of 0.2, and 0.3
    // for those made at double scale. The first one stays at 1 with its old size.
    EXPECT_NEAR(all.x, 0.85f, 0.001f);       // half of a small one, with room to turn
    EXPECT_NEAR(all.max().x, 3.3f, 0.001f);  // half of a large one

    Runtime::step(0.6);
    system.emit(1);
    Runtime::step(0.6);
    // The first three are 1.2 seconds old and gone, while the fourth is only 0.6.
    EXPECT_EQ(system.particleCount(), 1);
    object.setActive(false);
    system.emit(1);
    EXPECT_EQ(system.particleCount(), 0);
}

TEST_F(EffectsTest, EmitsAlongTheWayOfItsObject) {
    auto& system = add(object);
    system.emissionRate = 100;
    // Without a size the bounds are exactly the places of the particles.
    system.size = {0};
    object.transform().setAt({10, 0});  // put in its place after it was made
    Runtime::step(0.1);
    // None may lie on the way from the origin, where the object was made.
    EXPECT_NEAR(system.bounds().x, 10, 0.001f);
    object.transform().setAt({11, 0});
    Runtime::step(0.1);
    // The ten new particles are spread over the way from 10 to 11 instead of lying at its end.
    EXPECT_NEAR(system.bounds().width, 1, 0.11f);
    EXPECT_EQ(system.particleCount(), 20);
}

TEST_F(EffectsTest, EmitsCompanionsWithEachParticle) {
    auto &flash = add(object), &sparks = add(createObject("sparks", &object));
    flash.companions = {{sparks, 5}};
    sparks.companions = {{flash, 7}};  // no endless chain
    flash.emit(2);
    // If the companions of companions were followed, the ten sparks would have added 70 here.
    EXPECT_EQ(flash.particleCount(), 2);
    EXPECT_EQ(sparks.particleCount(), 10);
}

TEST_F(EffectsTest, TellsOnceWhenEverythingHasEnded) {
    auto& ear = object.add<Ear>();
    auto &system = add(object), &below = add(createObject("below", &object));
    system.bursts = {{0, 1}};
    system.life = {0.3f};
    system.duration = 0.1f;
    below.bursts = {{0, 1}};
    below.life = {0.8f};
    below.duration = 0.1f;
    // After 0.7 seconds the upper particle is gone, and the one below has 0.1 left.
    Runtime::steps(7, 0.1);
    EXPECT_EQ(system.particleCount(), 0);
    EXPECT_EQ(ear.heard, 0);  // the one below still lives
    Runtime::steps(10, 0.1);
    EXPECT_EQ(ear.heard, 1);

    system.loops = true;
    system.play();
    Runtime::steps(20, 0.1);
    EXPECT_EQ(ear.heard, 1);
    system.stop();
    // A plain stop ends only the emission; the message waits until the living ones have gone.
    EXPECT_GT(system.particleCount(), 0);
    Runtime::steps(20, 0.1);
    EXPECT_EQ(ear.heard, 2);
    // Particles emitted by hand also end with a message.
    system.emit(1);
    Runtime::steps(20, 0.1);
    EXPECT_EQ(ear.heard, 3);
}

TEST_F(EffectsTest, RunsOnTheTimeThatItIsTold) {
    auto &battle = add(object), &screen = add(object);
    screen.usesUnscaledTime = true;
    Time::setTimeScale(0);
    Runtime::step(0.1);
    battle.emit(1);
    screen.emit(1);
    // Scaled time stands still, so only the system on unscaled time ages by 1.5 seconds and loses
    // its particle.
    Runtime::steps(15, 0.1);
    EXPECT_EQ(battle.particleCount(), 1);
    EXPECT_EQ(screen.particleCount(), 0);
    Time::setTimeScale(1);
    battle.simulationSpeed = 4;
    // Four steps at fourfold speed are 1.6 seconds, more than the particle's life.
    Runtime::steps(4, 0.1);
    EXPECT_EQ(battle.particleCount(), 0);
}

TEST_F(EffectsTest, SurvivesSenselessNumbers) {
    auto& system = add(object);
    system.loops = true;
    system.duration = 0;
    system.emissionRate = 1e20f;
    system.simulationSpeed = 1e20f;
    system.life = {1e9f};
    Runtime::step(0.1);
    // The number of particles is capped, whatever rate is asked for.
    EXPECT_EQ(system.particleCount(), int(ParticleSystem::MOST));
    system.simulationSpeed = NAN;
    system.duration = NAN;
    Runtime::step(0.1);
    // Nothing is checked after this; the call only has to return.
    system.emit(2000000000);
}

TEST_F(EffectsTest, TrailsForgetOldPlacesAndLeaps) {
    auto& trail = object.add<Trail>();
    trail.time = 0.5f;
    for (int i = 0; i < 20; ++i) {
        object.transform().move({0.1f, 0});
        Runtime::step(0.1);
    }
    // At one unit a second, half a second leaves a trail of 0.5 behind x = 2, and the bounds add
    // 0.2 on each side.
    EXPECT_NEAR(trail.placeCount(), 6, 1);
    EXPECT_NEAR(trail.bounds().max().x, 2.2f, 0.01f);
    EXPECT_NEAR(trail.bounds().x, 2 - 0.5f - 0.2f, 0.11f);

    object.setActive(false);  // as a pooled projectile
    object.transform().setAt({50, 0});
    object.setActive(true);
    Runtime::steps(2, 0.1);
    // The way from 2 to 50 must not become part of the trail.
    EXPECT_GT(trail.bounds().x, 49);

    trail.emits = false;
    Runtime::steps(10, 0.1);
    // With no new places, the old ones run out after their half second.
    EXPECT_EQ(trail.placeCount(), 0);
}

TEST_F(EffectsTest, PlayWaitsForActivationUnlessItIsTakenBack) {
    object.setActive(false);
    auto &system = add(object), &below = add(createObject("below", &object));
    system.playsOnActivation = below.playsOnActivation = false;
    system.play();
    object.setActive(true);
    // The call to play is remembered while the object is inactive, and it reaches the system below
    // as well.
    EXPECT_TRUE(system.isEmitting() && below.isEmitting());

    object.setActive(false);
    system.play();
    system.stop();
    object.setActive(true);
    EXPECT_FALSE(system.isEmitting() || below.isEmitting());
}
