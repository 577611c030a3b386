#pragma once
// One of the numbers that pop up. The system moves it and takes it back.
#include "battle/effects/numbertext.h"
#include "core/names.h"
#include "core/scenetools/recyclable.h"

namespace Tavik {

class DamagePopUpView_Legacy : public SimpleRecyclable {
public:
    static constexpr Vec3 hidePos{0, 0, -100};
    void fields(FieldList& f);
    void onCreated() override;

    void emit(float dmg, Vec3 position);
    void setDamage(float dmg);
    void setColor(const Color& color) { _text->color = color; }
    // So many times as large as all others, and then on top of them. They may have a size of their own.
    void setEmphasis(float emphasis, float sizeOfAll);
    float height() const { return _text->height(); }  // in the world, at a size of 1

    // Back into its pool; one without a pool is destroyed.
    void recycle() override;
    void clear() override;

    float age = 0;
    bool isActivated = false;
    IObjectPool* pool = nullptr;

private:
    Ref<NumberText> _text;
    float _prevDamage = -1;
    int _plainOrder = 0;
};

}
