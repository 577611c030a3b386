#pragma once
// A weapon or a supply as somebody holds it in a battle, or is offered it: which one, and how far it has
// grown. A copy shares the modifiers and the deployer.
#include "battle/equipment/dynamicskillholder.h"
#include "battle/weapons/skillsource.h"
#include "data/records/unitstat.h"

namespace Tavik {

struct CharacterEquipmentState final : IEquipmentSource, IDynamicSkillHolder {
    static constexpr int EVO_LEVEL = Tavik::EVO_LEVEL;
    static const CharacterEquipmentState empty;

    CharacterEquipmentState(EquipmentType type, std::string id, int lv, int finalFormIndex);
    CharacterEquipmentState(EquipmentType type, std::string id, int finalFormIndex)
        : CharacterEquipmentState(type, std::move(id), 0, finalFormIndex) {}
    Ptr<CharacterEquipmentState> Clone() const { return makePtr<CharacterEquipmentState>(*this); }

    EquipmentType type;
    int finalFormIndex;  // -1: it has taken on none
    Ptr<List<Ptr<UnitStat::Modifier>>> ownedModifiers;
    Ptr<DynamicSkill::Deployer> dynamicSkillDeployer;  // of a supply

    SkillSourceType skillSourceType() const override;
    bool isValid() const { return type != EquipmentType::None && !id.empty(); }
    bool isEvo() const { return level == EVO_LEVEL; }
    void setLevel(int i) { level = std::max(i, 0); }
    void setToEvo(int finalForm);

    // Both are none where the tables have none.
    Info<IEquipmentInfo> getInfo() const { return IEquipmentInfo::getInfo(type, id); }
    const IEquipmentLevelInfo* getLevelInfo() const override;
    // "3", or "Max" for a final form.
    std::string getLevelString() const;

    // It keeps one only, and warns when it loses another for it.
    void addDynamicSkillDeployer(Ptr<DynamicSkill::Deployer> deployer) override;
    void removeDynamicSkillDeployer(UnitEntity owner);
    // Lets them all expire.
    void disposeModifiers();
    void Dispose() { disposeModifiers(); }

    bool operator==(const CharacterEquipmentState& other) const;
    std::size_t hash() const;
    std::string toText() const;
};

}
