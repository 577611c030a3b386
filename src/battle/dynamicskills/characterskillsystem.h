#pragma once
// Gives a hero his own skills, of which he has up to three. His grade says which are open, and at what level.
#include "battle/systems/unitsystem.h"
#include "battle/team/charactercomponentdata.h"
#include "data/battle/dynamicskillinfo.h"

namespace Tavik {

class CharacterSkillSystem final : public UnitSystem {
public:
    using Skills = List<Info<DynamicSkillInfo>>;

    // An id that the table lacks is logged, and those after it move up.
    static void createAddSkillRequest(UnitEntity character, int characterGrade,
                                      const List<std::string>& skillIds);
    // Throws for an entity that is no hero.
    static void createAddSkillRequest(UnitEntity character, const Skills& infos, int characterGrade);

    // Adds the open ones, and tells whether there are any results.
    static bool getCharacterSkillsByGrade(List<const DynamicSkillLevelInfo*>& results, const Skills& infos,
                                          int grade);
    static Ptr<DynamicSkill::Deployer> addSkill_Internal(CharacterSkillComponentData& component,
                                                         const DynamicSkillLevelInfo& info);
};

}
