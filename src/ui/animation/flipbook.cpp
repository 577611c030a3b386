/*
 * Turns the time that has passed into the index of a sprite. onActivated rewinds, onFrame steps
 * the index once for each full interval, and onAnimationEnd settles what happens outside the list.
 */
#include "ui/animation/flipbook.h"

#include "runtime/time/time.h"

namespace ZephCore::Dorvath::UI {

using namespace runtime;

void ViewSpriteSheetImageEnableAnimation::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("sprites", sprites)("duration", duration)("wrapMode", wrapMode)("useUnscaledTime", useUnscaledTime);
}

void ViewSpriteSheetImageEnableAnimation::onCreated() {
    _image = object().get<Image>();
    if (!sprites.empty() && duration > 0) return;
    _image->setEnabled(false);
    setEnabled(false);
}

void ViewSpriteSheetImageEnableAnimation::onActivated() {
    _timer = 0;
    _index = 0;
    _increment = 1;
    show();
}

void ViewSpriteSheetImageEnableAnimation::onFrame() {
    // In modes other than Loop and PingPong the index stays past the end, and the last sprite
    // remains.
    if (_index >= count()) return;
    float interval = duration / float(count());
    _timer += useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    // With 4 sprites in 1 second the interval is 0.25; a timer of 0.6 gives two steps and keeps
    // 0.1.
    for (; _timer > interval; _timer -= interval) _index += _increment;
    if (_index < 0 || _index >= count()) onAnimationEnd();
    show();
}

void ViewSpriteSheetImageEnableAnimation::onAnimationEnd() {
    if (wrapMode == WrapMode::Loop) _index = 0;
    if (wrapMode == WrapMode::PingPong) {
        _increment = -_increment;
        // Of 4 sprites, index 4 becomes 3 and -1 becomes 0.
        _index = std::clamp(_index, 0, count() - 1);
    }
}

}
