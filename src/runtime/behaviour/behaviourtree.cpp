/*
 * Runs trees of tasks for the objects that carry them. Activation only enters a tree in a shared
 * list; tickAll goes through it, and the first tick after an activation builds the tasks if need
 * be and resets them. A tree that is disabled during its own tick is only marked, and its tasks
 * are stopped when that tick is over.
 */
#include "runtime/behaviour/behaviourtree.h"

#include <nlohmann/json.hpp>

#include "basics/log.h"

namespace runtime {

Ptr<Behaviour> Behaviour::read(const AssetFile& file) {
    auto root = makePtr<Json>(file.json());
    TaskTypes::read(*root, file.name);  // mistakes are told when the file loads, not when a boss appears
    return makePtr<Behaviour>(Behaviour{root});
}

// Places of those that have left stay empty until the next tick, so that trees may come and go during one.
static std::vector<Ref<BehaviourTree>>& activeTrees() {
    static auto& trees = *new std::vector<Ref<BehaviourTree>>;
    return trees;
}

template <class Visitor> static void forAll(Task& task, Visitor visitor) {
    visitor(task);
    for (auto& child : task.children) forAll(*child, visitor);
}

void BehaviourTree::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("behaviour", behaviour);
}

void BehaviourTree::onActivated() {
    // Without a behaviour the tree is listed, but tickAll passes it over.
    _isRunning = _isNew = bool(behaviour);
    activeTrees().push_back(this);
}

void BehaviourTree::onDeactivated() {
    disableBehaviour();
    std::ranges::replace_if(
        activeTrees(), [this](auto& tree) { return tree.orNull() == this; }, nullptr);
}

void BehaviourTree::disableBehaviour() {
    _isRunning = false;
    if (_root && !_isTicking) _root->stop();
}

void BehaviourTree::tickAll(float deltaTime) {
    auto& trees = activeTrees();
    std::erase(trees, nullptr);
    // By index, since a tick may activate further trees and so make the list grow; those still get
    // their turn in this round.
    for (std::size_t i = 0; i < trees.size(); ++i)
        if (auto tree = trees[i]; tree && tree->_isRunning) tree->tick(deltaTime);
}

void BehaviourTree::beginLife() {
    if (!_root) {
        _root = TaskTypes::read(*behaviour->root, object().name);
        // All tasks get their tree before the first onAwake, since object() and variables() reach
        // through it.
        forAll(*_root, [this](Task& task) { task._tree = this; });
        forAll(*_root, [](Task& task) { task.onAwake(); });
    }
    _root->stop();
    forAll(*_root, [](Task& task) { task.onReset(); });
}

void BehaviourTree::tick(float deltaTime) {
    _deltaTime = deltaTime;
    _isTicking = true;
    bool hasThrown = false;
    try {
        if (std::exchange(_isNew, false)) beginLife();
        _root->tick();
    } catch (...) {
        Log::caught(object().path());
        hasThrown = true;
    }
    _isTicking = false;
    if (_root && (hasThrown || !_isRunning)) _root->stop();
}

}
