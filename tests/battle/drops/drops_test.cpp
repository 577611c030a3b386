/*
 * Plays battles on a LiveField and checks what becomes of the things the dead leave behind, from
 * the kill to the moment the hero has them. Some tests let the whole field run, so that its own
 * systems make the drops. Others feed the fixture's extra DropItemSystem by hand: kills are handed
 * in with addExpRecord, and update then turns them into orbs. Both ways end in the one
 * DropItemFactory, whose lists the tests read. Experience counts as gained when the AddExp event
 * arrives, not when an orb disappears.
 */
#include "battle/combat/dungeonrecorder.h"
#include "battle/drops/dropitemsystem.h"
#include "battle/drops/exporbdrawer.h"
#include "battle/drops/livefield.h"
#include "battle/drops/pickupsystem.h"
#include "battle/map/dungeonchunkcomponent.h"
#include "battle/map/dungeonworldinstance.h"
#include "battle/stats/lifecomponents.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "platform/assets/templatepoolmanager.h"
#include "platform/audio/audio.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

using Item = Ref<DropItemSceneObject>;

// The members here are destroyed before the base class closes the battle, so the subscription is
// gone by then and no late event can touch expGained.
struct Drops : LiveField {
    DropItemFactory& factory = DropItemFactory::instance();
    DropItemSystem system;  // one more, to be worked by hand
    RegistrationGroup listening;
    int expGained = 0;

    Drops() {
        open();
        listening += DungeonEventSystem::instance()->unitEntityEvents().subscribe(
            UnitEntityEvent::Key::AddExp,
            [this](auto& event) { expGained += *event.template valueAs<int>(); });
    }

    static Info<PickupsInfo> row(const std::string& id) { return PickupsInfo::manager().get(id); }
    // Puts an item on the ground without a death, so neither the spread around a body nor the
    // joining of orbs has a part in it.
    Item lay(const std::string& id, Vec2 place) {
        Item item = factory.createDropItem(id, *row(id));
        item->transform().setAt(place);
        return item;
    }
    // "green 6": the look of each orb, and what it holds.
    std::vector<std::string> orbs() {
        std::vector<std::string> all;
        for (auto& orb : factory.getAllExpItems()) {
            const std::string& name = orb->object().name;
            // The look is the part of the object's name before "Exp"; a name without it would be
            // shown whole. The quantity comes from the orb and not from its row, because orbs that
            // grow hold more than their row says.
            all.push_back(formatText("{0} {1}", name.substr(0, name.find("Exp")), orb->quantity));
        }
        return all;
    }
    // One who carries these in place of his experience.
    Ref<MonsterUnit> carrier(DropItemComponentData::Items items, Vec2 place) {
        auto monster = horde->spawn({.speed = 0}, place);
        // The list has to be exchanged while the monster lives, since the drops are made from it
        // when it dies. Speed 0 keeps the body at the given place until then.
        monster->entity.getRef<DropItemComponentData>().dropItems = std::move(items);
        return monster;
    }
};

}

TEST_F(Drops, KillsLeaveOrbsThatFlyInAndBringALevel) {
    auto& level = hero().getRef<LevelComponentData>();
    setFiring(true);
    for (float y : {4.f, 5.f, 6.f}) horde->spawn({.health = 1, .exp = 1, .speed = 0}, {0, y});
    horde->spawn({.health = 1, .exp = 5, .speed = 0}, {0, 7});
    // Nobody walks yet, so the four orbs stay where the monsters fell, and an orb that lies there
    // has brought no experience.
    Battlefield::pass(5);
    EXPECT_THAT(orbs(), ElementsAre("blue 1", "blue 1", "blue 1", "green 5"));
    EXPECT_EQ(expGained, 0);

    Battlefield::steer({0, 1});
    Battlefield::pass(3);
    EXPECT_THAT(orbs(), ElementsAre());
    EXPECT_EQ(expGained, 8);
    EXPECT_EQ(level.level(), 2);
    // Three orbs of 1 and one of 5 make 8. What the first level costs is taken off, and the rest
    // counts towards the next one.
    EXPECT_EQ(level.exp(), 8 - DungeonLevelInfo::manager().get(1)->expToNextLevel);
    EXPECT_EQ(events().everyPickUpCount.counter, 4);
}

