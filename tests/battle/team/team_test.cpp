// The lead and his supports, from the records of a save to the end of the battle.
#include "battle/events/dungeoneventsystem.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterfactory.h"
#include "battle/team/membercharactersystem.h"
#include "battle/team/supportcharacterunit.h"
#include "data/battle/supplyinfo.h"
#include "data/roster/characters/characterassetconfig.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "flow/input/inputsystemmanager.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/figures/figurerenderer.h"
#include "teamfield.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

// Starts a battle only when a test calls begin(), so that each can choose its own team. Calling it
// again replaces the running battle.
struct PlayersTeam : TeamField {
    void begin(const Battlefield::Setup& setup = {}) {
        field.emplace(setup);
        field->frames();
    }
    CharacterUnit& lead() { return field->lead(); }
    SpriteRenderer& bar(std::string_view name) {
        return *lead().object().find("PlayerInfo")->find(name)->get<SpriteRenderer>();
    }
    // Reads the count kept on the hero's own condition, which tells the lead's casts from a
    // support's.
    static int castsOf(UnitEntity hero) {
        return UnitStat::getConditionOf(hero)->conditionEvent.everyMainWeaponCastCount.counter;
    }
};

TEST_F(PlayersTeam, WalksFiresLevelsASupplyAndCallsInASupport) {
    CharacterRecord wren = hero("character_22"), ember = hero("character_24");
    begin({.lead = wren, .supports = {ember}});
    EXPECT_THAT(skills->take(), ElementsAre("1 gets ultimate_22", "1 gets skill_22_1 at grade 10"));
    // The supports lend their health to the lead from the start, even before they are called in,
    // but not their attack.
    EXPECT_EQ(field->leadStats().health(),
              wren.getCharacterHpAndAtk().first + ember.getCharacterHpAndAtk().first);
    EXPECT_EQ(field->leadStats().Attack, wren.getCharacterHpAndAtk().second);

    field->steer({0, 0.4f});
    field->pass(1);
    field->steer({});
    field->pass(0.5f);
    // Pushing the stick to 0.4 gives a third of the full speed, not 0.4 of it. The half second
    // after letting go adds no distance, and he keeps facing up.
    EXPECT_NEAR(lead().position().y, field->leadStats().MoveSpeed * 0.3333f, 1e-3f);
    EXPECT_FLOAT_EQ(lead().transformHolder->angle, 90);

    auto& scarecrow = addScarecrow(lead().position().xy() + Vec2{3, 0});
    field->pass(3);
    EXPECT_GE(scarecrow.hitsByUnitId[1], 2);
    EXPECT_EQ(scarecrow.hitsByUnitId[10], 0);

    std::string supply = SupplyInfo::manager().values()[0]->id();
    for (int level : {1, 2}) {
        field->setSupplyLevel(supply, level);
        // Each level needs its own frame, or the two changes would not be seen as separate steps.
        field->frames();
    }
    // Going up a level takes the old one away before giving the new one, first for the team and
    // then for the hero numbered 1.
    EXPECT_THAT(skills->take(), ElementsAre("team gets 1", "1 gets 1", "team loses 1", "team gets 2",
                                            "1 loses 1", "1 gets 2"));

    auto support = field->callInSupport();
    EXPECT_EQ(support.unit->position(), lead().position());
    int leadCasts = castsOf(lead().entity);
    // With the lead silenced, further casts can come only from the support, numbered 10.
    weaponsOf(lead()).enabled = false;
    field->pass(4);
    // The newcomer receives the supply at its present level 2 straight away, without passing
    // through level 1.
    EXPECT_THAT(skills->take(), ElementsAre("10 gets skill_24_1 at grade 10", "10 gets 2"));
    EXPECT_GT(scarecrow.hitsByUnitId[10], 0);
    EXPECT_GT(castsOf(support.entity), 0);
    EXPECT_EQ(castsOf(lead().entity), leadCasts);
    EXPECT_FALSE(field->team->hasNextMemberToSpawn());
}

