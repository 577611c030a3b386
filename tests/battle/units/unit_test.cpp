/*
 * Tests how units treat their components, their movement, their death and their followers, and how
 * unit ids are dealt out. The components defined here append a word to one shared journal whenever
 * they are called, so a single string comparison checks both which calls came and in what order.
 * The followers and their leader are thin shells that pass the work on to the implementations
 * under test.
 */
#include "battle/units/followers.h"
#include "battle/units/trainingground.h"
#include "battle/units/unitid.h"

using namespace Tavik;
using Units = TrainingGround;

namespace {

std::string journal;

// The priority is a template argument so that each one makes a class of its own: a unit holds one
// component per class.
template <int PRIORITY>
struct Ticker : Unit::Component, Unit::Component::IUpdateComponent, Unit::Component::ILateFrameComponent {
    int tickPriority() const override { return PRIORITY; }
    void update(float) override { journal += toText(PRIORITY) + " "; }
    void lateUpdate(float) override { journal += "late" + toText(PRIORITY) + " "; }
};

struct Witness : Unit::Component {
    void onEntitySet(UnitEntity) override { journal += "set "; }
    void onUnitRecycling() override { journal += "recycled "; }
    void onUnitDispose() override { journal += "disposed "; }
};

struct Leader : Unit, ILeaderUnit {
    LeaderUnitImplementation file;
    Unit& unit() override { return *this; }
    int addFollower(Ref<IFollowerUnit> follower) override { return file.addFollower(follower); }
    void removeFollower(Ref<IFollowerUnit> follower) override { file.removeFollower(follower); }
    Vec3 getMovementPathPositionByIdx(int idx) override { return file.getFollowerQueuePos(idx, *this); }
};

struct Follower : SceneComponent, IFollowerUnit {
    FollowerUnitImplementation place;
    int groupIdx() const override { return place.groupIdx; }
    // Asks the leader by index, so a follower's place on the trail follows from its groupIdx
    // alone.
    void updateByOrder(float, const FollowerPathParam&) override {
        transform().setPosition(place.leader->getMovementPathPositionByIdx(groupIdx()));
    }
};

}

TEST_F(Units, SubComponentsTickByPriorityAndAreFoundByClass) {
    Dummy& hero = addHero();
    auto& first = hero.registerUnitComponent<Ticker<5>>();
    hero.registerUnitComponent<Ticker<-1>>();
    hero.registerUnitComponent<Ticker<0>>();
    // A second one of the same class is not added: the call logs this and returns the one already
    // there.
    EXPECT_EQ(&hero.registerUnitComponent<Ticker<5>>(), &first);
    EXPECT_EQ(log.count("Unit Character already has a component of type Ticker<5>"), 1);
    log.clear();

    hero.updateUnitComponents(0);
    // Leaves no trace in the journal, because Ticker implements neither more nor less than the
    // update and the late update.
    hero.fixedUpdateUnitComponents(0);
    hero.lateUpdateUnitComponents(0);
    EXPECT_EQ(journal, "-1 0 5 late-1 late0 late5 ");
    EXPECT_EQ(hero.getUnitComponent<Ticker<5>>(), &first);
    EXPECT_EQ(hero.getUnitComponent<Witness>(), nullptr);
    // Three components fit this interface. The search returns the one registered first, not the
    // one that ticks first, which would be Ticker<-1>.
    EXPECT_EQ(hero.getUnitComponent_linearSearch<Unit::Component::IUpdateComponent>(), &first);
    EXPECT_THROW(first.registerComponent(addHero()), Exception);
}

TEST_F(Units, SubComponentsHearOfEachNewEntityAndOfTheEnd) {
    Dummy& hero = addHero();
    // Registered after addHero has set the first entity, so the witness does not hear of that one.
    // The same entity given twice is announced once, and the invalid one is logged and leaves
    // Null, which makes a single "set" in the journal.
    hero.registerUnitComponent<Witness>();
    UnitEntity other = addHero().entity;
    hero.setEntityRef(other);
    hero.setEntityRef(other);
    hero.setEntityRef(UnitEntity::Error);
    EXPECT_EQ(hero.entity, UnitEntity::Null);
    EXPECT_EQ(log.count("is trying to set an invalid entity"), 1);
    log.clear();

    hero.clear();
    runtime::destroy(hero.object());
    EXPECT_EQ(hero.position(), Vec3(1, 1, 1));
    frames();
    EXPECT_EQ(journal, "set recycled disposed ");
}

