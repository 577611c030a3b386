/*
 * Turns the player's records into a team, a lead and supports, each a pooled body joined to an
 * entity full of components. Stats come from the team's calculated base stats and from the hero's
 * card. Creating a hero only builds him; the setup functions later give him skills and health, and
 * they look up his card again by the record kept in his instance. Supports wait in the team's
 * queue until setup places them beside the lead.
 */
#include "battle/team/characterfactory.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/equipment/equipmentsystem.h"
#include "battle/equipment/gearcomponentdata.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/stats/lifecomponents.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/supportcharacterunit.h"
#include "battle/units/unitid.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "runtime/figures/figurerenderer.h"

namespace Tavik::CharacterFactory {

namespace {

using runtime::FigureRenderer;
using Instance = UnitTeam::CharacterInstance;

constexpr const char* SUPPORT_TEMPLATE = "Character/PF_SupCharacter";
constexpr int SUPPORT_BODIES = 6;
constexpr std::uint32_t LEAD_UNIT_ID = 1;

// None for an id that the table lacks. The create functions check for that; the setup functions
// rely on it having been done.
Info<CharacterCardInfo> findCard(const std::string& cardId) {
    Info<CharacterCardInfo> card;
    CharacterCardInfo::manager().tryGetValue(cardId, card);
    return card;
}

Ptr<CharacterStatComponentData> makeStats(std::string id, float health, float attack, float speed,
                                          float critRate) {
    return makePtr<CharacterStatComponentData>(
        std::move(id), CharacterStatComponentData::Config(health, attack, speed, critRate));
}

// Only for a hero who was really created: his card is used here without a check.
void grantOwnSkills(const Instance& hero) {
    auto& skills = findCard(hero.record.cardId)->characterSkills;
    ITeamSkills::current()->addCharacterSkills(hero.entity, hero.record.grade, skills);
}

// Passes the largest float and leaves the capping to `setHealth`, so that the hero's maximum need
// not be known here.
void fillHealth(const Instance& hero) {
    UnitStat::getStatOf(hero.entity)->setHealth(std::numeric_limits<float>::max());
}

// None when the card's template has no figure.
Ref<SupportCharacterUnit> takeSupportBody(const CharacterCardInfo& card) {
    // The card's own template is only read for its figure. It is checked before a shared body is
    // taken, so a card without a figure leaves no body to give back.
    auto model = GuidTemplatePoolManager::getTemplate<CharacterUnit>(card.getBattleChibiReference());
    auto look = model->object().getInChildren<FigureRenderer>(true);
    if (!look) {
        LogUtil::logException(
            Exception(card.cardId + " Skeleton Animation is null. Cannot create support character."));
        return {};
    }
    auto body = Pool::TemplatePoolManager::getTemplateInstance<SupportCharacterUnit>(SUPPORT_TEMPLATE);
    // Set at every taking, because a pooled body may still wear the figure of the support who had
    // it before.
    body->object().getInChildren<FigureRenderer>()->actor.setFigure(look->actor.figure);
    return body;
}

}

TemplatePoolFuture<CharacterUnit> preloadCharacter(const std::string& characterId) {
    auto card = findCard(characterId);
    // Reported through the future, like a failed load, so the caller has one path for both.
    if (!card) return futures::failure<Ptr<TemplatePool<CharacterUnit>>>("CharacterCardInfo not found");
    return card->getBattleChibiReferenceAsync().flatmap([](const AssetReference& model) {
        return GuidTemplatePoolManager::preloadByReference<CharacterUnit>(model, 1, false);
    });
}

TemplatePoolFuture<SupportCharacterUnit> preloadSupportTemplateBase() {
    return Pool::TemplatePoolManager::preloadAsset<SupportCharacterUnit>(SUPPORT_TEMPLATE, SUPPORT_BODIES,
                                                                         false, false);
}

Ptr<UnitTeam> createTeam(const CharacterRecord& mcRec, const List<CharacterRecord>& supsRec,
                         const List<GearRecord>& gearRecs, UnitWorld world) {
    auto team = makePtr<UnitTeam>();
    team->setSharedBaseStat(TeamStatCalculator::getTeamSharedStat_Version4(gearRecs));
    team->setTotalBaseStat(TeamStatCalculator::getTeamTotalBaseStat_Version4(mcRec, supsRec, gearRecs));
    // Reads what `setSharedBaseStat` stored above, so it can't move before that.
    UnitTeam::SharedStat shared = team->sharedBaseStatInfo.computedBaseStat(true, true);
    team->setTeamStat(makeStats("Team", shared.health, shared.attack, 1, 1));
    team->setTeamEquipment(makePtr<CharacterEquipmentComponentData>());
    // The entity is made from the stats and equipment held by the team, so both must be set first.
    // Team and entity then share the same components.
    team->setTeamEntity(world.createEntity(UnitEntity::Tag::Team, team->teamStatComp, team->teamEquipment));
    return team;
}

void createMainCharacter(const CharacterRecord& mcRec, const List<GearRecord>& gearRecs, const UnitTeam& team,
                         Vec3 spawnPos, UnitWorld unitWorld, Ref<Transform> parent, Instance& mc) {
    // Emptied first, so that an early return or an exception can't leave the hero of an earlier
    // call in it.
    mc = {};
    auto card = findCard(mcRec.cardId);
    // Both look-ups come before anything is taken or created, so a refusal has nothing to undo.
    if (!card || !CharacterLevelInfo::manager().containsKey(mcRec.level))
        return LogUtil::logError(formatText("CharacterLevelInfo.manager.get({0}) is null", mcRec.level));

    auto gear = makePtr<CharacterGearComponentData>(gearRecs);  // may throw: before a body is taken
    auto unit = GuidTemplatePoolManager::getTemplateInstance<CharacterUnit>(card->getBattleChibiReference());
    unit->object().setParent(parent ? &parent->object() : nullptr);

    // The shared stats with his own gear and talents worked in. Health is taken from the team's
    // total instead, in the stats below.
    float attack = team.sharedBaseStatInfo.computeCharacterGearTalentBaseStat(mcRec).attack;
    UnitEntity entity = unitWorld.createEntity(
        UnitEntity::Tag::Character, UnitBodyComponentData::getInstance(unit),
        makeStats("MainCharacter", team.totalTeamBaseStat.health, attack, card->speedBase,
                  card->critRateBase),
        makePtr<CharacterConditionComponentData>(), makePtr<LevelComponentData>(),
        makePtr<CharacterUltimateComponentData>(card->ultGaugeBase), gear,
        makePtr<CharacterEquipmentComponentData>(), makePtr<CharacterPickUpComponentData>(),
        makePtr<CharacterSkillComponentData>());
    entity.setUnitId(LEAD_UNIT_ID);

    // The body is made ready for its new life before it is tied to the entity, as `initialize`
    // registers the sub-components. The instance is filled in last, when all of it is valid.
    unit->initialize();
    unit->setEntityRef(entity);
    unit->setPosition(spawnPos);
    mc = {entity, unit, mcRec};
}

// Needs a filled instance, since the card is used unchecked. Health is filled after weapon,
// ultimate and skills have been asked for.
void setupMainCharacter(const Instance& mc) {
    auto card = findCard(mc.record.cardId);
    CharacterEquipmentSystem::requestMainWeapon(card->mainWeaponId, mc.entity);
    ITeamSkills::current()->addUltimate(mc.entity, mc.record.grade, card->ultimateSkillId);
    grantOwnSkills(mc);
    fillHealth(mc);
}

bool createMemberCharacter(const CharacterRecord& supRec, const UnitTeam& characterTeam, UnitWorld world,
                           Instance& outIns) {
    outIns = {};
    // An invalid record, an unknown card and a card without a figure all end as a null `unit`, so
    // one test covers the three, and it comes before an entity exists.
    auto card = supRec.isValid() ? findCard(supRec.cardId) : nullptr;
    auto unit = card ? takeSupportBody(*card) : nullptr;
    if (!unit) return false;

    UnitTeam::SharedStat own = characterTeam.sharedBaseStatInfo.computeCharacterMultipliedStat(supRec);
    // Unlike the lead, a support gets no components for gear, level, ultimate or picking up, and
    // his health is his own share instead of the team's.
    UnitEntity entity = world.createEntity(
        UnitEntity::Tag::Character,
        makeStats("Support: " + card->cardId, own.health, own.attack, card->speedBase, card->critRateBase),
        makePtr<CharacterSkillComponentData>(), makePtr<CharacterConditionComponentData>(),
        makePtr<CharacterEquipmentComponentData>(), UnitBodyComponentData::getInstance(unit));
    entity.setUnitId(UnitID::nextSupportCharacterUid());

    unit->initialize();
    unit->setEntityRef(entity);
    // Only a place to wait: `setupMemberCharacters` moves him to the lead.
    unit->setPosition({1, 1, 1});
    outIns = {entity, unit, supRec};
    return true;
}

void setupMemberCharacters(UnitTeam& characterTeam) {
    auto* lead = dynamic_cast<CharacterUnit*>(characterTeam.leadCharacter.unit.orNull());
    if (!lead) return LogUtil::logError("Main Character Unit is null");

    // There is no step expression because the call in the condition fetches the next member. The
    // loop ends when it returns false.
    for (Instance member; characterTeam.tryGetNextMemberCharacterToSetUp(member);) {
        if (auto* support = dynamic_cast<SupportCharacterUnit*>(member.unit.orNull())) {
            // He gets the lead's parent before he joins and is placed, so both stand under the
            // same object.
            support->object().setParent(lead->object().parent());
            support->joinLeader(lead);
        }
        grantOwnSkills(member);
        addCurrentTeamSupplies(member, characterTeam);
        fillHealth(member);
        characterTeam.addActiveCharacter(member);
        // Placed before he is made active, so he doesn't first appear where he waited.
        member.unit->setPosition(lead->position());
        member.unit->object().setActive(true);
    }
}

void addCurrentTeamSupplies(const Instance& ch, const UnitTeam& team) {
    // The team's own slots serve as the record of its supplies, so a support who comes late is
    // given them too. One request goes out for each slot state; without any, nothing happens.
    for (auto& supply : team.teamEquipment->supplySlots.states())
        CharacterEquipmentSystem::createAddRequest(supply, ch.entity);
}

}
