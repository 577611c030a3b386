/*
 * Checks pools whose objects are copies of a template tree. A copy is taken by key, lives outside
 * the pool's root object while in use, and recycle() puts it back there, inactive. Pools can age:
 * each call of incrementAndFlushAgeGreaterThan adds to the age, and a pool too long unused loses
 * its waiting copies. Destroyed copies are found only when the pool comes to hand them out.
 */
#include "core/scenetools/templatepool.h"

#include <gtest/gtest.h>

#include "runtime/runtime.h"

using namespace ZephEngineBridge;
using runtime::LogCapture, runtime::Ref, runtime::SceneObject, runtime::Vec3;

namespace {

struct Bat : SimpleRecyclable {
    int uses = 0;
    // A recycled copy is inactive, so recycle() may arrive a second time for one return. It must
    // then do nothing.
    void onDeactivated() override { recycle(); }  // when the battle ends, or its world
    std::function<void()> clearing;
    void start() override {
        SimpleRecyclable::start();
        // Counts the times the copy was taken, as start runs again at each one.
        ++uses;
    }
    void clear() override {
        // An empty std::function would throw when called.
        if (clearing) clearing();
    }
};

// The order of the members matters: they are destroyed from the last to the first, so the pools go
// before the template whose copies they make.
class TemplatePoolTest : public testing::Test {
protected:
    SceneObject& tree = SceneObject::makeTemplate("Bat");
    // The component belongs to its tree, so the deleter discards the whole tree and does not
    // delete the Bat.
    Ptr<Bat> bat{
        std::shared_ptr<Bat>(&tree.add<Bat>(), [this](Bat*) { SceneObject::discardTree(tree); })};
    TemplatePoolCollection<std::string> pools;

    // The pool's root is found by the template's name with Pool added. The result is empty when
    // there is none.
    static Ref<SceneObject> root() {
        for (auto* object : runtime::Scene::get().roots())
            if (object->name == "BatPool") return object;
        return {};
    }
};

}

TEST_F(TemplatePoolTest, CopiesGoOutAndComeBack) {
    auto pool = pools.initialize("Units/Bat", bat, 2, true);
    ASSERT_EQ(root()->childCount(), 2);
    EXPECT_FALSE(root()->child(0).isActive());

    auto copy = pools.getTemplateInstance<Bat>("Units/Bat");
    EXPECT_TRUE(copy->object().isActive());
    EXPECT_EQ(copy->object().parent(), nullptr);
    copy->transform().setPosition({3, 4, 0});
    copy->recycle();
    // The second return is ignored; otherwise the count would be 3 and one copy could be handed
    // out twice.
    copy->recycle();
    EXPECT_EQ(pool->count(), 2);
    EXPECT_FALSE(copy->object().isActive());
    EXPECT_EQ(copy->object().parent(), root().orNull());
    EXPECT_EQ(pool->getTemplateInstance(), copy);  // the one given back last
    // The pool does not reset the position, so whoever takes a copy has to place it.
    EXPECT_EQ(copy->transform().position(), Vec3(3, 4, 0));
    EXPECT_EQ(copy->uses, 2);

    // What a copy throws does not keep it from its pool.
    LogCapture log;
    copy->clearing = [] { throw Exception("broken"); };
    copy->recycle();
    EXPECT_TRUE(log.has("broken"));
    EXPECT_EQ(pool->count(), 2);
}

TEST_F(TemplatePoolTest, AgeingDestroysOnlyWhatWaits) {
    auto pool = pools.initialize("Units/Bat", bat, 3, true);
    auto inUse = pool->getTemplateInstance();
    // One call makes the age 1, which is greater than 0. The copy in use survives, but is no
    // longer counted as made.
    pools.incrementAndFlushAgeGreaterThan(0);
    EXPECT_EQ(root()->childCount(), 0);
    EXPECT_TRUE(inUse->object().isActive());
    EXPECT_EQ(pool->generatedNum(), 0);

    inUse->recycle();
    EXPECT_EQ(pool->count(), 1);
    // A known key gives the same pool. The false does not make it a lasting one, for the calls
    // below still empty it.
    EXPECT_EQ(pools.initialize("Units/Bat", bat, 2, false), pool);
    EXPECT_EQ(pool->count(), 3);  // two new ones beside it

    // With a threshold of 2 the third call in a row without a use is the end.
    for (int calls : {2, 3}) {
        pool->getTemplateInstance()->recycle();
        while (calls-- > 0) pools.incrementAndFlushAgeGreaterThan(2);
    }
    EXPECT_EQ(pool->count(), 0);

    auto lasting = pools.initialize("Units/Boss", bat, 1, false);
    // Created with false, this pool does not age, even at a threshold of 0.
    pools.incrementAndFlushAgeGreaterThan(0);
    EXPECT_EQ(lasting->count(), 1);
}

