/*
 * Builds behaviour trees from JSON and compares what their tasks say, tick by tick, with an
 * expected text. Each Say adds its word to told when updated and a dot when it ends, and ticks
 * adds a bar after each tick, so one string shows order, length and end of all tasks. A tree
 * begins when its object is switched on and is then driven by BehaviourTree::tickAll, which moves
 * all living trees at once.
 */
#include "runtime/behaviour/behaviourtree.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/log.h"
#include "runtime/packages.h"
#include "runtime/scene.h"

using namespace runtime;

namespace {

std::string told;

// Tells its word in each tick, and "." when it ends.
struct Say : Task {
    std::string word;
    int ticks = 1;
    bool fails = false, disables = false;
    void fields(FieldList& f) { f("word", word)("ticks", ticks)("fails", fails)("disables", disables); }

    // Counting starts anew here because the same task object runs again each time its parent comes
    // round to it.
    void onStart() override { _left = ticks; }
    TaskStatus onUpdate() override {
        told += word;
        // The tree is switched off in the middle of a task's own update, and the task must still
        // get its onEnd exactly once.
        if (disables) tree().disableBehaviour();
        if (--_left > 0) return TaskStatus::Running;
        return fails ? TaskStatus::Failure : TaskStatus::Success;
    }
    void onEnd() override { told += "."; }
    int _left = 0;
};

struct AddTo : Task {
    // A Shared value is either a variable of the tree, written as "$score", or a constant such as
    // "1.5".
    Shared<float> sum, amount;
    void fields(FieldList& f) { f("sum", sum)("amount", amount); }
    TaskStatus onUpdate() override {
        valueOf(sum) += valueOf(amount);
        return TaskStatus::Success;
    }
};

struct BehaviourTrees : testing::Test {
    BehaviourTrees() {
        registerRuntime();
        TaskTypes::add<Say, AddTo>();
    }
    ~BehaviourTrees() override { Scene::get().destroyAll(true); }

    static BehaviourTree& plant(const char* text) {
        auto& object = createObject("owl");
        // The object stays inactive until the behaviour is set, since the tree starts when its
        // object becomes active.
        object.setActive(false);
        auto& tree = object.add<BehaviourTree>();
        tree.behaviour = makePtr<Behaviour>(Behaviour{makePtr<Json>(parseJson(text, "tree"))});
        object.setActive(true);
        return tree;
    }
    static std::string ticks(int count) {
        told.clear();
        for (int i = 0; i < count; ++i) {
            // Each tick is half a second, so a pause of one second ends in the second tick.
            BehaviourTree::tickAll(0.5f);
            told += "|";
        }
        return told;
    }
};

}

TEST_F(BehaviourTrees, TasksTakeTheirTurns) {
    struct Case {
        const char *tree, *inThreeTicks;
    };
    // "a|a.b.|a|" reads: a runs, then a ends and b follows in the same tick, then the tree starts
    // over. In the first Selector b goes on in its second tick without a being tried again. When b
    // fails in a Parallel, the unfinished a is ended with it, hence two dots. Repeat does one
    // round per tick.
    const Case cases[] = {
        {R"({"Sequence": [{"Say": {"word": "a", "ticks": 2}}, {"Say": {"word": "b"}}]})", "a|a.b.|a|"},
        {R"({"Sequence": [{"Say": {"word": "a", "fails": true}}, {"Say": {"word": "b"}}]})", "a.|a.|a.|"},
        {R"({"Selector": [{"Say": {"word": "a", "fails": true}}, {"Say": {"word": "b", "ticks": 2}}, "Say"]})",
         "a.b|b.|a.b|"},
        {R"({"Sequence": [{"Repeat": {"times": 2, "do": [{"Say": {"word": "a"}}]}}, {"Say": {"word": "b"}}]})",
         "a.|a.b.|a.|"},
        {R"({"Parallel": [{"Say": {"word": "a"}}, {"Say": {"word": "b", "ticks": 2}}]})", "a.b|b.|a.b|"},
        {R"({"Parallel": [{"Say": {"word": "a", "ticks": 9}}, {"Say": {"word": "b", "fails": true}}]})",
         "ab..|ab..|ab..|"},
        {R"({"Sequence": [{"Pause": {"seconds": 1}}, {"Say": {"word": "a"}}]})", "|a.||"},
        {R"({"Sequence": [{"Say": {"word": "a", "disables": true}}, {"Say": {"word": "b"}}]})", "a.|||"},
    };
    for (auto [tree, inThreeTicks] : cases) {
        auto& object = plant(tree).object();
        EXPECT_EQ(ticks(3), inThreeTicks) << tree;
        // tickAll would otherwise move this tree as well and mix its words into the next case.
        destroy(object);
    }
}

TEST_F(BehaviourTrees, ADisabledOneStartsAfreshWithItsObject) {
    auto& tree = plant(R"({"Sequence": [{"Say": {"word": "a"}}, {"Say": {"word": "b", "ticks": 9}}]})");
    ticks(1);
    tree.disableBehaviour();
    // Disabling ends the running task at once, so its dot comes after the bar of the last tick.
    EXPECT_EQ(told, "a.b|.");
    EXPECT_EQ(ticks(1), "|");
    tree.object().setActive(false);
    tree.object().setActive(true);
    // The tree begins with a again and doesn't go on with b, where it was stopped.
    EXPECT_EQ(ticks(2), "a.b|b|");
}

TEST_F(BehaviourTrees, EachHasVariablesOfItsOwn) {
    const char* adding = R"({"AddTo": {"sum": "$score", "amount": "1.5"}})";
    auto& first = plant(adding);
    ticks(1);
    auto& second = plant(adding);
    ticks(1);
    // The first tree was there for both ticks, twice 1.5, the second only for the last one.
    EXPECT_EQ(first.variables.get<float>("score"), 3);
    EXPECT_EQ(second.variables.get<float>("score"), 1.5f);
    // A variable is read with the type it was stored in; there is no conversion from float to int.
    EXPECT_THROW(first.variables.get<int>("score"), InvalidCastException);
}

TEST_F(BehaviourTrees, MistakesInFilesAreRefused) {
    // In turn: an unknown task, an unknown field, a child that is no task, and fields that are no
    // object.
    for (auto* text : {R"("Sing")", R"({"Say": {"wrod": "a"}})", R"({"Sequence": [3]})", R"({"Say": 1})"})
        EXPECT_THROW(TaskTypes::read(parseJson(text, "tree"), "tree"), FormatException) << text;
}
