#pragma once
// What the lead shows on his body: an arrow for where he faces, his health, and how soon his main weapon
// fires. It needs the objects "aim", "hp" and "skillCooldownBar" below him.
#include "battle/team/characterunit.h"

namespace Tavik {

class CharacterInfoDisplayComponent : public CharacterComponent<CharacterUnit>,
                                      public Unit::Component::ILateFrameComponent {
public:
    void onRegisterComponent(Unit& hero) override;
    int tickPriority() const override { return 0; }
    void lateUpdate(float deltaTime) override;

private:
    void showHealth(float ratio);

    Ref<Transform> _aim;
    Ref<SpriteRenderer> _healthBar, _cooldownBar;
};

}