TEST_F(PlayersTeam, EveryHeroHasHisPicturesAndHitsWithHisWeaponAtEveryLevel) {
    for (auto& card : CharacterCardInfo::manager().values()) {
        SCOPED_TRACE(card->cardId);
        begin({.lead = hero(card->cardId)});
        auto config = card->getCharacterCardConfig().value();
        EXPECT_EQ(lead().object().getInChildren<runtime::FigureRenderer>()->actor.figure.get(),
                  Assets::get<runtime::Figure>(config->skeletonData.id).get());
        for (auto& picture :
             {config->fullBodyPortrait, config->iconPortrait, config->iconPortraitSD, config->cardIconSprite})
            EXPECT_TRUE(Assets::get<Sprite>(picture.toText())) << picture.toText();

        std::vector<Ref<Scarecrow>> targets;
        for (float x : {0.7f, 1.4f, 2.1f}) targets.push_back(addScarecrow({x, 0}));
        // Seven more targets on a circle of 1.4, from 45 to 315 degrees; direction 0 is already
        // covered by the row above.
        for (float angle = 45; angle < 360; angle += 45)  // some weapons go in any direction
            targets.push_back(addScarecrow(Vec2::fromAngle(angle) * 1.4f));
        for (int level : {1, 3, EVO_LEVEL}) {
            field->setWeaponLevel(lead().entity, level);
            field->pass(3);
            int hits = 0;
            // Takes the count and sets it back to zero, so that each level has to score hits of
            // its own.
            for (auto& scarecrow : targets) hits += std::exchange(scarecrow->hitsByUnitId[1], 0);
            EXPECT_GT(hits, 0) << level;
        }
        for (auto& scarecrow : targets) destroy(scarecrow->object());
    }
}

TEST_F(PlayersTeam, SupportsWalkInFileAndStandStillInAPause) {
    begin({.supports = {hero("character_24"), hero("nobody"), hero("character_26")}});
    log.clear();
    // The unknown hero is left out and the other two remain. The log is cleared first because his
    // absence is reported there.
    ASSERT_EQ(field->team->pendingCharacter().size(), 2u);
    auto first = field->callInSupport();
    List<std::string> icons;
    // Lists the lead, then those already called in, then those still waiting: the thorns belong to
    // a support who has not appeared yet.
    field->team->appendAllCharacterWeaponIconNameTo(&icons);
    EXPECT_THAT(icons, ElementsAre(testing::HasSubstr("bow"), testing::HasSubstr("fire"),
                                   testing::HasSubstr("thorns")));
    auto second = field->callInSupport();

    field->steer({-1, 0});
    // They walk left, so being behind means a larger x. Each keeps about 0.7 from the one in
    // front, which puts the second about 1.4 behind the lead.
    field->pass(3);
    float x = lead().position().x, behind = first.unit->position().x - x;
    EXPECT_NEAR(behind, 0.7f, 0.15f);
    EXPECT_NEAR(second.unit->position().x - x, behind + 0.7f, 0.15f);
    EXPECT_FLOAT_EQ(second.unit->transformHolder->angle, lead().transformHolder->angle);

    DungeonTime::pause(true);
    // The stick is still pushed left here, so the exact equality shows that it is the pause that
    // holds everybody.
    field->pass(1);
    EXPECT_EQ(lead().position().x, x);
    EXPECT_EQ(first.unit->position().x - x, behind);

    // A member already in the team must not be set up a second time: the call is refused and the
    // queue stays empty.
    MemberCharacterSystem::enqueueMemberToSetup(*field->team, first);
    expectLogged("Character is already in active list");
    EXPECT_FALSE(field->team->hasNextMemberToSetUp());
}