TEST_F(Drops, TheExperienceOfACellBecomesOneOrbThatGrows) {
    struct Case {
        // Each inner list is handed in before one update, so its kills are summed together. Kills
        // of a later list meet the orb that already lies in the cell.
        std::vector<std::vector<int>> frames;  // the kills of each
        std::vector<std::string> orbs;
    };
    const Case CASES[] = {
        {{{1}}, {"blue 1"}},
        {{{0}}, {}},
        {{{1, 1, 1, 1, 1, 1, 1, 1}}, {"green 5"}},  // the rest is lost
        {{{20}}, {"red 20"}},
        {{{30}}, {"huge 30"}},
        {{{30}, {40}}, {"huge 70"}},
        {{{20}, {1}}, {"huge 21"}},
        {{{1}, {1}, {1}, {1}}, {"blue 4"}},
        {{{1}, {1}, {1}, {1}, {1}}, {"green 5"}},
        {{{1}, {5}}, {"blue 6"}},  // the drop and the sum fill the same orb, so it keeps its look
    };
    for (auto& [frames, expected] : CASES) {
        factory.clear();
        for (auto& kills : frames) {
            Vec2 place{2.3f, -1.1f};
            // The exchange gives the first kill of a frame the place {2.3, -1.1} and all others
            // {2.45, -1.2}. Both belong to the cell 9, -4, and the orb has to lie at the place of
            // the first.
            for (int exp : kills) system.addExpRecord(exp, std::exchange(place, {2.45f, -1.2f}));
            system.update(0);
        }
        EXPECT_EQ(orbs(), expected);
        for (auto& orb : factory.getAllExpItems()) {
            EXPECT_EQ(orb->pickupId, "exp_9_-4");
            EXPECT_EQ(orb->transform().at(), (Vec2{2.3f, -1.1f}));
        }
    }
    // Huge orbs of 30, 70 and 21 have been made by now. Their sums belong to the orbs alone; the
    // row they share must still hold 0.
    EXPECT_EQ(row("exp_huge")->value, 0);
}

TEST_F(Drops, WhatFillsNoOrbIsCarriedToTheNextCell) {
    auto& rows = PickupsInfo::manager().cacheExpInfos;
    // Without the small orb nothing below 5 can be laid. The rows are also out of order, so the
    // choice can't depend on the order of the list.
    rows = {row("exp_large"), row("exp_medium"), row("exp_huge")};
    // The sums run 2, 4, 6: an orb of 5 lies at x = 6 and 1 is left. Then 3 and 5 follow, which
    // makes the second orb at x = 8.
    for (float x : {4.f, 5.f, 6.f, 7.f, 8.f}) system.addExpRecord(2, {x, 0});
    system.update(0);
    ASSERT_THAT(orbs(), ElementsAre("green 5", "green 5"));
    EXPECT_EQ(factory.getAllExpItems()[0]->transform().at().x, 6);

    // With no rows at all there is nothing to choose from. The 50 must neither fail nor make an
    // orb, so the two from before remain.
    rows.clear();
    system.addExpRecord(50, {9, 0});
    system.update(0);
    EXPECT_EQ(orbs().size(), 2u);
}

