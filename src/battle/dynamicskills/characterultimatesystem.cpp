/*
 * Fills the gauges of ultimates and casts one when the player asks. The query made in initialize()
 * finds the components; update() adds time to each of them, while a request serves only the first
 * hero found. A cast performs the skill's actions, shows it on the body, announces it, empties the
 * gauge and counts it, in that order.
 */
#include "battle/dynamicskills/characterultimatesystem.h"

#include "battle/dynamicskills/deployer.h"
#include "battle/dynamicskills/dynamicskillsystem.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/lifecomponents.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterunit.h"
#include "data/battle/dynamicskillinfo.h"

namespace Tavik {

using Key = CharacterEntityEvent::Key;

static void showCast(UnitEntity hero) {
    Ref<Unit> body = UnitBodyComponentData::of(hero);
    // A hero without a body, or a body without this control, still casts; only the show is left
    // out.
    if (auto* control = body ? body->getUnitComponent<UltimateControlComponent>() : nullptr)
        control->castUltimate();
}

static void cast(UnitEntity hero, CharacterUltimateComponentData& ultimate) {
    if (auto deployer = ultimate.ultimateSkillDeployer)
        deployer->performAll(hero);
    else
        LogUtil::logWarning("Character Ult DynamicSkill Deployer is missing");
    showCast(hero);
    DungeonEventSystem::instance()->dispatchCharacterEntityEvent(Key::UltimateCasted, hero, &ultimate);
    // Comes after the actions, so charge gained while they run is lost, and before the count
    // below, so a skill that waits for ultimate casts acts with the gauge already emptied.
    ultimate.setUltCharge(0);
    if (auto* condition = UnitStat::getConditionOf(hero))
        condition->conditionEvent.everyUltimateSkillCastCount.fire(hero);
}

void CharacterUltimateSystem::createAddUltSkillRequest(UnitEntity character, int,
                                                       const std::string& ultSkillId) {
    if (ultSkillId.empty())
        return LogUtil::logWarning(
            "[CharacterUltimateSystem] createAddSkillRequest() ultimateSkillId is null or empty");
    Info<DynamicSkillInfo> skill;
    if (!DynamicSkillInfo::manager().tryGetValue(ultSkillId, skill))
        return LogUtil::logError("Unable to find " + ultSkillId + " during CharacterUltimateSystem");
    // This is the same path as for other skills: a DefaultOnce pair acts here already, and again
    // with each cast, since performAll() asks for no condition.
    DynamicSkillSystem::createAddSkillRequest<CharacterUltimateComponentData>(character,
                                                                              skill->getLevelInfo(1));
    character.getRef<CharacterUltimateComponentData>().setUltSkillState({skill->skillId, 1});
}

void CharacterUltimateSystem::handleCharacterCastUltimateRequest(const CharacterEntityEvent&) {
    if (!DungeonTime::enabled()) return;
    // The query is asked anew for each request, so no hero is remembered between casts.
    UnitEntity hero = _query.getFirst();
    if (!hero.isValid())
        return LogUtil::logError(
            "Cannot Find Character /w CharacterUltimateComponentData in CharacterUltimateSystem");
    auto& ultimate = hero.getRef<CharacterUltimateComponentData>();
    if (ultimate.isUltReady()) cast(hero, ultimate);
}

void CharacterUltimateSystem::initialize(UnitWorld& world) {
    // With a world that is not valid the query stays as it was.
    if (world.isValid()) _query = world.createQuery().has<CharacterUltimateComponentData>();
}

void CharacterUltimateSystem::update(float deltaTime) {
    for (auto& ultimate : _query.getComponentData<CharacterUltimateComponentData>())
        ultimate.addProgress(deltaTime);
}

void CharacterUltimateSystem::onEnable() {
    _disposableBag.add(DungeonEventSystem::instance()->characterEntityEvents().subscribe(
        Key::CastUltimateRequest, {this, &CharacterUltimateSystem::handleCharacterCastUltimateRequest}));
}

}
