// Entities, their components, and walks over them.
#include <gmock/gmock.h>

#include <deque>
#include <map>
#include <random>

#include "battle/entities/unitentitymanager.h"
#include "battle/entities/unitquery.h"
#include "battle/entities/unitworlddata.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/stats/lifecomponents.h"
#include "battle/stats/unitconditioncomponentdata.h"

// There only under the sanitizers.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*,
                                                                                std::size_t),
                                                                       void (*)(const volatile void*));

using namespace Tavik;
using testing::ElementsAre;

namespace {

using Tag = UnitEntity::Tag;

// The number tells one component from another in the events and the walks. It has to be above
// zero, since a removal is recorded as its negative.
struct Numbered : UnitComponentData {
    explicit Numbered(int number) : number(number) {}
    void onDispose() override { disposed = true; }
    int number;
    bool disposed = false;
};
template <int KIND> struct Kind : Numbered { using Numbered::Numbered; };
using A = Kind<0>;
using B = Kind<1>;
using C = Kind<2>;

template <class T> Ptr<T> make(int number) { return DataFactory<T>::createInstance(number); }

std::string failureOf(const auto& work) {
    try {
        work();
    } catch (const Exception& error) {
        return error.message();
    }
    return "no failure";
}

struct EntityWorld : testing::Test {
    UnitWorld world = UnitWorld::create();
    Ptr<UnitWorldData> data;
    UnitQuery withA = world.createQuery().has<A>();
    std::vector<int> heard;  // the numbers of components: set, and negative when removed
    RegistrationGroup listening;

