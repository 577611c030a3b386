/*
 * Loads a skill at its first request and gives each caller a deployer of his own from the result.
 * An entry is first registered without a future, then loading, then loaded with cache and
 * prototype. Requests during and after loading take the same path, since both map the entry's
 * future to a fresh copy. tryUpdateDeployer reads the same entries, but does not wait for them.
 */
#include "battle/skills/deployermanager.h"

#include "battle/skills/deployerfactory.h"

namespace Tavik {

using Shared = AttackSkillDeployerManager::Shared;

AttackSkillDeployerManager& AttackSkillDeployerManager::instance() {
    // Never deleted, so the reference that pending loads of sub-deployers hold stays valid to the
    // end of the run.
    static auto& manager = *new AttackSkillDeployerManager;
    return manager;
}

Shared AttackSkillDeployerManager::LoadResult::makeAtFirstLevel() const {
    Shared deployer = make();
    AttackSkillDeployerFactory::bind(*deployer, cache);
    AttackSkillDeployerFactory::updateDeployerBehaviour(deployer, cache, 1);
    return deployer;
}

// A class whose clone is the deployer itself would have all its owners share one: the last to come would
// shoot for them all, and his death would end that.
Shared AttackSkillDeployerManager::LoadResult::handOut() const {
    Shared copy = deployerPrototype->clone();
    return copy == deployerPrototype ? makeAtFirstLevel() : copy;
}

static Future<Shared> refuse(const std::string& skillId, const std::string& reason,
                             const std::string& failure) {
    // Nothing is thrown: the reason goes to the log, and the caller gets a failed future.
    LogUtil::logException(Exception("createSkillDeployerPrototypeClone: " + skillId + " " + reason));
    return futures::failure<Shared>(failure);
}

Future<Shared> AttackSkillDeployerManager::request(const std::string& skillId, Make make) {
    const auto* known = _loadResults.find(skillId);
    Ptr<LoadResult> entry = known ? *known : nullptr;
    if (!entry) {
        Info<AttackSkillInfo> skill;
        constexpr auto UNKNOWN = "could not be found in AttackSkillInfo";
        if (!AttackSkillInfo::manager().tryGetValue(skillId, skill)) return refuse(skillId, UNKNOWN, UNKNOWN);
        entry = startLoading(skill, make);
    } else if (!entry->startedLoading()) {
        // Such an entry is still inside startLoading. If A casts B and B casts A, the second
        // request for A comes while A is being preloaded, and waiting for it would never end.
        constexpr auto CIRCLE = "circling dependency detected";
        return refuse(skillId, CIRCLE, skillId + " " + CIRCLE);
    } else if (!entry->isLoaded()) {
        // Also reached after a load that failed: its entry stays, and the caller gets the same
        // failure.
        LogUtil::logWarning("Reusing Attack Skill Deployer loading Request for " + skillId);
    }
    return entry->loadingFuture.map([entry](const Shared&) { return entry->handOut(); });
}

Ptr<AttackSkillDeployerManager::LoadResult> AttackSkillDeployerManager::startLoading(
    const Info<AttackSkillInfo>& skill, Make make) {
    auto entry = makePtr<LoadResult>();
    entry->make = make;
    _loadResults.add(skill->skillId, entry);  // first, so that its own sub-emitters find it
    // A preload that throws, say on a malformed hit box, leaves an entry without a future. Every
    // later request would take that for a circle, so it is removed.
    ScopeGuard forgetIfThrown([&] {
        if (!entry->startedLoading()) _loadResults.remove(skill->skillId);
    });
    // The entry owns this future, so the callback takes a plain pointer: a shared one could make
    // the entry keep itself alive.
    entry->loadingFuture = futures::tryMap(AttackSkillDeployerFactory::preloadSkillDataCacheAsync(skill),
                                           [loaded = entry.get()](const auto& cache) {
                                               // Has to be set first, as makeAtFirstLevel binds the
                                               // prototype to it.
                                               loaded->cache = cache;
                                               return loaded->deployerPrototype = loaded->makeAtFirstLevel();
                                           });
    return entry;
}

bool AttackSkillDeployerManager::tryUpdateDeployer(const Shared& deployer, const std::string& skillId,
                                                   int targetLevel) {
    const auto* entry = _loadResults.find(skillId);
    if (!entry || !(*entry)->cache) {
        LogUtil::logException(
            Exception("SkillId: " + skillId + " could not be found in preloadedUpgradeDataCacheMap"));
        return false;
    }
    AttackSkillDeployerFactory::updateDeployerBehaviour(deployer, (*entry)->cache, targetLevel);
    return true;
}

}
