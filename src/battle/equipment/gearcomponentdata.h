#pragma once
// The gear that the lead wears into the battle. It grants its skills when it is set on his entity.
#include "battle/entities/unitcomponentdata.h"
#include "battle/equipment/dynamicskillholder.h"
#include "battle/weapons/skillsource.h"
#include "data/records/gearrecord.h"
#include "data/roster/gearinfo.h"

namespace Tavik {

struct CharacterGearState final : ISkillSource {
    explicit CharacterGearState(std::string gearId) { setId(std::move(gearId)); }

    int grade = 0;
    std::string skillListId;

    SkillSourceType skillSourceType() const override { return SkillSourceType::Gear; }
    void setId(std::string gearId) { id = std::move(gearId); }
    void setGrade(int value) { grade = value; }
    void setSkillListId(std::string value) { skillListId = std::move(value); }

    bool operator==(const CharacterGearState& other) const;
    std::string toText() const;
};

class CharacterGearComponentData : public UnitComponentData, public IDynamicSkillHolder {
public:
    explicit CharacterGearComponentData(const List<GearRecord>& gearRecords);

    // A second piece of a kind takes the place of the first, whose skills stay. Passes over gear that is in
    // no table, and throws when its skill is in none.
    void equipGear(const GearRecord& record);

    void addDynamicSkillDeployer(Ptr<DynamicSkill::Deployer> deployer) override {
        _skills.push_back(deployer);
    }
    void reset() override;

protected:
    void ownerSet(UnitEntity entity) override;

private:
    OrderedMap<GearType, Ptr<CharacterGearState>> _gearInfoByType;
    List<const DynamicSkillLevelInfo*> _activatedGearSkillInfos;
    List<Ptr<DynamicSkill::Deployer>> _skills;
};

}
