/*
 * Turns a hero's skill ids and grade into working deployers. The ids are looked up first, then the
 * grade picks a level for each slot, and each level found becomes a deployer which the hero's
 * CharacterSkillComponentData is given and which then starts to listen. The place of a skill in
 * the list is its slot, so the order of the ids matters.
 */
#include "battle/dynamicskills/characterskillsystem.h"

#include "battle/dynamicskills/deployer.h"
#include "data/roster/characters/charactercardutil.h"

namespace Tavik {

void CharacterSkillSystem::createAddSkillRequest(UnitEntity character, int characterGrade,
                                                 const List<std::string>& skillIds) {
    if (skillIds.empty())
        return LogUtil::logWarning(
            "[CharacterSkillSystem] createAddSkillRequest() skillIds is null or empty");
    Skills skills;
    for (auto& id : skillIds) {
        // With ids A, B and C, of which B is unknown, C ends at index 1 and is given the level of
        // slot 1.
        if (Info<DynamicSkillInfo> skill; DynamicSkillInfo::manager().tryGetValue(id, skill))
            skills.push_back(skill);
        else
            LogUtil::logException(Exception("Unable to find " + id + " during CharacterSkillSystem"));
    }
    if (!skills.empty()) createAddSkillRequest(character, skills, characterGrade);
}

void CharacterSkillSystem::createAddSkillRequest(UnitEntity character, const Skills& infos,
                                                 int characterGrade) {
    auto& component = character.getRef<CharacterSkillComponentData>();
    List<const DynamicSkillLevelInfo*> levels;
    getCharacterSkillsByGrade(levels, infos, characterGrade);
    for (auto* level : levels) addSkill_Internal(component, *level);
}

bool CharacterSkillSystem::getCharacterSkillsByGrade(List<const DynamicSkillLevelInfo*>& results,
                                                     const Skills& infos, int grade) {
    constexpr int SLOTS = 3;
    auto open = CharacterCardUtil::getUnlockedSkillDescByGrade(grade);
    for (int slot = 0; slot < SLOTS && slot < std::ssize(infos); ++slot) {
        int level = open.getSkillLevelBySlot(slot).value_or(0);
        // Level 0 stands for a closed slot. An open slot whose skill lacks that level is passed
        // over as well.
        if (auto* info = level >= 1 ? infos[slot]->getLevelInfo(level) : nullptr) results.push_back(info);
    }
    return !results.empty();
}

Ptr<DynamicSkill::Deployer> CharacterSkillSystem::addSkill_Internal(CharacterSkillComponentData& component,
                                                                    const DynamicSkillLevelInfo& info) {
    auto deployer = makePtr<DynamicSkill::Deployer>(info);
    // Handed over before it starts, because a DefaultOnce action is performed within the next
    // call.
    component.addSkill(deployer);
    deployer->bindOrPerformDefaultConditions(component.owner());
    return deployer;
}

}
