#pragma once
// Lets an object act by a tree of tasks, which is a file <key>.behaviour.json:
//
//   {"Selector": [
//       {"Sequence": ["IsHungry", {"FindFood": {"storePos": "$meal"}}, {"WalkTo": {"goal": "$meal"}}]},
//       {"Repeat": {"times": 3, "do": ["Howl", {"Pause": {"seconds": 0.5}}]}}]}
//
// A task is written as its name, or as its name with its fields; those below it stand in "do", or alone in a
// list. When the root has ended, it begins again with the next tick. Nothing ticks by itself: the game calls
// `tickAll`, by the clock that it likes.
#include "runtime/assets/reference.h"
#include "runtime/behaviour/task.h"

namespace runtime {

struct Behaviour {
    static Ptr<Behaviour> read(const AssetFile& file);
    Ptr<Json> root;
};

class BehaviourTree : public SceneComponent {
public:
    void fields(FieldList& f);
    Asset<Behaviour> behaviour;
    TreeVariables variables;

    // One tick for each tree that runs, in the order in which they became active. What a task throws is
    // logged, and its tree begins anew.
    static void tickAll(float deltaTime);
    float deltaTime() const { return _deltaTime; }  // of the present tick

    // Ends what runs. The tree stands still until its object is next activated, and then starts afresh.
    void disableBehaviour();
    bool isRunning() const { return _isRunning; }

    void onActivated() override;
    void onDeactivated() override;

private:
    void tick(float deltaTime);
    void beginLife();
    std::unique_ptr<Task> _root;
    float _deltaTime = 0;
    bool _isRunning = false, _isNew = false, _isTicking = false;
};

}
