#pragma once
// Gives a unit a dynamic skill on behalf of something that it has: a supply, its gear, its ultimate. That
// holder keeps the skill's deployer, and with it the skill alive.
//
//   DynamicSkillSystem::createAddSkillRequest(&supply, hero, skill->getLevelInfo(2));
#include <span>

#include "battle/equipment/dynamicskillholder.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class DynamicSkillSystem final : public UnitSystem {
public:
    using Deployer = Ptr<DynamicSkill::Deployer>;
    using Level = const DynamicSkillLevelInfo*;
    using Added = Callback<IDynamicSkillHolder*, Deployer>;

    // All are carried out at once, and do nothing without a holder or a level.
    static void createAddSkillRequest(IDynamicSkillHolder* target, UnitEntity owner, Level info,
                                      const Added& callback = {});
    static void createAddSkillRequest(IDynamicSkillHolder* target, UnitEntity owner,
                                      std::span<const Level> infos, const Added& callback = {});
    // For the character's component of that type. Throws when he has none.
    template <class T>
    static void createAddSkillRequest(UnitEntity character, Level info, const Added& callback = {}) {
        if (info) createAddSkillRequest(&character.getRef<T>(), character, info, callback);
    }

    static Deployer addSkill_Internal(IDynamicSkillHolder* holder, UnitEntity owner,
                                      const DynamicSkillLevelInfo& info);
};

}
