#pragma once
// Hands out deployers for the skills of the table. Each skill is loaded once in a run, at the first request,
// and that request fixes its class: heroes and monsters cannot share a skill.
#include "battle/skills/deployer.h"

namespace Tavik {

class AttackSkillDeployerManager {
public:
    using Shared = UnitAttackSkillDeployer::Shared;
    static AttackSkillDeployerManager& instance();

    // A deployer of the caller's own, at level 1 and without an owner; none when the skill has another class.
    // It fails for an unknown skill, and for one whose sub-emitters lead back to it.
    template <class T> Future<Ptr<T>> tryLazyGetClonedSkillDeployer(const std::string& skillId) {
        return createSkillDeployerPrototypeClone<T>(skillId);
    }
    template <class T> Future<Ptr<T>> createSkillDeployerPrototypeClone(const std::string& skillId) {
        auto make = []() -> Shared { return makePtr<T>(); };
        return request(skillId, make).map([](const Shared& deployer) { return castPtr<T>(deployer); });
    }

    // Sets it to a level. False, and a line in the log, while the skill is not loaded.
    bool tryUpdateDeployer(const Shared& deployer, const std::string& skillId, int targetLevel);

private:
    using Make = Shared (*)();
    struct LoadResult {
        Make make = nullptr;
        Shared deployerPrototype;
        Ptr<UnitAttackSkillDeployer::PreloadedCache> cache;
        Future<Shared> loadingFuture;  // of the prototype

        bool isLoaded() const { return cache && deployerPrototype; }
        bool startedLoading() const { return bool(loadingFuture); }
        Shared makeAtFirstLevel() const;
        Shared handOut() const;
    };

    Future<Shared> request(const std::string& skillId, Make make);
    Ptr<LoadResult> startLoading(const Info<AttackSkillInfo>& skill, Make make);

    OrderedMap<std::string, Ptr<LoadResult>> _loadResults;
};

}
