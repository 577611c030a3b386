#pragma once
// Whom a hero aims at: the monsters that are well inside the picture, and when there are none, what can be
// broken. It looks at most once a frame, and finds nobody without a camera.
#include "battle/combat/colliderbuffer.h"
#include "battle/team/characterunit.h"

namespace Tavik {

class CharacterUnit::TargetComponent : public Unit::Component, public Unit::Component::IUpdateComponent {
public:
    // The excluded one is the answer all the same when he is the only one.
    Ref<ITargetSceneObject> getClosestTargetAt(Vec3 origin, Ref<ITargetSceneObject> excludeTarget);
    Ref<ITargetSceneObject> getRandomTargetOnScreen();

    // Looks now, and answers how many there are.
    int updateScanBuffer();
    // Looks in every fifteenth frame.
    void checkScanClosestTarget();
    bool isScannedThisFrame() const;
    static LayerMask scanLayer_1st();
    static LayerMask scanLayer_2nd();

    int tickPriority() const override { return 0; }
    void update(float) override { checkScanClosestTarget(); }
    void onUnitRecycling() override;

private:
    int count() { return isScannedThisFrame() ? _scanCount : updateScanBuffer(); }
    int scan(const Rect& area, LayerMask layers);

    ColliderBuffer2D _scanBuffer{128};
    int _scanCount = 0;
    std::int64_t _lastScanFrame = -1;
    Ref<Camera> _mainCamera;
};

}
