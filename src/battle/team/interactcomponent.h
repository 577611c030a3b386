#pragma once
// Tells what lies within the lead's reach, in every other frame, that he is there to pick it up.
#include "battle/team/characterunit.h"

namespace Tavik {

class CharacterInteractComponent : public CharacterComponent<CharacterUnit>,
                                   public Unit::Component::IUpdateComponent {
public:
    // In units of the world.
    float scanRadius() const;

    int tickPriority() const override { return 0; }
    void update(float deltaTime) override;

private:
    std::array<Ref<Collider>, 64> _scanBuffer;
};

}
