/*
 * Shows one damage number and goes back to its pool when recycled. The text object is looked up
 * once on creation, and the other methods rely on it.
 */
#include "battle/effects/damagepopupview.h"

#include "core/text/numberextension.h"
#include "runtime/scene.h"

namespace Tavik {

void DamagePopUpView_Legacy::fields(FieldList& f) {
    SimpleRecyclable::fields(f);
    f("_text", _text);
}

void DamagePopUpView_Legacy::onCreated() {
    if (!_text) _text = object().get<NumberText>();
    // Kept so that emphasis is added to the original order and does not pile up over reuses.
    _plainOrder = _text->sortingOrder;
}

void DamagePopUpView_Legacy::emit(float dmg, Vec3 position) {
    transform().setPosition(position);
    setDamage(dmg);
    _text->setEnabled(true);
}

void DamagePopUpView_Legacy::setDamage(float dmg) {
    if (dmg == _prevDamage) return;
    constexpr float MOST = 1e18f;  // that a cast survives
    // A NaN shows as 0. Infinities are clamped too, as converting a float beyond the range of the
    // integer is undefined.
    auto whole = std::int64_t(std::isnan(dmg) ? 0 : std::clamp(dmg, -MOST, MOST));
    _text->setText(NumberExtension::toDisplayString(whole));
    _prevDamage = dmg;
}

void DamagePopUpView_Legacy::setEmphasis(float emphasis, float sizeOfAll) {
    _text->size = emphasis * sizeOfAll;
    _text->sortingOrder = _plainOrder + (emphasis > 1);
}

void DamagePopUpView_Legacy::recycle() {
    if (inPool() || !pool) return runtime::destroy(object());
    pool->pushUnsafe(this);
    clear();
}

// The text and _prevDamage stay, so a reused view that gets the same damage need not build its
// text again.
void DamagePopUpView_Legacy::clear() {
    age = 0;
    transform().setPosition(hidePos);
    transform().setLocalScale({1, 1, 1});
    _text->setEnabled(false);
}

}
