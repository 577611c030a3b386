/*
 * Turns the rows of a skill into what its deployers need: parsed shapes, loaded looks, and
 * sub-deployers for each level. Preloading starts the loads of all levels together and answers
 * with the cache once they are done; bind then ties a deployer to that cache, and
 * updateDeployerBehaviour sets it to a level. Sub-deployers come from the manager, which uses this
 * same code to load their skills. So a skill is ready only after the skills that its sub-emitters
 * name.
 */
#include "battle/skills/deployerfactory.h"

#include "battle/skills/deployermanager.h"
#include "battle/skills/projectilebehaviour.h"
#include "battle/skills/skilltemplate.h"
#include "battle/skills/tabledeployers.h"
#include "data/table/infoutil.h"
#include "platform/assets/assetmanager.h"

namespace Tavik {

using Cache = AttackSkillDeployerFactory::Cache;
using Shared = AttackSkillDeployerFactory::Shared;

static std::string templatePathOf(const AttackSkillLevelInfo& level, const ShapeArea& hitBox) {
    // Without a path the shape decides: a rectangle has a look of its own, while circles, cones
    // and the empty shape share the default.
    if (level.templatePath.empty())
        return hitBox.shapeType == ShapeArea::AreaShapeType::Rect
                   ? "SkillTemplate/RectProjectileTemplateSO"
                   : "SkillTemplate/DefaultProjectileTemplateSO";
    // A path such as " Fx\Arrow " becomes "Fx/Arrow".
    std::string path(trimText(level.templatePath));
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}

static Future<Ptr<SkillTemplateSO>> loadTemplate(const std::string& path) {
    auto loading = AssetManager::loadTemplateAsync<SkillTemplateSO>(path, AssetLoadOption::TrackAssetExist);
    return futures::map(loading, [path](const Ptr<SkillTemplateSO>& loaded) {
        if (!loaded) LogUtil::logError("SkillTemplateSO is missing: " + path);
    });
}

static Future<Shared> loadSubDeployer(const SkillLevelPair& skill) {
    // A level without a sub-emitter still gets an entry, an empty one, so that the lists stay in
    // step with the levels.
    if (skill.isNullOrEmpty()) return futures::success(Shared());
    auto& manager = AttackSkillDeployerManager::instance();
    return futures::tryMap(manager.tryLazyGetClonedSkillDeployer<CharacterAttackSkillDeployer>(skill.id),
                           [&manager, skill](const Shared& deployer) {
                               // The clone comes at level 1 and is moved to the level that the row
                               // names. The cache of its skill is there by now, because a clone is
                               // handed out only after loading. A skill of another class arrives
                               // as none, and the update throws.
                               manager.tryUpdateDeployer(deployer, skill.id, skill.level);
                               return deployer;
                           });
}

Future<Ptr<Cache>> AttackSkillDeployerFactory::preloadSkillDataCacheAsync(const Info<AttackSkillInfo>& info) {
    if (!info) return futures::failure<Ptr<Cache>>("SkillInfo is missing");
    auto cache = makePtr<Cache>();
    cache->skillInfoRef = info;

    std::vector<Future<Ptr<SkillTemplateSO>>> templates;
    std::vector<Future<Shared>> onEmit, onExpire, onHit;
    for (auto& level : info->levelInfo) {
        // Pushed before the template is asked for, since the default look depends on this shape. A
        // malformed command throws straight out of this function instead of failing the future;
        // the manager's startLoading cleans up after that.
        cache->hitBoxes.push_back(parseAreaCommandString(level.hitBox));
        templates.push_back(loadTemplate(templatePathOf(level, cache->hitBoxes.back())));
        onEmit.push_back(loadSubDeployer(level.subEmitter_OnEmit));
        onExpire.push_back(loadSubDeployer(level.subEmitter_OnExpire));
        onHit.push_back(loadSubDeployer(level.subEmitter_OnHit));
    }

    // Fills one list of the cache when its loads are done. The bool says nothing by itself: it
    // gives the parts a common type, though templates and sub-deployers differ, so that they can
    // be awaited together.
    auto fill = [&](auto member, const auto& loads) {
        return futures::sequence(loads).map([cache, member](const auto& all) {
            (*cache).*member = all;
            return true;
        });
    };
    std::vector<Future<bool>> parts{fill(&Cache::templates, templates), fill(&Cache::onEmit, onEmit),
                                    fill(&Cache::onExpire, onExpire), fill(&Cache::onHit, onHit)};
    // The cache is handed on only when the four lists are filled, so nobody who gets it from here
    // sees a half-filled one.
    return futures::sequence(parts).map([cache](const List<bool>&) { return cache; });
}

bool AttackSkillDeployerFactory::bind(UnitAttackSkillDeployer& deployer, const Ptr<Cache>& preloadedCache) {
    // Checked before anything is set, so a deployer that is refused stays unchanged.
    if (!preloadedCache || !preloadedCache->skillInfoRef) {
        LogUtil::logError(preloadedCache ? "CharacterSkillInfo is missing in Factory"
                                         : "UpgradeCache is missing in Factory");
        return false;
    }
    deployer.setID(preloadedCache->skillInfoRef->skillId);
    deployer.setPreloadCache(preloadedCache);
    return true;
}

void AttackSkillDeployerFactory::updateDeployerBehaviour(const Shared& deployer, const Ptr<Cache>& cache,
                                                         int targetLevel) {
    if (!deployer)
        throw NullReferenceException("AttackSkillDeployer is missing when Updating Deployer Behaviour");
    if (!cache || !cache->skillInfoRef || cache->skillInfoRef->levelInfo.empty())
        throw NullReferenceException("AttackSkillLevelInfo is missing when Updating Deployer Behaviour");

    const AttackSkillLevelInfo& row = cache->skillInfoRef->getLevelInfo(targetLevel);
    // The deployer keeps the level that was asked for, while the orbit type and the sub-deployers
    // below go by the row that was found.
    deployer->setLevel(targetLevel);
    deployer->setSkillBehaviour(tryGetUpdatedSkillBehaviourType(deployer->behaviour, row.orbitType));
    // An empty entry clears the slot, so no sub-deployer of the previous level stays behind.
    deployer->setSubDeployer(cache->getOnHitSubDeployer(row.level), SubDeployerType::OnHit);
    deployer->setSubDeployer(cache->getOnEmitSubDeployer(row.level), SubDeployerType::OnEmit);
    deployer->setSubDeployer(cache->getOnExpireSubDeployer(row.level), SubDeployerType::OnExpire);
}

template <class Wanted> static Ptr<AttackSkillBehaviour> ensure(Ptr<AttackSkillBehaviour>& behaviour) {
    AttackSkillBehaviour* present = behaviour.get();
    // Compares the exact class: a dynamic_cast would also accept a class derived from the wanted
    // one and leave it in place. The caller's own pointer is replaced, as it comes by reference.
    if (!present || typeid(*present) != typeid(Wanted)) behaviour = makePtr<Wanted>();
    return behaviour;
}

Ptr<AttackSkillBehaviour> AttackSkillDeployerFactory::tryGetUpdatedSkillBehaviourType(
    Ptr<AttackSkillBehaviour>& currentBehaviour, SkillOrbitType orbitType) {
    switch (orbitType) {
        case SkillOrbitType::None:
            return ensure<EmptyAttackSkillBehaviour>(currentBehaviour);
        case SkillOrbitType::Project:
            return ensure<ProjectileAttackSkillBehaviour>(currentBehaviour);
        case SkillOrbitType::Point:
            return ensure<PointProjectileAttackSkillBehaviour>(currentBehaviour);
    }
    // A value that no case names ends here instead of silently keeping the old behaviour.
    throw ArgumentOutOfRangeException("type");
}

ShapeArea AttackSkillDeployerFactory::parseAreaCommandString(const std::string& command) {
    using Shape = ShapeArea::AreaShapeType;
    auto [shape, words] = ZephGameEngine::InfoUtil::parseCommand<Shape>(command);
    std::vector<float> sizes;
    for (auto& word : words) {
        auto size = parseNumber<float>(word);
        if (!size) throw FormatException("\"" + word + "\" is no number in " + command);
        sizes.push_back(*size);
    }
    if (shape == Shape::None || sizes.empty()) {
        LogUtil::logError("SkillArea command string is invalid: " + command);
        return ShapeArea::Empty;
    }
    // "Rect(2)" gives a rectangle of 2 by 2, and "Rect(2, 4)" one of 2 by 4. Further numbers must
    // still parse, but are not used.
    float first = sizes[0], second = sizes.size() > 1 ? sizes[1] : first;
    if (shape == Shape::Circle) return ShapeArea::makeCircle(first);
    // Whatever is neither a circle nor a rectangle becomes a cone, so a shape added to the enum
    // needs a branch of its own before this.
    return shape == Shape::Rect ? ShapeArea::makeRect(first, second) : ShapeArea::makeCone(first, second);
}

}