TEST_F(PlayersTeam, AimsAtTheNearestInViewHoweverManyThereAre) {
    begin();
    // Keeps the lead from firing, so that the targets stay as they were placed.
    weaponsOf(lead()).enabled = false;
    auto closest = [&](Ref<ITargetSceneObject> without = {}) {
        // A new target can be found only after a frame has passed.
        field->frames();
        return lead().getClosestTarget(lead().position(), without);
    };
    addScarecrow({5.4f, 0});  // at the very edge of the picture
    EXPECT_FALSE(closest() || lead().getRandomTarget({}));
    // A wall is aimed at only while nothing better is in view.
    Ref<ITargetSceneObject> crate = addScarecrow({1, -1}, "Wall");
    EXPECT_EQ(closest(), crate);
    Ref<ITargetSceneObject> near = addScarecrow({0, 2}, "Ghost");
    // The ghost at distance 2 goes before the crate at 1.41. Even when it is the one to leave out
    // it comes back, as it has no rival of its kind in view.
    EXPECT_EQ(closest(near), near);

    Ref<ITargetSceneObject> next = addScarecrow({0, 2.7f});
    // Fifteen rows of twenty, from y = -8 up to -3.8. All of them are farther away than the 2 and
    // 2.7 of the targets above, so the crowd must not change either answer.
    for (int i = 0; i < 300; ++i) addScarecrow({-4 + i % 20 * 0.4f, -8 + i / 20 * 0.3f});
    EXPECT_EQ(closest(), near);
    EXPECT_EQ(closest(near), next);
}

TEST_F(PlayersTeam, TheHealthBarChangesItsColourAtAFifthAndAtTwo) {
    begin();
    // With a maximum of 100, health reads as a percentage.
    field->leadStats().MaxHealth.stat.setBaseValue(100);
    // The limits belong to the upper colour: exactly 40 and exactly 20 keep it, and one point less
    // changes it.
    for (auto [health, red] : {std::pair{40.f, 0.17f}, {39.f, 0.84f}, {20.f, 0.84f}, {19.f, 0.72f}}) {
        field->leadStats().setHealth(health);
        field->frames();
        EXPECT_FLOAT_EQ(bar("hp").number(runtime::FILL_AMOUNT, -1), health / 100);
        EXPECT_EQ(bar("hp").colorValue(runtime::BAR_COLOR, {}).r, red) << health;
    }
    EXPECT_GT(bar("skillCooldownBar").number(runtime::FILL_AMOUNT, -1), 0);
    // Without a main weapon there is no cooldown to show, so the bar must drop to 0 instead of
    // keeping its last fill.
    weaponsOf(lead()).clear();
    field->frames();
    EXPECT_EQ(bar("skillCooldownBar").number(runtime::FILL_AMOUNT, -1), 0);
}

TEST_F(PlayersTeam, ReachesForWhatLiesWithinHisRange) {
    // Only counts and does not vanish when touched, so it can be picked up again and shows how
    // often the hero reaches out.
    struct Coin : SceneComponent, IPickupable {
        int touches = 0;
        void onPickUp(Ref<Unit>) override { ++touches; }
    };
    begin();
    auto& object = runtime::createObject("coin");
    object.layer = runtime::layerOf("Interactable");
    object.transform().setAt({2.2f, 0});
    object.add<runtime::CircleCollider>().setRadius(0.1f);
    auto& coin = object.add<Coin>();
    field->frames(4);
    EXPECT_EQ(coin.touches, 0);
    // The coin's near edge is at 2.1, beyond the ordinary reach. With the larger scaler it is
    // touched twice in four frames, so he reaches out every second frame.
    field->leadStats().PickUpRangeScaler.stat.setBaseValue(7);
    field->frames(4);
    EXPECT_EQ(coin.touches, 2);
}

TEST_F(PlayersTeam, GearGrantsTheLevelsThatItsGradeHasOpened) {
    // Grade 35 opens the skill's levels up to 3, although the gear itself is at level 1. The empty
    // record beside it grants nothing.
    GearRecord gear{.key = "own", .gearId = GearInfo::manager().values()[0]->gearId, .level = 1, .grade = 35};
    field.emplace(Battlefield::Setup{.gear = {gear, GearRecord{}}});
    auto& skill = DynamicSkillInfo::manager().get(GearInfo::manager().values()[0]->skillListId);
    std::vector<std::string> expected;
    for (auto& level : skill->levelInfo)
        if (level.level <= 3) expected.push_back("0 gets " + toText(level.level));  // he has no number yet
    // An empty expectation would let the comparison below pass without testing anything.
    ASSERT_FALSE(expected.empty());
    // Cuts off the two lines for the hero's ultimate and his weapon skill, leaving those that come
    // from the gear.
    skills->lines.resize(skills->lines.size() - 2);  // his own come after them
    EXPECT_EQ(skills->lines, expected);
}