TEST_F(Drops, AnOrbThatIsReplacedInTheAirIsNotCollectedInItsNextLife) {
    // Four updates with one kill each let a single blue orb grow to 4, one short of the green one.
    for (int exp : {1, 1, 1, 1}) system.addExpRecord(exp, {5, 5}), system.update(0);
    Item first = factory.getAllExpItems()[0];
    PickupSystem::pickUpAllExp();
    Battlefield::frames(3);
    // The fifth point replaces the flying blue orb by a green one and sends it back to the pool.
    // The record at {-6, 0} then takes the same object out again, which the assertion below makes
    // sure of; otherwise the test would prove nothing.
    system.addExpRecord(1, {5, 5});
    system.addExpRecord(1, {-6, 0});
    system.update(0);
    ASSERT_EQ(factory.getAllExpItems()[1], first);

    // A flight left over from the first life would move the orb away from {-6, 0} or bring its
    // experience within this second.
    Battlefield::pass(1);
    EXPECT_EQ(first->transform().at(), (Vec2{-6, 0}));
    EXPECT_THAT(orbs(), ElementsAre("green 5", "blue 1"));
    EXPECT_EQ(expGained, 0);
}

TEST_F(Drops, ThingsAreSpreadAroundTheDeadAndFallOnlyForThePlayer) {
    horde->kill(*carrier({row("coin"), row("coin"), row("coin")}, {0, 6}));
    auto& coins = factory.getItemListByType(PickupItemType::Gold);
    ASSERT_EQ(coins.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        // Item i lies one unit from the body, 119 degrees further round than the one before. Sine
        // goes to x and cosine to y, so the first coin lies straight above at {0, 7} and the
        // second at about {0.87, 5.52}.
        float angle = runtime::toRadians(119 * float(i));
        EXPECT_LT(distance(coins[i]->transform().at(), {std::sin(angle), 6 + std::cos(angle)}), 1e-4f);
    }

    auto victim = carrier({row("coin")}, {3, 6});
    auto& drops = victim->entity.getRef<DropItemComponentData>();
    // The killer decides: a death caused by another monster leaves nothing. The same drops then go
    // to the hero's account twice, but only one coin is added, because a body gives its things
    // once.
    system.dropItemWhenDead(drops, horde->spawn({}, {4, 6})->entity);
    EXPECT_EQ(coins.size(), 3u);
    for (int twice = 0; twice < 2; ++twice) system.dropItemWhenDead(drops, hero());
    EXPECT_EQ(coins.size(), 4u);
}

TEST_F(Drops, MaterialsGoIntoTheResultAndTokensFallOnlyWhileASupportWaits) {
    static constexpr const char* BOX = "drop_chapter_1";
    struct Stage : IDropContext {
        bool isWaiting = false;
        bool hasPendingCharacter() const override { return isWaiting; }
        float waveRewardDropRate() const override { return 2; }
        Info<RewardBoxInfo> stageWaveRewardBoxInfo() const override {
            return RewardBoxInfo::manager().get(BOX);
        }
    };
    // One reward is left in the box, so that the record has a single entry and won() can read the
    // first. This changes the shared table row itself.
    const_cast<RewardBoxInfo&>(*RewardBoxInfo::manager().get(BOX)).rewardInfos.resize(1);
    auto stage = makePtr<Stage>();
    IDropContext::current() = stage;
    auto drop = [&](PickupItemType type, const std::string& id, int rarity, int value) {
        // A copy of the coin's row, so that the changes below don't reach the table.
        auto made = makePtr<PickupsInfo>(*row("coin"));
        made->type = type, made->pickupId = id, made->rarity = rarity, made->value = value;
        horde->kill(*carrier({made}, {0, 8}));
    };
    auto won = [] { return DungeonRecorder::instance().rewardsRecord.values()[0].count(); };

    // A material without a box id falls back on the box and the rate of the stage, here 2.
    drop(PickupItemType::Material, "", 0, 0);
    EXPECT_EQ(won(), 2);
    // With its own box the row counts: a value of 3 at a rarity of 200 adds 6 to the 2 from
    // before.
    drop(PickupItemType::Material, BOX, 200, 3);
    EXPECT_EQ(won(), 8);

    for (bool isWaiting : {false, true}) {
        stage->isWaiting = isWaiting;
        drop(PickupItemType::SupportCharacter, "token", 0, 1);
        // The flag is compared as a number: no token while nobody waits, one as soon as somebody
        // does.
        EXPECT_EQ(factory.getItemListByType(PickupItemType::SupportCharacter).size(), isWaiting);
    }
}

