// What is seen of monsters and heroes as they appear, walk, are hit and die.
#include "battle/effects/vfxmanager.h"
#include "battle/monsters/huntingground.h"
#include "battle/monsters/monsterspawnparam.h"
#include "battle/presentation/characteranimationcontroller.h"
#include "battle/presentation/monsterskeletonanimationcontroller.h"
#include "runtime/draw/output/screen.h"

using namespace Tavik;
using runtime::FigureRenderer;

namespace {

struct UnitLooks : HuntingGround {
    // A property that was not set reads as -1, which differs from the 0 of one that was put back.
    static float shown(const Ref<MonsterUnit>& monster, int property) {
        return monster->object().getInChildren<Renderer>()->number(property, -1);
    }
    static Actor& giveFigure(SceneObject& object, const std::string& key) {
        auto& view = runtime::createObject("view", &object).add<FigureRenderer>();
        view.actor.setFigure(Assets::get<runtime::Figure>(key));
        return view.actor;
    }
    // In both tests that call this, the hero has been given a figure before. The template is set
    // before `initializeByUnit`, which sets the controller up for the hero.
    CharacterSkeletonAnimationController& animateHero() {
        auto& controller = hero.object().add<CharacterSkeletonAnimationController>();
        controller.animTemplate = Assets::get<CharacterUnitAnimationTemplateSO>("Figures/Hero");
        controller.initializeByUnit(hero);
        return controller;
    }
};

}

TEST_F(UnitLooks, AHitFlashesForAQuarterOfASecond) {
    auto rat = spawn({2, 0}, {"Idle"});
    frames(3);
    strike(rat);
    pass(0.125f);
    // The second blow falls halfway through the first flash and must start it again; otherwise the
    // first value below would be 0.5 and not 1.
    strike(rat);
    // One round is four frames, 4 / 64 = 0.0625 s, a quarter of the flash. The last two rounds
    // show that it stops at 0 and does not go below.
    for (float opacity : {1.0f, 0.75f, 0.5f, 0.25f, 0.0f, 0.0f}) {
        frames();
        EXPECT_EQ(shown(rat, runtime::FLASH_OPACITY), opacity);
        frames(3);
    }
}

TEST_F(UnitLooks, AFlashThatEndsOutOfViewIsTakenAwayOnReturn) {
    auto rat = spawn({2, 0}, {"Idle"});
    frames(3);
    strike(rat);
    frames();
    // Half a second is twice the length of a flash, yet the opacity stays above 0.5, since it is
    // not brought up to date out of view. The monster must therefore catch up when it is seen
    // again, or it would keep a stale tint.
    camera->transform().setAt({50, 0});
    pass(0.5f);
    EXPECT_GT(shown(rat, runtime::FLASH_OPACITY), 0.5f);
    camera->transform().setAt({});
    frames(3);
    EXPECT_EQ(shown(rat, runtime::FLASH_OPACITY), 0);
}

TEST_F(UnitLooks, ADeathThrowsTheMonsterBackInAPuff) {
    auto rat = spawn({-2, 0}, {"Idle"});
    frames(3);
    EXPECT_EQ(shown(rat, runtime::FLIP_X), 1);
    kill(rat);
    pass(0.4f);
    EXPECT_EQ(shown(rat, runtime::STATE), 1);
    // It started at -2 and has been thrown about 0.45 further out, away from the middle, while
    // still in its dying state.
    EXPECT_NEAR(placeOf(rat).x, -2.45f, 0.03f);
    EXPECT_EQ(VFXmanager::instance().pfxMap.size(), 1u);
    pass(0.1f);

    // The dead rat has to be back in its pool by now, for the same body must be handed out again.
    // What the first life left behind, namely state, flip, flash and the throw, would otherwise
    // show on the next one.
    ASSERT_EQ(spawn({2, 0}, {"Idle"}), rat);
    frames(3);
    for (int property : {runtime::STATE, runtime::FLIP_X, runtime::FLASH_OPACITY})
        EXPECT_EQ(shown(rat, property), 0);
    EXPECT_EQ(placeOf(rat), Vec2(2, 0));
}

TEST_F(UnitLooks, TheLowerMonsterIsDrawnInFront) {
    runtime::Screen::openHidden(180, 320);
    auto lower = spawn({2, 0}, {"Idle"}, "monster_wisp"), upper = spawn({2, 0.05f}, {"Idle"}, "monster_wisp");
    // The parameter is generic, so the member call depends on its type and needs the word
    // `template` to be parsed as one.
    auto view = [](auto& monster) {
        return monster->object().template getInChildren<runtime::FlipBookRenderer>();
    };
    view(lower)->color = {0, 1, 0};
    view(upper)->color = {0, 0, 1};
    frames();
    // The picture is 180 by 320 with its middle at (90, 160), so this pixel lies to the right,
    // where the two wisps overlap. Green belongs to the lower one and has to outweigh the other
    // two channels twice over.
    std::uint32_t middle = runtime::Screen::picture().at(140, 158);
    EXPECT_GT(middle >> 8 & 255, 2 * std::max(middle & 255, middle >> 16 & 255));
    // The smaller z is nearer to the camera, so the lower place on the field must give the smaller
    // z.
    EXPECT_LT(view(lower)->transform().position().z, view(upper)->transform().position().z);
    runtime::Screen::close();
}