    EntityWorld() {
        world.tryGetWorldInfo(data);
        for (int typeId : {UnitTypeID<A>::Value, UnitTypeID<B>::Value, UnitTypeID<C>::Value})
            onComponent(typeId, [this](const UnitComponentDataEvent& event) {
                int number = static_cast<Numbered*>(event.componentData)->number;
                heard.push_back(event.key == UnitComponentDataEvent::Key::Added ? number : -number);
            });
    }
    void onComponent(int typeId, Callback<UnitComponentDataEvent> handler) {
        listening += DungeonEventSystem::instance()->componentEvents().subscribe(typeId, handler);
    }
    UnitEntity spawn(int number) { return world.createEntity(Tag::Monster, make<A>(number)); }
    std::vector<int> numbersOfA() {
        std::vector<int> numbers;
        for (A& a : withA.getComponentData<A>()) numbers.push_back(a.number);
        return numbers;
    }
};

TEST_F(EntityWorld, AHandleFitsItsOwnEntityOnly) {
    UnitEntity first = spawn(1);
    EXPECT_EQ(first, UnitEntity(0, 1, Tag::Monster));
    // Handles that name no entity, among them one with index 5000, far past the 1024 slots the
    // table starts with. Setting and destroying through them does nothing: component 2 is missing
    // from the events at the end.
    for (UnitEntity none :
         {UnitEntity(), UnitEntity::Null, UnitEntity::Error, UnitEntity::Disposed, {5000, 0}}) {
        EXPECT_FALSE(none || none.has<A>() || none.tryGet<A>());
        none.set(make<B>(2)).destroy();
    }
    EXPECT_EQ(failureOf([&] { first.getRef<LevelComponentData>(); }),
              "Component LevelComponentData is not found");
    EXPECT_EQ(failureOf([] { UnitEntity(12, 0, Tag::Monster).getRef<A>(); }), "Monster : 12 is not valid");

    UnitEntity stale = first;
    first.clear();
    EXPECT_EQ(first, UnitEntity(-3, 1, Tag::Monster));
    UnitEntity second = spawn(3);
    // The freed slot is used again, so the index alone cannot tell the two entities apart. The old
    // handle must stay invalid all the same: neither component 4 nor the destroy may reach the new
    // entity.
    EXPECT_EQ(second.index, stale.index);
    stale.set(make<A>(4)).destroy();
    EXPECT_EQ(failureOf([&] { stale.getRef<A>(); }), "Entity 0 is not valid");
    EXPECT_THAT(heard, ElementsAre(1, -1, 3));
}

TEST_F(EntityWorld, TheLastEntityFillsTheGapWithAllThatItHas) {
    UnitEntity first = spawn(1), second = spawn(2), third = spawn(3);
    first.set(make<B>(4));
    // Setting B moves the first entity out of the archetype with A alone. The last row, 3, takes
    // its place, which leaves 3 and 2 there, and 1 follows from the archetype with A and B.
    EXPECT_THAT(numbersOfA(), ElementsAre(3, 2, 1));
    EXPECT_EQ(third.getRef<A>().owner(), third);
    EXPECT_EQ(withA.getFirst(), third);

    A& replaced = second.getRef<A>();
    second.set(make<A>(5));
    EXPECT_FALSE(replaced.disposed);
    ComponentSpan<A> view;
    ASSERT_TRUE(UnitEntityManager::slotOf(second)->archetypeData->tryGetSpan(view));
    ASSERT_EQ(view.size(), 2);
    EXPECT_EQ(view[1]->number, 5);
}

TEST_F(EntityWorld, AComponentIsDisposedBeforeItIsReportedAndLastsForTheFrame) {
    UnitEntity entity = spawn(1);
    std::weak_ptr<A> component = entity.getPtr<A>();
    // Subscribed after the spawn, so it hears only of the removal. By then onDispose has run and
    // the owner is cleared, but the component itself can still be reached until releaseRetired.
    onComponent(UnitTypeID<A>::Value, [&](const UnitComponentDataEvent& event) {
        EXPECT_TRUE(component.lock()->disposed);
        EXPECT_EQ(event.componentData->owner(), UnitEntity());
        EXPECT_FALSE(event.entity);
    });
    entity.destroy();
    EXPECT_THAT(heard, ElementsAre(1, -1));
    EXPECT_FALSE(component.expired());
    UnitEntityManager::releaseRetired();
    EXPECT_TRUE(component.expired());
}

TEST_F(EntityWorld, AWalkThatIsLeftEarlyLetsTheWorldGoOn) {
    UnitEntity first = spawn(1), second = spawn(2);
    for (auto [entity, a] : withA.getComponentDataAndEntity<A>()) {
        // Destroying waits while a walk is open, so the handle is still valid on the next line and
        // turns invalid once the break has ended the walk.
        entity.destroy();
        EXPECT_TRUE(entity);
        break;
    }
    EXPECT_FALSE(first);
    auto failingWalk = [&] {
        for (A& a : withA.getComponentData<A>()) {
            a.owner().destroy();
            throw Exception("in the loop");
        }
    };
    EXPECT_EQ(failureOf(failingWalk), "in the loop");
    EXPECT_FALSE(second);
    EXPECT_TRUE(spawn(3));
}

TEST_F(EntityWorld, AListenerThatThrowsLeavesTheRestForTheNextWalk) {
    UnitEntity entity = spawn(1);
    onComponent(UnitTypeID<B>::Value, [](auto&) { throw Exception("in the listener"); });
    auto walk = [&] {
        // Both changes wait for the end of the walk. Setting B then throws out of its listener,
        // and C stays in the queue until the end of the next walk, the one in numbersOfA, carries
        // it out.
        for (A& a : withA.getComponentData<A>()) a.owner().set(make<B>(2)).set(make<C>(3));
    };
    EXPECT_EQ(failureOf(walk), "in the listener");
    EXPECT_FALSE(entity.has<C>());
    numbersOfA();
    EXPECT_TRUE(entity.has<C>());
}

TEST_F(EntityWorld, WhatAListenerAsksForComesAheadOfWhatWaits) {
    spawn(1);
    onComponent(UnitTypeID<B>::Value, [](auto& event) { event.entity.set(make<C>(9)); });
    for (A& a : withA.getComponentData<A>()) a.owner().set(make<B>(2)).set(make<C>(3));
    // At the end of the walk B 2 is set, and its listener asks for C 9 while C 3 still waits. The
    // listener's request is carried out at once, so 3 comes last.
    EXPECT_THAT(heard, ElementsAre(1, 2, 9, 3));
}

TEST_F(EntityWorld, AWorldMayEndDuringAWalkOverIt) {
    UnitEntity entity = spawn(1), late;
    auto component = entity.getPtr<A>();
    UnitWorld other = UnitWorld::create("Other"), found;
    EXPECT_EQ(other, (UnitWorld{1, 0}));
    // Drops the fixture's own reference, so that it is not what keeps the world's data alive
    // through the walk.
    data = nullptr;
    for ([[maybe_unused]] A& a : withA.getComponentData<A>()) {
        world.destroy();
        // Both requests wait. The world is ended first, so the entity asked for after it does not
        // come to life and component 2 is not reported.
        late = spawn(2);
    }
    EXPECT_FALSE(world.isValid() || entity || late || component->disposed);
    EXPECT_THAT(heard, ElementsAre(1, -1));
    EXPECT_THAT(numbersOfA(), ElementsAre());
    EXPECT_EQ(spawn(3), UnitEntity());
    EXPECT_THAT(UnitWorld::getAll(), ElementsAre(other, UnitWorld()));
    EXPECT_TRUE(UnitWorld::tryGetWorld(found) && found == other);
    EXPECT_NE(UnitWorld::create(), world);
}

TEST_F(EntityWorld, AQueryForgetsAnArchetypeWhoseSlotServesAnother) {
    UnitEntity entity = spawn(1);
    UnitArchetype archetype = withA.matchingArchetypes()[0];
    // Frees the archetype after the query has matched it; the Boss entity then needs an archetype
    // of its own. The query must not take that one, which has B only, for a match, and the old
    // handle must read as empty.
    data->eventHandler.destroyArchetype(archetype);
    world.createEntity(Tag::Boss, make<B>(2));
    EXPECT_FALSE(entity);
    EXPECT_EQ(archetype.typeSignature().count(), 0);
    EXPECT_TRUE(withA.matchingArchetypes().empty());
    EXPECT_EQ(data->entityCount, 1);
}

TEST_F(EntityWorld, TheTableOfSlotsDoublesAndStartsAnew) {
    for (int i = 0; i < 1024; ++i) spawn(1);
    // One more than 1024 slots can hold: index 1024 is the first that needs the doubled table.
    UnitEntity beyond = spawn(2);
    EXPECT_EQ(beyond.index, 1024);
    EXPECT_EQ(UnitEntityManager::slotCount(), 2048);
    UnitEntityManager::clear();
    UnitEntityManager::initialize();
    EXPECT_EQ(UnitEntityManager::slotCount(), 1024);
    EXPECT_FALSE(beyond);
    world.destroy();
}

// The same rules in the plainest form: a map of maps, and a list of what waits.
struct WorldAgainstModel : EntityWorld {
    using Components = std::map<int, int>;  // from the type's id to the number
    std::map<int, Components> model;        // by place in `handles`
    std::deque<std::function<void()>> waiting;
    std::vector<int> expected;
    std::vector<UnitEntity> handles;
    std::mt19937 random{7};
    int depth = 0, nextNumber = 1;

