#pragma once
// The three steps of a boss's attack: he shows where it will land, he acts it, and he fires.
#include "battle/bosses/bosstask.h"
#include "battle/effects/areaindicator.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

// Runs for as long as its mark fills up. The mark goes when the task does, however that ends.
class ShowTargetIndicator : public MonsterActionBehaviour {
public:
    float duration = 0;
    std::string indicatorTemplatePath = AreaIndicator::DefaultPath;
    SharedDamageableUnit fromUnit;
    IndicatorType type = IndicatorType::Normal;
    float width = 0;
    void fields(FieldList& f);

    void onStart() override;
    TaskStatus onUpdate() override;
    void onEnd() override { hideIndicator(); }

protected:
    struct Mark {
        Vec2 from, to;  // of a band
        Vec2 center;    // of an area, at the start
        float width;
    };
    virtual Mark mark() = 0;
    virtual void updateTarget() = 0;
    virtual void hideIndicator();
    Vec2 positionOf(SharedDamageableUnit& field) const;  // that of the boss, where it names nobody

    Ref<AreaIndicator> _indicator;

private:
    float _timer = 0;
    Ptr<ShowTargetIndicator*> _waiter;  // a mark that arrives when this is gone comes too late
};

// A band from a unit to a point, or an area around the point.
class ShowTargetFromUnitToPosAction final : public ShowTargetIndicator {
public:
    runtime::Shared<Vec2> toPos;
    bool isScaleByDungeonScale = true;  // the width is in table units
    void fields(FieldList& f);

protected:
    Mark mark() override;
    void updateTarget() override;
};

// The same to another unit, which it follows. The width is in world units.
class ShowTargetToUnitAction final : public ShowTargetIndicator {
public:
    SharedDamageableUnit toUnit;
    void fields(FieldList& f);

protected:
    Mark mark() override;
    void updateTarget() override;
};

struct PlaySkeletonAnimation final : MonsterActionBehaviour {
    std::string animationName;
    void fields(FieldList& f) { f("animationName", animationName); }
    TaskStatus onUpdate() override;
};

// Casts one of his skills, and fails when he has none of that name.
struct FireProjectile final : MonsterActionBehaviour {
    std::string skillId;
    bool isCustomTarget = false;  // from one point towards another, in place of from himself
    runtime::Shared<Vec2> castPos, targetPos;
    void fields(FieldList& f);
    TaskStatus onUpdate() override;
};

}
