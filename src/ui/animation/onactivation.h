#pragma once
// Animations that begin anew whenever their object is switched on. The logic knows nothing of them.
#include "runtime/animation/clipplayer.h"
#include "runtime/canvas/image.h"
#include "runtime/names.h"

namespace Tavik {

// Leafs through sprites on the Image beside it. Without sprites or time for them, both are switched off.
class ViewSpriteSheetImageEnableAnimation : public SceneComponent {
public:
    std::vector<Asset<Sprite>> sprites;
    float duration = 1;  // seconds for all of them
    runtime::WrapMode wrapMode = runtime::WrapMode::Default;
    bool useUnscaledTime = true;
    void fields(FieldList& f);

    void onCreated() override;
    void onActivated() override;
    void onFrame() override;

private:
    void onAnimationEnd();
    int count() const { return int(sprites.size()); }
    void show() { _image->sprite = sprites[std::clamp(_index, 0, count() - 1)]; }

    Ref<runtime::Image> _image;
    float _timer = 0;
    int _index = 0, _increment = 1;
};

// Plays the default clip of a player.
class VoEnableAnimationTrigger : public SceneComponent {
public:
    void fields(FieldList& f);
    void onCreated() override;
    void onActivated() override;

private:
    Ref<runtime::ClipPlayer> _animation;  // none: that of its own object
};

}