TEST_F(Units, HeroesStopAtWallsAndMonstersWalkInTheCrowd) {
    // The wall is 1 wide around x = 2, so its near side is at 1.5. A hero with a radius of 0.3 is
    // stopped at 1.2, though its speed would take it to 10.
    place("Wall", {2, 0}).add<runtime::BoxCollider>().setSize({1, 4});
    Dummy& hero = addHero();
    hero.movement.moveByVelocity_T({10, 0}, 1, true);
    EXPECT_NEAR(hero.transformHolder->position.x, 1.2f, 0.02f);
    hero.movement.moveByVelocity_T({0, -1}, 1, true);
    EXPECT_EQ(hero.transformHolder->angle, 270);

    Dummy& rat = addMonster({-5, 5});
    rat.movement.moveByVelocity_Rb({-2, 0}, true);
    rat.movement.moveByVelocity_Rb({0, 0}, true);  // stops nothing
    // One second at -2 leads from -5 to -7; the second that passes during the pause adds nothing.
    pass(1);
    DungeonTime::pause(true);
    pass(1);
    EXPECT_NEAR(rat.position().x, -7, 0.01f);
    EXPECT_EQ(rat.transformHolder->angle, 180);

    DungeonTime::resume();
    rat.movement.rb->setVelocity({});
    rat.movement.setMovable(false);
    rat.setPosition({0, 1.5f});
    // With movement switched off, the push by velocity from above leaves y at 1.5. The instant one
    // still works and drives the rat from x = 0 to the right, into the wall.
    rat.movement.applyKnockBack_ByVelocity_Rb(5, {0, 9});
    rat.movement.applyKnockBack_Instant_Rb(4, {-1, 1.5f});
    frames(2);
    EXPECT_LT(distance(rat.position().xy(), {1.2f, 1.5f}), 0.02f);  // the wall has caught it
}

TEST_F(Units, ADeathThatIsUnderWayNeverReachesTheNextLife) {
    Dummy &rat = addMonster({}), &bat = addMonster({3, 0});
    for (Dummy* monster : {&rat, &bat}) {
        monster->setDieDelay(0.5f);
        monster->startDie(nullptr, true);
    }
    // Clearing the rat calls off its delayed death, while the bat, left alone, dies within the
    // same second.
    rat.clear();
    pass(1);
    EXPECT_FALSE(rat.death);
    ASSERT_TRUE(bat.death);
    EXPECT_EQ(bat.death->murderer.orNull(), &bat);

    // Without the delay the death is there as soon as the call returns, with no frame in between.
    rat.startDie(nullptr, false);
    ASSERT_TRUE(rat.death);
    EXPECT_EQ(rat.death->dieDelay, 0);
}

TEST_F(Units, FollowersKeepTheirPlacesOnTheTrail) {
    auto& leader = runtime::createObject("leader").add<Leader>();
    auto join = [&]() -> Follower& {
        auto& follower = runtime::createObject("follower").add<Follower>();
        follower.place.joinLeader(follower, leader);
        return follower;
    };
    Follower &first = join(), &second = join();
    // Joining again changes nothing and returns the place already held.
    EXPECT_EQ(leader.addFollower(second), 1);
    auto walkTo = [&](float y) {
        leader.setPosition({0, y});
        leader.file.updateMovementPath(leader.position(), FRAME);
        leader.file.updateFollowerPositions(FRAME, 1);
    };
    walkTo(0);
    EXPECT_EQ(second.transform().at(), (Vec2{1.4f, 0}));

    // The leader's last step, from 2.13 to 2.48, is about half of 0.71, so the followers stand
    // halfway between earlier points of the trail: (1.42 + 2.13) / 2 = 1.775 and (0.71 + 1.42) / 2
    // = 1.065.
    for (float y : {0.71f, 1.42f, 2.13f, 2.48f}) walkTo(y);
    EXPECT_LT(distance(first.transform().at(), {0, 1.775f}), 0.01f);
    EXPECT_LT(distance(second.transform().at(), {0, 1.065f}), 0.01f);

    first.place.quitLeader(first);
    EXPECT_EQ(first.groupIdx(), -1);
    // The place given up, 0, is not filled again; the newcomer goes behind the second follower,
    // who has 1.
    EXPECT_EQ(join().groupIdx(), 2);
}

TEST(UnitIDs, RangesEndBeforeTheNextBegins) {
    UnitID::reset();
    // Bosses get 100 to 198 and support characters 10 to 49. The next call throws instead of
    // running on into another range.
    for (unsigned id = 100; id < 199; ++id) EXPECT_EQ(UnitID::nextBossUid(), id);
    for (unsigned id = 10; id < 50; ++id) EXPECT_EQ(UnitID::nextSupportCharacterUid(), id);
    EXPECT_THROW(UnitID::nextBossUid(), Exception);
    EXPECT_THROW(UnitID::nextSupportCharacterUid(), Exception);
    EXPECT_EQ(UnitID::nextUid(), 1000u);
}
