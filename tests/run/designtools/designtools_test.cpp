/*
 * Runs three design tools in a live field and checks that each one changes what is played or
 * shown. The skill simulator gets an edited skill row and is stepped together with the
 * battlefield. The blend tester and the frame counter instead sit on an object whose figure or
 * label the test reads back.
 */
#include "battle/combat/dungeonrecorder.h"
#include "battle/drops/livefield.h"
#include "run/designtools/blendanimationtester.h"
#include "run/designtools/skillsimulator.h"
#include "run/designtools/testscene.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

using namespace Tavik;
using runtime::createObject;

namespace {

struct DesignTools : LiveField {
    DesignTools() { open(); }
};

}

TEST_F(DesignTools, TheSimulatorFiresARowInPlaceOfTheWeapon) {
    auto& simulator = createObject("simulator").add<DebugSkillDeploySimulator>();
    MainDebugSkillDeployer& deployer = *simulator.weaponSkillSlots[0];
    AttackSkillLevelInfo row = AttackSkillInfo::manager().get("fireball")->getLevelInfo(1);
    // Level 99 is expected to end at 6, and the name in the next row leaves its deployer disabled.
    row.subEmitter_OnExpire = SkillLevelPair("fire_ground;99");
    row.subEmitter_OnHit = SkillLevelPair("forgotten;1");
    simulator.setSkillInfo(row, 0);
    EXPECT_EQ(deployer.debugSubDeployerOnExpire()->numbers.level, 6);
    EXPECT_FALSE(deployer.debugSubDeployerOnHit()->Enabled);
    simulator.setSkillInfo(row, 1);
    expectLogged("Invalid deployer index 1 for weaponSkillSlots");

    horde->surround({.health = 1000}, 5, 2, 3);
    setFiring(true);
    simulator.init(field->lead());
    auto damageAfterAWhile = [&] {
        // Returns the damage since the horde was placed (5 monsters of 1000 health), not that of
        // the last 150 frames.
        for (int frame = 0; frame < 150; ++frame, Battlefield::frames())
            simulator.simulateSkillBehaviour(Battlefield::FRAME);
        return 5000 - horde->health();
    };
    EXPECT_EQ(damageAfterAWhile(), 0);
    deployer.numbers.castProbability = 1;
    EXPECT_GT(damageAfterAWhile(), 0);
}

TEST_F(DesignTools, TheBlendTesterChangesWhatPlays) {
    auto& figure = createObject("figure").add<runtime::FigureRenderer>();
    figure.actor.setFigure(Assets::get<runtime::Figure>("Figures/Wren"));
    auto& tester = figure.object().add<SkeletonBlendAnimationTester>();
    tester.anim_B = {.animationName = "walk", .trackIndex = 2};
    tester.playAnimation_B();
    tester.anim_B.weight = 0.25f;
    // The weight was changed after playback began, so this call has to carry it to the running
    // track.
    tester.onValidate();
    EXPECT_EQ(figure.actor.playing(2)->weight, 0.25f);
    tester.clearAnimations();
    EXPECT_FALSE(figure.actor.playing(2));
}

TEST_F(DesignTools, TheCounterShowsTheFramesOfASecond) {
    auto& label = createObject("counter").add<runtime::Label>();
    label.object().add<VoFPSCounter>();
    // 70 steps of 1/62 s make about 1.13 s, so a whole second has been counted.
    runtime::Runtime::steps(70, 1.0 / 62);
    EXPECT_THAT(label.text(), testing::AnyOf("60 FPS", "62 FPS", "64 FPS"));
}
