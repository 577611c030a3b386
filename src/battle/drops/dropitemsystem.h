#pragma once
// Lets the dead drop what they carry. Experience is not dropped kill by kill: it is noted by cells of a
// quarter unit, and once a frame each cell gets the largest orb that its experience fills, or its orb grows.
// So a slaughter leaves a few large orbs, not hundreds of small ones.
#include "battle/drops/dropitemfactory.h"
#include "battle/events/battleevents.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

struct DropItemComponentData;
struct RewardBoxInfo;

// What drops ask of the running stage: only materials and the tokens of supports do.
class IDropContext {
public:
    // Filled in for each battle; using it throws while it is empty.
    static Ptr<IDropContext>& current();
    virtual ~IDropContext() = default;

    virtual bool hasPendingCharacter() const = 0;
    virtual float waveRewardDropRate() const = 0;
    virtual Info<RewardBoxInfo> stageWaveRewardBoxInfo() const = 0;  // may be none
};

class DropItemSystem final : public UnitSystem, public IUnitUpdateSystem {
public:
    void initialize(UnitWorld& world) override;
    // Turns the experience that was noted into orbs.
    void update(float deltaTime) override;
    void reset() override { DropItemFactory::instance().clear(); }

    // ---- Dropping

    // Once, and at the place that the component asks for.
    void dropItemWhenDead(DropItemComponentData& dropItemComp, UnitEntity killerUnitEntity);
    // Several things lie in a circle around the place.
    void dropItem(const DropItemComponentData& dropItemComponentData);
    // Ghosts may die behind the walls, where no hero can go.
    static Vec2 getSafeInChunkPosition(Vec2 spawnPos, float radius);

    // ---- Experience

    void handleExpGem(int exp, Vec2 dropPosition) { addExpRecord(exp, dropPosition); }
    void addExpRecord(int exp, Vec2 dropPosition);
    // Where the first experience of the cell fell, or anywhere near when it has none noted.
    Ref<DropItemSceneObject> createExpItem(Vec2 key, const PickupsInfo& pickupsInfo);
    // The largest orb that the amount fills; none when it fills none. For more than the largest of them it is
    // a copy of the table's last orb, with the whole amount as its value.
    static Info<PickupsInfo> getPickupsInfo(int dropExp);

    // ---- Materials, which go straight into the result of the run

    static void getReward(const std::string& rewardBoxId, float dropRate, int dropCount);
    static void getWaveReward();
    static int getTotalDropCount(float dropRate, int dropCount);
    static void addRewards(const Info<RewardBoxInfo>& rewardBoxInfo, int itemDropCount);

protected:
    void onEnable() override;

private:
    struct ExpRecord {
        Vec2 cell, firstDrop;
        int exp = 0;
    };

    void onDie(const UnitEntityEvent& event);
    void drop(const PickupsInfo& row, Vec2 place);
    ExpRecord* recordOf(Vec2 cell);
    void merge(const ExpRecord& record);
    void grow(const Ref<DropItemSceneObject>& orb, Vec2 cell, const PickupsInfo& addition);

    // Of one frame, so few enough to search; in the order in which they came.
    std::vector<ExpRecord> _records;
    int _totalDropExp = 0;  // what was too little for an orb so far
};

}