TEST_F(PlayersTeam, TheControllerTellsOfTheUltimateAndOfTheLeadsDeath) {
    begin();
    auto& killer = addScarecrow({4, 4});
    std::string told;
    RegistrationGroup listening;
    listening += DungeonEventSystem::instance()->characterEntityEvents().subscribe(
        CharacterEntityEvent::Key::CastUltimateRequest, [&](auto&) { told += "ultimate "; });
    listening += DungeonPlayerController::instance()->playerCharacterDeathEvent.register_(
        [&](auto& hero, auto& causer) {
            // At the moment of the event the dead hero must still be the current character, since
            // listeners may ask the controller for him.
            EXPECT_EQ(hero, DungeonPlayerController::instance()->currentCharacter());
            told += causer->object().name;
        });
    InputSystemManager::instance().onUltimateInput.fire();
    lead().startDie(killer, true);
    EXPECT_EQ(told, "ultimate scarecrow");
    // His entity outlives the call: dying only starts here.
    EXPECT_TRUE(lead().entity);

    // Possessing nobody is refused, and the stick no longer moves the fallen lead.
    EXPECT_FALSE(DungeonPlayerController::instance()->possessUnit({}));
    field->steer({1, 0});
    field->frames(3);
    EXPECT_EQ(lead().position().x, 0);
}

TEST_F(PlayersTeam, TheNextBattleFindsTheSameBodiesAsNew) {
    Battlefield::Setup setup{.supports = {hero("character_24"), hero("character_1")}};
    begin(setup);
    auto oldLead = field->team->leadCharacter, oldSupport = field->callInSupport();
    // Leave as many traces as possible on the lead, a higher level, a walk, a follower and a
    // death, to see that none of them reaches the next battle.
    field->setWeaponLevel(oldLead.entity, 4);
    field->steer({-1, 0});
    field->pass(1);
    lead().startDie({}, true);
    field.reset();
    EXPECT_TRUE(oldLead.unit->inPool() && oldSupport.unit->inPool());

    begin(setup);
    // The pool hands out the very same unit, so the checks that follow concern a used body and not
    // a fresh one.
    EXPECT_EQ(field->team->leadCharacter.unit, oldLead.unit);
    EXPECT_EQ(lead().position(), Vec3());
    EXPECT_TRUE(lead().followers().empty());
    EXPECT_EQ(weaponsOf(lead()).weapons().size(), 1u);
    EXPECT_EQ(weaponsOf(lead()).mainWeaponInstance->skillDeployerList()[0]->currentlevel, 1);
    // The support's place in the file starts again from 0.
    EXPECT_EQ(static_cast<SupportCharacterUnit&>(*field->callInSupport().unit).groupIdx(), 0);
}

TEST_F(PlayersTeam, AnUnknownCardOrLevelMakesNoLead) {
    begin();
    EXPECT_EQ(messageOf(CharacterFactory::preloadCharacter("nobody").exception()),
              "CharacterCardInfo not found");
    // Starts as a copy of a valid lead, so a failed creation has to clear it; otherwise the caller
    // would go on with the old hero.
    UnitTeam::CharacterInstance made = field->team->leadCharacter;
    CharacterFactory::createMainCharacter(Battlefield::hero("character_22", 9999), {}, *field->team, {},
                                          field->world, {}, made);
    EXPECT_FALSE(made.record.isValid() || made.unit);
    expectLogged("CharacterLevelInfo.manager.get(9999) is null");
}

TEST(UltimateGauge, StaysWithinItsBoundsAndTellsOfEveryWrite) {
    // Built with -1, the gauge still runs from 0 to 100.
    CharacterUltimateComponentData gauge(-1);
    std::vector<float> told;
    auto handle = gauge.onUltChargeChanged.register_([&](float charge, float) { told.push_back(charge); });
    // Taking 5 away stops at 0, adding 120 stops at 100, and the last 1 changes nothing but is
    // reported all the same.
    for (float more : {-5.f, 120.f, 1.f}) gauge.addProgress(more);
    EXPECT_THAT(told, ElementsAre(0, 100, 100));
    EXPECT_TRUE(gauge.isUltReady());
}

}