    // Follows the world's rule: outside walks a change is made at once, within one it waits in
    // line. It may run after the caller has returned, so changes capture their arguments by value.
    void inModel(std::function<void()> change) { depth ? waiting.push_back(change) : change(); }
    void modelSet(int who, int typeId, int number) {
        inModel([=, this] {
            // Checked when the change is carried out, since an earlier one in the queue may have
            // destroyed the entity.
            if (model.contains(who)) expected.push_back(model[who][typeId] = number);
        });
    }
    void modelRemove(int who, int typeId) {
        if (!model.contains(who) || !model[who].contains(typeId)) return;
        expected.push_back(-model[who].extract(typeId).mapped());
    }
    // Picks from the last 30 handles, for example places 70 to 99 of 100. Destroyed entities may
    // be among them, so changes through dead handles are tried too. Needs at least one handle.
    int anybody() { return int(handles.size() - 1 - random() % std::min<std::size_t>(handles.size(), 30)); }

    template <class T> void create() {
        int who = int(handles.size()), first = nextNumber++, second = nextNumber++;
        handles.push_back(world.createEntity(Tag::Monster, make<T>(first), make<A>(second)));
        // Makes an empty entry, without which modelSet would take the entity for a dead one. When
        // T is A, two events are expected and the second number stays.
        inModel([=, this] { model[who]; });
        modelSet(who, UnitTypeID<T>::Value, first);
        modelSet(who, UnitTypeID<A>::Value, second);
    }
    void destroy(int who) {
        handles[who].destroy();
        inModel([=, this] {
            while (model.contains(who) && !model[who].empty()) modelRemove(who, model[who].rbegin()->first);
            model.erase(who);
        });
    }
    template <class T> void walk() {
        UnitQuery query = world.createQuery().has<T>();
        std::multiset<int> seen, all;
        // The model stands still while a walk is open, so what it holds now is exactly what the
        // walk must visit. A multiset also shows a component visited twice.
        for (auto& [who, components] : model)
            if (components.contains(UnitTypeID<T>::Value)) all.insert(components[UnitTypeID<T>::Value]);
        ++depth;
        for (auto [entity, component] : query.template getComponentDataAndEntity<T>()) {
            ASSERT_EQ(component.owner(), entity);
            seen.insert(component.number);
            // About three steps a walk however long it is, which keeps nested walks from
            // multiplying; with three components or fewer there is a step at each.
            if (random() % all.size() < 3) step();
        }
        // The outermost walk lets the waiting changes go, in the order they were asked for, once
        // the world has done the same at the end of its loop.
        if (--depth == 0)
            for (auto& change : std::exchange(waiting, {})) change();
        ASSERT_EQ(seen, all);
    }
    template <class T> void stepWith() {
        int who = anybody(), typeId = UnitTypeID<T>::Value;
        switch (random() % 6) {
            case 0:
                return create<T>();
            case 1:
                return destroy(who);
            case 2:
                return depth < 3 ? walk<T>() : void();
            case 3:
                data->eventHandler.removeComponent<T>(handles[who]);
                return inModel([=, this] { modelRemove(who, typeId); });
            default:
                handles[who].set(make<T>(nextNumber));
                return modelSet(who, typeId, nextNumber++);
        }
    }
    void step() {
        int kind = random() % 3;
        kind == 0 ? stepWith<A>() : kind == 1 ? stepWith<B>() : stepWith<C>();
    }
    Components componentsOf(UnitEntity entity) {
        Components found;
        if (auto* a = entity.tryGet<A>()) found[UnitTypeID<A>::Value] = a->number;
        if (auto* b = entity.tryGet<B>()) found[UnitTypeID<B>::Value] = b->number;
        if (auto* c = entity.tryGet<C>()) found[UnitTypeID<C>::Value] = c->number;
        return found;
    }
};

TEST_F(WorldAgainstModel, RandomChangesInsideNestedWalksGiveTheSameContentsAndEvents) {
    create<B>();
    // A round ends with no walk open, so nothing waits on either side and events, validity and
    // contents can be compared in full.
    for (int round = 0; round < 1200; ++round) {
        step();
        ASSERT_EQ(std::exchange(heard, {}), std::exchange(expected, {})) << round;
        ASSERT_EQ(data->entityCount, int(model.size()));
        for (int who = 0; who < int(handles.size()); ++who) {
            ASSERT_EQ(handles[who].isValid(), model.contains(who));
            if (model.contains(who)) {
                ASSERT_EQ(componentsOf(handles[who]), model[who]);
            }
        }
    }
    EXPECT_GT(model.size(), 50u);
}

TEST_F(EntityWorld, AThousandMonstersComeAndGoWithoutTheHeap) {
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "nobody counts allocations";
    auto spawnMonster = [&](float lifetime) {
        world
            .createEntity(Tag::Monster, UnitBodyComponentData::getInstance({}),
                          DataFactory<UnitConditionComponentData>::createInstance())
            .set(ExpireComponentData::getInstance(lifetime));
    };
    UnitQuery aging = world.createQuery().has<ExpireComponentData>();
    auto frames = [&](int count) {
        while (count-- > 0) {
            UnitEntityManager::releaseRetired();
            for (auto [entity, age] : aging.getComponentDataAndEntity<ExpireComponentData>()) {
                age.update(1);
                if (age.remainTime() > 0) continue;
                entity.set(DeathComponentData::createInstance()).destroy();
                spawnMonster(100);
            }
        }
    };
    // Lifetimes run from 1 to 100 frames, so ten monsters die in each of the first hundred frames.
    // Their successors live 100 frames, which keeps it at ten deaths a frame.
    for (int i = 0; i < 1000; ++i) spawnMonster(float(1 + i % 100));
    // Warms up before the counting begins: each monster's place is refilled twice, so that pools
    // and tables can reach the size the steady state needs.
    frames(200);

    // The hooks are plain function pointers and cannot capture, so the count is static; being
    // thread_local, it keeps other threads' allocations out.
    static thread_local int allocations = 0;
    __sanitizer_install_malloc_and_free_hooks([](auto*, std::size_t) { ++allocations; }, [](auto*) {});
    frames(2000);
    EXPECT_EQ(allocations, 0);
    EXPECT_EQ(data->entityCount, 1000);
}

}
