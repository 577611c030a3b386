/*
 * Looks for skills, weapons, supplies and pools that would load but do nothing or misbehave in
 * battle. checkSkillTables goes through five tables and gives each row to its check, together with
 * a Place that is narrowed down to the field at fault. The grammar of single cells is left to
 * cellforms. Rows name each other by id, and ultimates are recognised by the character cards, so
 * all those tables must have loaded before.
 */
#include "data/battle/skillchecks.h"

#include <set>

#include "basics/names.h"
#include "data/battle/attackskillinfo.h"
#include "data/battle/cellforms.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/stages/stageequipmentpoolinfo.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

namespace {

// Each type with the name of its field, for the report. Both the search for loops and the check of
// a level go through this list.
constexpr std::pair<SubDeployerType, const char*> SUB_EMITTERS[] = {
    {SubDeployerType::OnEmit, "subEmitter_OnEmit"},
    {SubDeployerType::OnExpire, "subEmitter_OnExpire"},
    {SubDeployerType::OnHit, "subEmitter_OnHit"},
};

// Whether the skill casts `target`, itself or through the skills that it casts. `seen` are those already
// asked.
bool reaches(const AttackSkillInfo& skill, const std::string& target, std::set<std::string>& seen) {
    // Searches in depth through all levels. If A emits B and B emits A, the search from A asks B
    // and finds A there.
    for (auto& level : skill.levelInfo)
        for (auto& [type, field] : SUB_EMITTERS) {
            auto& id = level.getSubEmitterByType(type).id;
            if (id == target) return true;
            Info<AttackSkillInfo> next;
            // An id that is already in `seen` is not asked again; otherwise a loop beside the
            // target, such as B to C and back to B, would never end. An unknown id is passed over
            // here and reported by checkAttackLevel.
            if (seen.insert(id).second && AttackSkillInfo::manager().tryGetValue(id, next) &&
                reaches(*next, target, seen))
                return true;
        }
    return false;
}

void checkAttackLevel(const AttackSkillLevelInfo& level, const Place& at) {
    // What is aimed must fly; a blast or a light may stay where it is.
    bool flies = level.orbitType == SkillOrbitType::Project && level.directionSpace != DirectionType::World;
    // The fault comes as text, and an empty one means that there is none.
    at("hitBox").requireNone(cells::faultInHitBox(level.hitBox));
    at("orbitType").require(level.orbitType != SkillOrbitType::None, "it never casts");
    at("emitCount").require(level.emitCount > 0, "it never casts");
    at("castProbability").require(level.castProbability > 0, "it never casts");
    at("lifetime").require(level.lifetime > 0, "its projectiles vanish at once");
    at("projectileSpeed").require(level.projectileSpeed > 0 || !flies, "its projectiles stand still");
    // A cooldown of 0 is accepted only with a hit limit of exactly 1: with a limit of 3 it is
    // reported.
    at("hitCooldown")
        .require(level.hitCooldown > 0 || level.hitLimit == 1, "it would hit the same foe every frame");
    for (auto& [type, field] : SUB_EMITTERS)
        if (auto& sub = level.getSubEmitterByType(type); !sub.isNullOrEmpty())
            at(field).requireRow<AttackSkillInfo>(sub.id);
}

void checkAttackSkill(const AttackSkillInfo& skill, const Place& at) {
    std::set<std::string> seen;
    // The skill itself is not put into `seen`. That does no harm, as `reaches` compares with the
    // target before it looks there.
    at.require(!reaches(skill, skill.skillId, seen), "its sub-emitters lead back to it");
    requireLevels(skill.levelInfo, at("levelInfo"));
    at("levelInfo").each(skill.levelInfo, checkAttackLevel);
}

void checkDynamicSkill(const DynamicSkillInfo& skill, const Place& at) {
    // Nothing in the skill says that it is an ultimate; it is one when a character card names it.
    bool isUltimate = ListExtension::any(CharacterCardInfo::manager().values(),
                                         [&](auto& card) { return card->ultimateSkillId == skill.skillId; });
    requireLevels(skill.levelInfo, at("levelInfo"));
    at("levelInfo").each(skill.levelInfo, [&](const DynamicSkillLevelInfo& level, const Place& at) {
        auto checkPart = [](auto& part, const Place& at) { at.requireNone(cells::faultIn(part)); };
        at("condition").each(level.condition, [&](const DynamicSkillCondition& condition, const Place& at) {
            // Ultimates are turned round: they must have None, which cells::faultIn would report
            // as never met. So the usual check is left out for them.
            if (!isUltimate) return checkPart(condition, at);
            at.require(condition.type == DynamicSkillCondition::Type::None,
                       "None expected, or the ultimate also acts when nobody casts it");
        });
        at("action").each(level.action, checkPart);
        // With different lengths getConditionalActionEnumerable gives no pairs at all, and the
        // whole level would do nothing.
        at("condition")
            .require(level.condition.size() == level.action.size(), "one for each action expected");
        at("cooldown").require(level.cooldown.size() == level.action.size(), "one for each action expected");
        // Whoever reads how many hits it takes must also read that it comes no sooner.
        if (level.descParam.empty()) return;
        // A cooldown of 0 needs no mention. Any other must be a parameter of its own, written just
        // as toText writes it; a parameter with a unit behind the number would not count.
        for (float seconds : level.cooldown)
            at("descParam")
                .require(seconds == 0 || ListExtension::contains(level.descParam, toText(seconds)),
                         formatText("the text must tell the cooldown of {0} seconds", seconds));
    });
}

template <class TSkill> void checkSkills(const List<SkillLevelPair>& skills, const Place& at) {
    // TSkill decides in which table the ids must be: attack skills for weapons, dynamic skills for
    // supplies.
    requireDifferent(skills, &SkillLevelPair::id, at);
    at.each(skills, [](const SkillLevelPair& skill, const Place& at) { at.requireRow<TSkill>(skill.id); });
}

// A skill that the next level does not list goes on as it was.
void requireSkillsOf(const IEquipmentLevelInfo& before, const IEquipmentLevelInfo& level, const Place& at) {
    // Compares ids only. If level 1 lists A and B and level 2 only A, then B is reported at level
    // 2.
    for (auto& skill : before.skills)
        at("attackSkills")
            .require(ListExtension::any(level.skills, [&](auto& other) { return other.id == skill.id; }),
                     formatText("\"{0}\" is missing and would stay at its level", skill.id));
}

void checkWeapon(const WeaponInfo& weapon, const Place& at) {
    auto checkLevel = [](const IEquipmentLevelInfo& level, const Place& at) {
        checkSkills<AttackSkillInfo>(level.skills, at("attackSkills"));
    };
    // The key is the one that displayDesc builds. It is asked for only when the weapon has a name
    // key.
    if (weapon.nameKey.hasValue()) at("weaponId").requireText(weapon.id() + "_desc");
    requireLevels(weapon.levelInfos, at("levelInfos"));
    at("levelInfos").each(weapon.levelInfos, checkLevel);
    at("finalForm").each(weapon.finalForm, checkLevel);

    // Starts with the second level, as the first has none before it; each fault is placed at the
    // later of the two.
    for (std::size_t i = 1; i < weapon.levelInfos.size(); ++i)
        requireSkillsOf(weapon.levelInfos[i - 1], weapon.levelInfos[i], at("levelInfos")[i]);
    at("finalForm").each(weapon.finalForm, [&](const FinalForm& form, const Place& at) {
        // Every final form follows the last level, not another final form. Without levels there is
        // no last one, and requireLevels has already looked at that list.
        if (!weapon.levelInfos.empty()) requireSkillsOf(weapon.levelInfos.back(), form, at);
    });
}

bool isOffered(const SupplyInfo& supply) {
    // One pool is enough, and the weight there is not considered.
    return ListExtension::any(StageEquipmentPoolInfo::manager().values(), [&](auto& pool) {
        return ListExtension::any(pool->supplyIds,
                                  [&](auto& item) { return item.equipmentId == supply.id(); });
    });
}

void checkSupply(const SupplyInfo& supply, const Place& at) {
    at.require(isOffered(supply), "no \"supplyIds\" of Dungeon/StageEquipmentPoolInfo names it");
    at("supplyId").requireText(supply.id());
    at("supplyId").requireText(supply.id() + "_desc");
    requireLevels(supply.levelInfos, at("levelInfos"));
    at("levelInfos").each(supply.levelInfos, [](const IEquipmentLevelInfo& level, const Place& at) {
        checkSkills<DynamicSkillInfo>(level.skills, at("skills"));
    });
}

void checkPool(const StageEquipmentPoolInfo& pool, const Place& at) {
    at("weaponIds").each(pool.weaponIds, [](const StageEquipmentPoolItem& item, const Place& at) {
        // The tag may stand in place of an id and has no row of its own to look for.
        if (item.equipmentId != StageEquipmentPoolInfo::MAIN_WEAPON_TAG)
            at("equipmentId").requireRow<WeaponInfo>(item.equipmentId);
    });
    // Becomes true with the first weight above 0 and stays so: 0, 0, 3 passes, while 0, 0 or an
    // empty list is reported once for the whole pool.
    bool canDraw = false;
    at("supplyIds").each(pool.supplyIds, [&](const StageEquipmentPoolItem& item, const Place& at) {
        at("equipmentId").requireRow<SupplyInfo>(item.equipmentId);
        at("weight").require(item.weight >= 0, "less than nothing");
        canDraw |= item.weight > 0;
    });
    at("supplyIds").require(canDraw, "no supply can be drawn");
}

}

void checkSkillTables(TableReport& report) {
    eachRow<AttackSkillInfo>(report, checkAttackSkill);
    eachRow<DynamicSkillInfo>(report, checkDynamicSkill);
    eachRow<WeaponInfo>(report, checkWeapon);
    eachRow<SupplyInfo>(report, checkSupply);
    eachRow<StageEquipmentPoolInfo>(report, checkPool);
}

}
