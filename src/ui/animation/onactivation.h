#pragma once
// Plays the default clip of a player anew whenever its object is switched on. The logic knows nothing of it.
#include "runtime/animation/clipplayer.h"
#include "runtime/names.h"

namespace Tavik {

class VoEnableAnimationTrigger : public SceneComponent {
public:
    void fields(FieldList& f);
    void onCreated() override;
    void onActivated() override;

private:
    Ref<runtime::ClipPlayer> _animation;  // none: that of its own object
};

}