TEST_F(Drops, WhatAGhostDropsBehindTheWallLiesInsideOfIt) {
    struct View : IChunkMapContext {
        std::string stageId() const override { return ""; }
        // The map is built with a reference to this view, so the view is declared first and
        // outlives it.
        Vec2 viewCorner() const override { return {-4, -9}; }
    } view;
    DungeonInfo dungeon;
    dungeon.chunkAssetPaths.push_back("Dungeon/OrchardChunk");
    auto pool = Pool::TemplatePoolManager::preloadAsset<DungeonChunkComponent>("Dungeon/OrchardChunk", 0,
                                                                               true, false);
    field->lead().setPosition({1, 1});
    Battlefield::frames(2);
    // The type is set on the template before the map makes its chunks from it.
    pool.value()->getTemplate()->chunkType = ChunkType::Vertical;
    DungeonWorldInstance map(view);
    map.initialize(dungeon, runtime::createObject("World"));
    map.prepareDungeon();
    for (int i = 0; i < 2; ++i, Battlefield::frames())
        map.updatePlayerEnterOtherChunk({1, 1}, {11.25f, 20, 1});

    EXPECT_EQ(system.getSafeInChunkPosition({2, 3}, 1), (Vec2{2, 3}));
    // A place far outside is drawn back into the bounds of the chunk, while {2, 3} above lies
    // inside already and stays as it is.
    EXPECT_TRUE(map.chunkAt({1, 1})->bounds().contains(system.getSafeInChunkPosition({500, 3}, 1)));

    // Behind the wall of a chunk that is shown: the wall is one unit thick.
    DropItemComponentData chest;
    chest.dropItems = {row("treasure")};
    // At x = 0.2 this is within the wall, which reaches to x = 1. The treasure must come to lie
    // beyond that.
    chest.dropPosition = {0.2f, 15};
    system.dropItem(chest);
    auto lying = runtime::Scene::get().findAllActive<DropItemSceneObject>();
    ASSERT_EQ(lying.size(), 1u);
    EXPECT_GT(lying[0]->transform().at().x, 1);
    map.clear();
}

TEST_F(Drops, EveryRowOfTheTableCanBePickedUpAndDoesItsWork) {
    using Key = CharacterEntityEvent::Key;
    std::vector<std::string> told;
    for (Key key : {Key::GoldGet, Key::TreasureGet, Key::AnvilGet})
        listening += DungeonEventSystem::instance()->characterEntityEvents().subscribe(
            key, [&](auto& event) { told.push_back(formatText("{0} {1}", event.key, *event.value)); });
    // Health of 1 leaves room for the whole healing, so the gain can be read off exactly.
    stats().setHealth(1);
    float seconds = ultimate().ultCharge();
    for (auto& each : PickupsInfo::manager().values()) {
        Item item = lay(each->pickupId, {1, 0});
        Battlefield::pass(0.5f);
        // The gauge also fills by one each second. That time is added up here, so that only the 20
        // from the pickup remain to be explained.
        seconds += 0.5f;
        EXPECT_TRUE(item->inPool()) << each->pickupId;
    }
    EXPECT_THAT(told, ElementsAre("GoldGet 10", "GoldGet 50", "GoldGet 150", "TreasureGet 1", "TreasureGet 2",
                                  "AnvilGet 1"));
    // The small, medium and large orbs bring 1, 5 and 20. The huge one has 0 in its row and adds
    // nothing.
    EXPECT_EQ(expGained, 26);
    EXPECT_FLOAT_EQ(stats().health(), 1 + 0.3f * stats().MaxHealth);
    EXPECT_NEAR(ultimate().ultCharge(), seconds + 20, 0.01f);
    EXPECT_EQ(events().everyPickUpCount.counter, std::ssize(PickupsInfo::manager().values()));
}

