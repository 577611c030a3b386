#pragma once
// The steps from a row of the attack-skill table to a deployer at a level. The game goes through
// AttackSkillDeployerManager, which does the loading once for each skill.
#include "battle/skills/deployer.h"

namespace Tavik {

class AttackSkillDeployerFactory {
public:
    using Cache = UnitAttackSkillDeployer::PreloadedCache;
    using Shared = UnitAttackSkillDeployer::Shared;

    // The hit boxes, templates and sub-deployers of all levels. It fails when a sub-emitter does; a missing
    // template is logged, and its level never casts.
    static Future<Ptr<Cache>> preloadSkillDataCacheAsync(const Info<AttackSkillInfo>& info);

    // At level 1 and without a behaviour. None, and an error in the log, without a cache or its row.
    template <class T> static Ptr<T> createDeployer(const Ptr<Cache>& preloadedCache) {
        auto deployer = makePtr<T>();
        return bind(*deployer, preloadedCache) ? deployer : nullptr;
    }
    static bool bind(UnitAttackSkillDeployer& deployer, const Ptr<Cache>& preloadedCache);

    // Gives it the behaviour and the sub-deployers of that level. Those are the cache's own: all deployers of
    // the skill at that level share them, and they belong to the unit that got them last.
    static void updateDeployerBehaviour(const Shared& deployer, const Ptr<Cache>& cache, int targetLevel);
    // A behaviour of the right class stays, with its cooldown; any other is replaced.
    static Ptr<AttackSkillBehaviour> tryGetUpdatedSkillBehaviourType(
        Ptr<AttackSkillBehaviour>& currentBehaviour, SkillOrbitType orbitType);

    // "Circle(1.5)", "Rect(2, 4)", "Cone(3, 45)"; one number serves for both. Without a shape or a number it
    // logs an error and answers the empty shape; an unknown word or what is no number throws.
    static ShapeArea parseAreaCommandString(const std::string& command);
};

}
