#pragma once
// Leafs through sprites on the Image beside it, from the first one whenever its object is switched on.
// Without sprites or time for them, both are switched off.
#include "runtime/animation/clipplayer.h"
#include "runtime/canvas/image.h"

namespace ZephCore::Dorvath::UI {

class ViewSpriteSheetImageEnableAnimation : public runtime::SceneComponent {
public:
    std::vector<runtime::Asset<runtime::Sprite>> sprites;
    float duration = 1;  // seconds for all of them
    runtime::WrapMode wrapMode = runtime::WrapMode::Default;
    bool useUnscaledTime = true;
    void fields(runtime::FieldList& f);

    void onCreated() override;
    void onActivated() override;
    void onFrame() override;

private:
    void onAnimationEnd();
    int count() const { return int(sprites.size()); }
    void show() { _image->sprite = sprites[std::clamp(_index, 0, count() - 1)]; }

    runtime::Ref<runtime::Image> _image;
    float _timer = 0;
    int _index = 0, _increment = 1;
};

}