TEST_F(TemplatePoolTest, SurvivesTheEndOfItsCopies) {
    auto pool = pools.initialize("Units/Bat", bat, 0, true);
    auto first = pool->getTemplateInstance(), second = pool->getTemplateInstance();
    first->recycle();
    LogCapture log;
    // Destroyed while it waits: the pool has to pass over it and make a new copy, since the second
    // one is still out.
    runtime::destroy(first->object());
    EXPECT_NE(pool->getTemplateInstance(), second);
    EXPECT_TRUE(log.has("Null Object detected"));

    pool->dispose();
    EXPECT_FALSE(root());
    second->recycle();  // logged and dropped
    EXPECT_TRUE(second);
    // One line for the destroyed copy and one for the late return.
    EXPECT_EQ(log.count("ObjectPool"), 2);
}

TEST_F(TemplatePoolTest, TakesCopiesOutOfAWorldThatEnds) {
    auto pool = pools.initialize("Units/Bat", bat, 0, true);
    auto saved = pool->getTemplateInstance(), lost = pool->getTemplateInstance();
    auto& world = runtime::createObject("World");
    saved->object().setParent(&world);
    // The end of the world deactivates the saved copy, which thereby recycles itself and moves to
    // the pool's root in time. The lost one is destroyed itself, so nothing can save it.
    runtime::destroy(world);
    runtime::destroy(lost->object());
    runtime::Runtime::step();
    EXPECT_FALSE(lost);
    EXPECT_EQ(root()->childCount(), 1);
    LogCapture log;  // tells of the lost one
    EXPECT_EQ(pool->getTemplateInstance(), saved);
    EXPECT_TRUE(saved->object().isActive());
}

TEST_F(TemplatePoolTest, TellsWhatIsMissing) {
    try {
        pools.getTemplateInstance<Bat>("Units/Bat");
        FAIL();
    } catch (const NotInitializedException& e) {
        EXPECT_EQ(e.message(), "Units/Bat is not initialized");
    }
    asset::TemplatePoolManager::instance().pools.initialize("Effects/Bat", bat, 0, false);
    EXPECT_TRUE(asset::TemplatePoolManager::instance().getTemplateInstance<Bat>("Effects/Bat"));

    // This one comes from no pool, so recycle() can only switch it off.
    auto& lonely = runtime::createObject("Lonely").add<SimpleRecyclable>();
    lonely.recycle();
    EXPECT_FALSE(lonely.object().isActive());
}

TEST_F(TemplatePoolTest, EffectsComeBackByThemselves) {
    using Effect = ParticleSystemCallbackRecyclable;
    SceneObject& spark = SceneObject::makeTemplate("Spark");
    auto& particles = spark.add<runtime::ParticleSystem>();
    particles.bursts = {{0, 3}};
    particles.duration = 0.1f;
    particles.life = {0.5f};
    Ptr<Effect> effect(
        std::shared_ptr<Effect>(&spark.add<Effect>(), [&](Effect*) { SceneObject::discardTree(spark); }));
    auto pool = pools.initialize("Effects/Spark", effect, 1, false);
    // The second round gets the same copy again, so its particles must start anew. They are born
    // at once and live 0.5 seconds: after 0.3 all three are there, after 0.7 the copy is back.
    for (int round = 0; round < 2; ++round) {
        auto copy = pool->getTemplateInstance();
        runtime::Runtime::steps(3, 0.1);
        EXPECT_EQ(copy->object().get<runtime::ParticleSystem>()->particleCount(), 3);
        EXPECT_FALSE(copy->inPool());
        runtime::Runtime::steps(4, 0.1);
        EXPECT_TRUE(copy->inPool());
    }
}
