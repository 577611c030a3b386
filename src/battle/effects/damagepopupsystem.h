#pragma once
// Keeps the numbers that pop up: each one rises, swells and shrinks by the battle's clock, and then waits for
// the next hit.
#include "battle/effects/damagepopupevent.h"
#include "battle/effects/damagepopupview.h"
#include "battle/space/presampledcurve.h"

namespace Tavik {

struct DamagePopUpSystemConfig_Legacy {
    float offsetRadius = 0.55f;  // of the half disc above the hit in which a number appears
    // Both over a number's life, from 0 to 1; the speed in units a second.
    Curve speedCurve{{0, 0}, {0.5f, 1}, {1, 0}}, scaleCurve{{0, 0}, {0.5f, 1}, {1, 0}};
    Vec2 velocity{0, 1};  // where it goes
    float lifeTime = 0.5f;
    Gradient damageTextGradient;  // from a multiplier of 1 to one of 2
    // From this multiplier on a number is so many times as large.
    float criticalMultiplier = 1.5f, criticalSize = 1;
    float leastPixels = 0;  // how high a number is at least, in a window of any size
    void fields(FieldList& f);
};

class DamagePopUpSystem_Legacy : public SceneComponent, public IDamagePopUpSystem {
public:
    static constexpr auto TEMPLATE_PATH = "Prefab/DamagePopUp/PF_DamagePopUp";
    static constexpr auto CONFIG_FILE = "Prefab/DamagePopUp/SO_DamagePopUpSystemConfig";
    static constexpr int MAX_POPUP_COUNT = 2500;

    static DamagePopUpSystem_Legacy& create();

    void initialize() override;
    // Nothing before the files have loaded, while it is disabled, and while the most numbers are out.
    void emitDamagePopUp(float damage, Vec3 position, float totalMultiplier) override;
    // Destroys it, with all its numbers.
    void clear() override;

    void initPool();
    void initCurve();
    void updatePopUps(float dt);
    int activeCount() const { return _activeCount; }

    void onFrame() override;

private:
    using View = DamagePopUpView_Legacy;
    void buildPool();
    Ref<View> createView();
    void activate(View& view);
    void deactivate(View& view);
    void move(View& view, float dt) const;
    float readableSize(const View& view) const;

    Ptr<View> _damagePopUpTemplate;
    Ptr<DamagePopUpSystemConfig_Legacy> _config;
    PreSampledCurve _speedCurve, _scaleCurve;
    std::vector<Ref<View>> _views;  // also those that wait
    std::optional<ObjectPool<View, Ref<View>>> _damagePopUpPool;
    int _activeCount = 0;
};

}
