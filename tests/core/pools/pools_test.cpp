/*
 * Checks the object pools, the pools of strings and lists, the queue and the reference counter. A
 * pooled object goes from pop to its user and back through push, and the one returned last is
 * handed out first. The clearing callback runs on both ways but not on preloading, and what fails
 * in it is logged and dropped.
 */
#include <gtest/gtest.h>

#include "core/older/referencecount.h"
#include "core/pools/collectionpools.h"
#include "core/pools/objectpool.h"
#include "runtime/ref.h"

using namespace ZephEngine;
using runtime::LogCapture;

namespace {

// It can be shared from a raw pointer, because recycle() passes only this. The pool is not owned
// by the bullet and must still exist when it is recycled.
struct Bullet : IPoolObject, std::enable_shared_from_this<Bullet> {
    int damage = 0, clears = 0;
    IObjectPool* home = nullptr;
    void clear() override {
        damage = 0;
        ++clears;
    }
    void recycle() { home->pushUnsafe(this); }
};
struct Stone : IPoolObject {
    void clear() override {}
};

// As the battle's collider buffers do: each new object is told its pool.
struct BulletPool : CtorObjectPool<Bullet> {
    // Preloading belongs in this constructor: called from the base constructor, create() would not
    // yet reach the override below, and home would stay null.
    explicit BulletPool(int size) { preload(size); }
    Ptr<Bullet> create() override {
        auto bullet = CtorObjectPool::create();
        bullet->home = this;
        return bullet;
    }
};

}

TEST(ObjectPool, HandsOutTheLastOneReturned) {
    BulletPool pool(5);
    EXPECT_EQ(pool.count(), 5);
    auto a = pool.pop(), b = pool.pop();
    EXPECT_EQ(a->clears, 1);
    a->damage = 3;
    b->recycle();
    a->recycle();
    // An object of a foreign type and a null are ignored, so the next pop still gives a.
    Stone stone;
    pool.pushUnsafe(&stone);
    pool.push(nullptr);
    EXPECT_EQ(pool.pop(), a);
    EXPECT_EQ(a->damage, 0);
    EXPECT_EQ(pool.pop(), b);
    // The number means objects made in all, not objects waiting. Five exist already, so 4 adds
    // nothing, while 8 adds three to the three that wait.
    pool.preload(4);
    EXPECT_EQ(pool.count(), 3);
    pool.preload(8);  // five were made, two of them are out
    EXPECT_EQ(pool.count(), 6);
    EXPECT_EQ(pool.generatedNum(), 8);
}

TEST(ObjectPool, DropsWhatFails) {
    LogCapture log;
    std::string disposed;
    auto take = [&](const Ptr<int>& number) {
        if (*number == 2) throw FormatException("two");
    };
    ObjectPool<int> pool([] { return makePtr<int>(0); }, take, {},
                         [&](const Ptr<int>& number) { disposed += std::to_string(*number); });
    // The 2 throws while it is pushed, so 1, 3 and 4 remain. They are disposed of from the last to
    // the first, which gives 431.
    for (int i = 1; i < 5; ++i) pool.push(makePtr<int>(i));
    EXPECT_EQ(pool.count(), 3);
    EXPECT_EQ(log.count("two"), 1);
    pool.flush();
    EXPECT_EQ(disposed, "431");
    // The pool is empty after the flush, so this is a new object, and the counting of made ones
    // has begun again.
    EXPECT_EQ(*pool.pop(), 0);
    EXPECT_EQ(pool.generatedNum(), 1);

    pool.push(makePtr<int>(5));
    pool.dispose();
    EXPECT_EQ(disposed, "4315");
    EXPECT_EQ(pool.generatedNum(), -1);
    pool.push(makePtr<int>(6));  // a late return is logged, no more
    EXPECT_TRUE(log.has("disposed"));
    EXPECT_THROW(pool.pop(), ObjectDisposedException);
}

