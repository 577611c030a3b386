#pragma once
// A mark on the ground that tells where an attack will land, and by filling up, when.
//
//   AreaIndicatorParam band;
//   band.setForward(windUp, from, to, width, true);
//   AreaIndicator::quickShow(band, wolf);
#include <variant>

#include "battle/effects/areaindicatorbehaviour.h"
#include "battle/systems/unitsystem.h"
#include "battle/units/damageableunit.h"
#include "core/names.h"
#include "core/scenetools/recyclable.h"

namespace Tavik {

class AreaIndicator : public SimpleRecyclable {
public:
    static constexpr auto DefaultPath = "Monster/TargetEffect/PF_SquareAttackIndicator";

    // One from the pool of the template, as soon as that is loaded. The unit may be none.
    static Future<Ref<AreaIndicator>> quickShow(const std::string& templatePath,
                                                const AreaIndicatorParam& param,
                                                Ref<DamageableUnit> damageableUnit);
    static Future<Ref<AreaIndicator>> quickShow(const AreaIndicatorParam& param,
                                                Ref<DamageableUnit> damageableUnit);
    // The usual mark without a future, which would need memory. False while its template is not loaded.
    static bool tryShowAtOnce(const AreaIndicatorParam& param, DamageableUnit& damageableUnit);
    static void recycleAll();

    // It vanishes when the unit begins to die.
    void registerUnit(DamageableUnit& damageableUnit);
    // Throws ArgumentOutOfRangeException for an unknown type.
    void show(const AreaIndicatorParam& param);
    // A fresh one of the type, in the place of the one before; none for an unknown type.
    IAreaIndicatorBehaviour* getIndicatorBehaviour(const AreaIndicatorParam& param);

    // For those who step it themselves; they also recycle it. False when its time is over.
    bool update(float deltaTime) { return indicatorBehaviour && indicatorBehaviour->update(deltaTime); }
    void updateStartPosAndDir(Vec2 fromPos, Vec2 toPos);

    void recycle() override;
    void onFrame() override;

    IAreaIndicatorBehaviour* indicatorBehaviour = nullptr;  // while it is shown

private:
    std::variant<NormalAreaIndicatorBehaviour, LineAreaIndicatorBehaviour> _shape;
    bool _autoUpdate = false;
    Callback<DamageableUnit::DieEventData> _vanish = [this](const auto&) { recycle(); };  // for all its lives
};

// Steps the behaviours that are put into its slots, for marks that have no AreaIndicator.
class AreaIndicatorManager : public SceneComponent {
public:
    std::array<Ptr<IAreaIndicatorBehaviour>, 128> areaIndicators;
    void onFrame() override;
};

// Marks step themselves, so their system has nothing to do.
class AttackAreaIndicatorSystem : public UnitSystem {};

}