TEST_F(Drops, OnlyOrbsAndGoldComeFromAfarAndTheyWaitOutAPause) {
    // Doubles the reach. At 2.5 units the orb comes in but the food does not, and the coin is
    // close enough but refused by its condition.
    stats().addModifier(UnitStat::Modifier::create(UnitStat::PropertyType::PickUpRangeScaler,
                                                   UnitStat::Modifier::ApplyType::PercentAdd, 1));
    Item food = lay("healBox", {2.5f, 0}), orb = lay("exp_small", {0, 2.5f}), taboo = lay("coin", {1, 0});
    taboo->setPickupCondition([](auto&) { return false; });
    Battlefield::frames(4);
    EXPECT_GT(orb->transform().at().y, 2.5f);  // it swings away first

    DungeonTime::pause(true);
    Vec2 inTheAir = orb->transform().at();
    Battlefield::pass(1);
    EXPECT_EQ(orb->transform().at(), inTheAir);
    DungeonTime::resume();
    Battlefield::pass(0.35f);
    EXPECT_EQ(expGained, 1);
    EXPECT_FALSE(food->inPool() || taboo->inPool());

    // Items still on the ground go back to the pool when the battle ends.
    close();
    EXPECT_TRUE(food->inPool());
}

TEST_F(Drops, AnOrbFliesForAsLongAtEveryFrameRate) {
    for (int framesASecond : {30, 60, 120, 240}) {
        Item orb = lay("exp_small", {5, 0});
        orb->onPickUp(field->lead());
        int frames = 0;
        for (; !orb->inPool(); ++frames) runtime::Runtime::step(1.0 / framesASecond);
        // A flight ends in the first frame that reaches its duration, hence the rounding up. One
        // of 0.5 seconds would take 15, 30, 60 and 120 frames.
        EXPECT_EQ(frames, std::ceil(orb->duration * float(framesASecond))) << framesASecond;
    }
}

TEST_F(Drops, AMagnetCallsInHundredsOfOrbsWithAFewChimes) {
    struct Ear : SceneComponent, IAudioPlayer {
        int chimes = 0;
        void playOneShot(const std::string& name) override { chimes += name == "getexp"; }
        void loadAudio(const std::string&) override {}
        void play(const std::string&, const std::string&) override {}
    };
    auto& ear = runtime::createObject("ear").add<Ear>();
    ViewAudio::setAudioManager(ear);
    // A grid of 25 by 20 places one unit apart, so each kill has a cell of its own and makes its
    // own orb. All are summed in the one update below.
    for (int i = 0; i < 500; ++i) system.addExpRecord(1, {float(10 + i % 25), float(i / 25)});
    system.update(0);
    lay("magnet", {1, 0});
    Battlefield::pass(1);
    EXPECT_EQ(expGained, 500);
    EXPECT_THAT(orbs(), ElementsAre());
    // The number of sounds must not grow with the number of orbs that arrive together.
    EXPECT_EQ(ear.chimes, 2);
}

TEST_F(Drops, TheOrbDrawerShowsTheCopiesThatAreInView) {
    auto& drawer = runtime::createObject("drawer").add<ExpOrbDrawer>();
    Battlefield::frames();
    // Without a template to copy from, the drawer must stay idle instead of failing.
    EXPECT_EQ(drawer.visableCount, 0);
    drawer.templateRenderer = runtime::createObject("orb").add<SpriteRenderer>();
    drawer.templateRenderer->sprite = Assets::get<Sprite>("Atlas/ATLAS_PickUpIcon[exp_small]");
    Battlefield::frames(2);
    EXPECT_EQ(drawer.visableCount, 6);
}