TEST(ObjectPool, HoldsSceneObjectsByReference) {
    struct Monster : runtime::Object, IPoolObject {
        void clear() override {}
    };
    LogCapture log;
    // The scene owns the monsters and the pool only refers to them. When the vector grows it moves
    // the pointers, not the monsters.
    std::vector<std::unique_ptr<Monster>> scene;
    auto make = [&] { return runtime::Ref(scene.emplace_back(std::make_unique<Monster>()).get()); };
    ObjectPool<Monster, runtime::Ref<Monster>> pool(make, {}, 3);
    scene.pop_back();  // destroyed while it waits
    EXPECT_EQ(pool.pop(), runtime::Ref(scene[1].get()));
    EXPECT_EQ(log.count("Null Object detected in ObjectPool"), 1);
    pool.pushUnsafe(scene[1].get());
    EXPECT_EQ(pool.count(), 2);
}

TEST(ObjectPool, CanServeSeveralThreadsAndItself) {
    ThreadSafeObjectPool<int>* self = nullptr;
    // One object is preloaded while self is still null, which works only because preloading does
    // not call the callback. The first pop calls it and pushes a 2 from within, so the pool must
    // not hold a lock there that the same thread cannot take again.
    ThreadSafeObjectPool<int> pool([] { return makePtr<int>(1); },
                                   [&](const Ptr<int>& number) {
                                       if (*number == 1) self->push(makePtr<int>(2));
                                   },
                                   {}, 1);
    self = &pool;
    EXPECT_EQ(*pool.pop(), 1);
    EXPECT_EQ(*pool.pop(), 2);
}

TEST(CollectionPools, LendEmptyOnesWithTheirMemory) {
    auto text = StringBuilderPool::pop();
    text.assign(100, 'x');
    StringBuilderPool::push(std::move(text));
    text = StringBuilderPool::pop();
    EXPECT_EQ(text, "");
    EXPECT_GE(text.capacity(), 100u);

    std::vector<List<int>> lists;
    for (int capacity : {32, 4, 5}) lists.push_back(ListPool<int>::Claim(capacity));
    lists[0].push_back(1);
    for (auto& list : lists) ListPool<int>::Release(std::move(list));
    // The list of 32 was returned first, so the pool has to look past the smaller ones for one
    // with enough room.
    auto large = ListPool<int>::Claim(16);
    EXPECT_EQ(large.capacity(), 32u);
    EXPECT_TRUE(large.empty());
    EXPECT_GE(ListPool<int>::Claim(64).capacity(), 64u);
}

TEST(Queue, KeepsOrderAndDoesNotGrowForEver) {
    Queue<int> queue;
    int in = 0, out = 0;
    for (int round = 0; round < 1000; ++round) {
        // Pushes 3, 4 and 5 in turn against at most 4 pops, so no more than one number is left
        // after a round while 3999 pass through.
        for (int i = 0; i < 3 + round % 3; ++i) queue.push(in++);
        for (int i = 0; i < 4 && !queue.empty(); ++i) ASSERT_EQ(queue.pop(), out++);
        ASSERT_EQ(queue.size(), in - out);
    }
}

TEST(ReferenceCount, PurgesWhatNobodyUses) {
    ReferenceCount<int, std::string> uses;
    List<std::string> gone;
    auto purge = [&] {
        // gone changes only when the callback runs. The 0 expected below therefore needs a call
        // with an empty list.
        uses.purge([&](const List<std::string>& targets) { gone = targets; });
        return gone.size();
    };
    uses.makeReference(1, {"card", "button"});
    uses.makeReference(1, {"card"});
    uses.makeReference(2, {"button"});
    // User 1 named the card twice, but one removal is enough. The button is still held by user 2,
    // and the unknown target is ignored.
    uses.removeReference(1, {"card", "button", "unknown"});
    EXPECT_EQ(purge(), 1u);
    EXPECT_EQ(gone[0], "card");
    EXPECT_EQ(purge(), 0u);
    uses.removeAllReferences();
    EXPECT_EQ(purge(), 1u);
}