TEST_F(UnitLooks, AMonsterOfMovingPartsWalksFlashesAndTakesItsTimeToDie) {
    auto& object = place("Monster", {-3, 0});
    // The object stays inactive while its parts are added, so that the controller has its template
    // and the figure is there before the monster is spawned and initialized.
    object.setActive(false);
    auto& ogre = object.add<MonsterUnit>();
    object.add<CrowdBody>();
    object.add<MonsterUnitAnimationControlCenter>();
    auto record = makePtr<MonsterUnitAnimationTemplateSO>();
    record->walkAnimation = {.animationName = "walk", .loop = true};
    record->deadAnimation = {"dead"};
    object.add<MonsterUnitSkeletonAnimationController>().animTemplate = record;
    Actor& actor = giveFigure(object, "Figures/Ogre");
    ogre.spawnTo({-3, 0});
    manager.registerMonster(ogre);
    ogre.initialize({.useCollider = true,
                     .movable = true,
                     .movementType = MonsterMoveBehaviorComponent::MovementType::FollowPlayer},
                    world.createEntity(UnitEntity::Tag::Monster, makePtr<DummyStats>("ogre", 100, 1, 3, 0),
                                       makePtr<UnitConditionComponentData>()));
    pass(0.5f);
    // 0.5 s is 32 frames of 1/64, which add up without rounding, so the time may be compared
    // exactly.
    EXPECT_EQ(actor.playing(0)->time, 0.5f);
    EXPECT_TRUE(actor.looksRight);
    strike(ogre);
    frames();
    EXPECT_EQ(shown(ogre, runtime::FLASH_OPACITY), 1);

    // A `Ref` turns false once its object is gone, which the plain reference `ogre` could not
    // tell.
    Ref<MonsterUnit> dying = ogre;
    kill(dying);
    pass(0.9f);
    EXPECT_EQ(actor.playing(0)->motion->name, "dead");
    // The monster is still dying after 0.9 s and gone after 1.1 s: the death motion decides how
    // long the body stays.
    pass(0.2f);
    EXPECT_FALSE(dying);
    EXPECT_EQ(manager.aliveMonsterCount(), 0);
}

TEST_F(UnitLooks, AMonsterThatNothingAnimatesDiesInTheBlowItself) {
    auto& object = place("Monster", {-3, 0});
    object.setActive(false);
    Ref<MonsterUnit> statue = object.add<MonsterUnit>();
    // The control center is there, but no controller for it to wait for. The count therefore drops
    // within `kill`, with no frame in between, and the object is gone a frame later.
    object.add<MonsterUnitAnimationControlCenter>();
    giveFigure(object, "Figures/Ogre");
    statue->spawnTo({-3, 0});
    manager.registerMonster(*statue);
    statue->initialize(
        {}, world.createEntity(UnitEntity::Tag::Monster, makePtr<DummyStats>("statue", 100, 1, 3, 0),
                               makePtr<UnitConditionComponentData>()));
    pass(0.25f);
    strike(*statue);
    pass(0.25f);
    kill(statue);
    EXPECT_EQ(manager.aliveMonsterCount(), 0);
    frames();
    EXPECT_FALSE(statue);
}

TEST_F(UnitLooks, AHeroWalksStrikesIsHurtAndDies) {
    Actor& actor = giveFigure(hero.object(), "Figures/Wren");
    auto& controller = animateHero();
    // The velocity is given before each of the four frames, as the movement would be told during
    // play. Four frames, 0.0625 s, are enough to fade the walk fully in or out.
    auto walk = [&](Vec2 velocity) {
        for (int frame = 0; frame < 4; ++frame, frames())
            hero.movement.moveByVelocity_T(velocity, FRAME, true);
    };
    walk({3, 0});
    EXPECT_EQ(actor.playing(1)->weight, 1);
    // A slight drift to the left within a walk upwards must not turn the figure around.
    walk({-0.1f, 3});
    EXPECT_TRUE(actor.looksRight);
    walk({});
    EXPECT_EQ(actor.playing(1)->weight, 0);

    controller.playMainSkillCastAnimation();
    EXPECT_EQ(actor.playing(9)->motion->name, "attack");
    pass(0.5f);
    EXPECT_FALSE(actor.playing(9));

    // The last value decides here: 0 shows nothing, while -1 with two flags set shows two effects,
    // one for each flag.
    controller.playTakeEffectAnimation({{}, TargetHitFlag::Damaged, 0});
    frames();
    EXPECT_TRUE(VFXmanager::instance().pfxMap.empty());
    controller.playTakeEffectAnimation({{}, TargetHitFlag::Damaged | TargetHitFlag::Healed, -1});
    frames();
    EXPECT_EQ(VFXmanager::instance().pfxMap.size(), 2u);

    controller.playDieAnimation({});
    EXPECT_EQ(actor.playing(9)->motion->name, "dead");
}

TEST_F(UnitLooks, AHeroWithASecondLifeStandsAtOnce) {
    Actor& actor = giveFigure(hero.object(), "Figures/Wren");
    auto& controller = animateHero();
    hero.stats().setHealth(0);
    controller.playDieAnimation({});
    frames();
    // The pose is held while the battle is paused. Once the health is back and the clock runs, one
    // frame is enough to clear track 9, without waiting for the motion to end.
    DungeonTime::pause(true);
    frames(3);
    EXPECT_EQ(actor.playing(9)->motion->name, "dead");

    hero.stats().setHealth(HEALTH);
    DungeonTime::resume();
    frames();
    EXPECT_FALSE(actor.playing(9));
}
