/*
 * Makes skill templates loadable as records from files ending in .skill.json.
 */
#include "battle/skills/package.h"

#include "battle/skills/skilltemplate.h"

namespace Tavik {

void registerSkills() { Assets::addRecord<SkillTemplateSO>(".skill.json"); }

}
