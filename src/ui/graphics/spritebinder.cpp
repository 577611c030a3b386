/*
 * Shows a sprite in a binder's target and hides the target while one is loading. Names, keys,
 * futures and ready sprites all end in changeSprite, which writes through the virtual setSprite
 * and setColor of the canvas and world classes. A name is tried with the shared loader first and
 * then with the async one. await makes the target transparent, and changeSprite brings the
 * remembered colour back. The loaders belong to all binders together, so they must be set before
 * names or keys arrive.
 */
#include "ui/graphics/spritebinder.h"

namespace Tavik::UI {

namespace {

struct Source {
    BaseSpriteBinder::Loader loader;
    BaseSpriteBinder::AsyncLoader asyncLoader;
    std::string quality;
};
// Made at the first call and never destroyed, so loaders can be set during static initialisation
// and read while other statics are torn down.
Source& source() {
    static auto& source = *new Source;
    return source;
}

Ptr<Sprite> tryGetSprite(const std::string& name) {
    if (source().loader) return source().loader(name);
    LogUtil::logError("Sprite Loader not initialized!");
    return {};
}

}

void BaseSpriteBinder::setSpriteLoader(Loader loader) { source().loader = std::move(loader); }
void BaseSpriteBinder::setSpriteAsyncLoader(AsyncLoader loader) { source().asyncLoader = std::move(loader); }
void BaseSpriteBinder::setQuality(std::string label) { source().quality = std::move(label); }

void BaseSpriteBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("canChangeSprite", canChangeSprite)("canChangeColor", canChangeColor);
}

void BaseSpriteBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeSprite) {
        monitor("spriteName", &BaseSpriteBinder::changeSpriteName);
        monitor("sprite", &BaseSpriteBinder::changeSprite);
        monitorProperty("spriteFuture", [this](const IUIProperty& entry) {
            if (auto* key = entry.value<std::string>()) return setSpriteByAddressableKey(std::string(*key));
            if (auto* future = entry.value<Future<Ptr<Sprite>>>()) setSpriteInFuture(Future(*future));
        });
    }
    if (canChangeColor) monitor("color", &BaseSpriteBinder::changeColor);
}

void BaseSpriteBinder::doChangeSprite(const std::string& name) {
    if (canChangeSprite) changeSpriteName(name);
}

void BaseSpriteBinder::doChangeSprite(const Ptr<Sprite>& sprite) {
    if (canChangeSprite) changeSprite(sprite);
}

void BaseSpriteBinder::changeSprite(const Ptr<Sprite>& sprite) {
    // Dropped first, so that a load still under way cannot replace this sprite later.
    _spriteSetter.clear();
    setSprite(sprite);
    // The colour returns only after the new sprite is in place, and once per wait; await has
    // filled _shownColor by the time _isCleared is true.
    if (std::exchange(_isCleared, false)) changeColor(*_shownColor);
}

void BaseSpriteBinder::changeSpriteName(const std::string& name) {
    if (trimText(name).empty()) return changeSprite(nullptr);
    if (auto known = tryGetSprite(name)) return changeSprite(known);
    if (source().asyncLoader) return setSpriteByAddressableKey(name);
    LogUtil::logError("Unable to get sprite - are you missing a sprite async loader?");
    LogUtil::logException(Exception("Unable to get sprite: " + name));
    changeSprite(nullptr);
}

void BaseSpriteBinder::changeColor(Color color) {
    setColor(color);
    _shownColor = color;
}

void BaseSpriteBinder::setSpriteByAddressableKey(const std::string& key) {
    // The key is copied, since the failure may come after the caller's string is gone.
    await(source().asyncLoader(key, source().quality), [this, key](const std::exception_ptr& cause) {
        LogUtil::logException(Exception("Unable to load sprite: " + key + " (" + messageOf(cause) + ")"));
        changeSprite(nullptr);
    });
}

void BaseSpriteBinder::setSpriteInFuture(const Future<Ptr<Sprite>>& sprite) {
    // A failure is not logged, and the target stays transparent until the next change of sprite or
    // colour.
    await(sprite, [](const std::exception_ptr&) {});
}

void BaseSpriteBinder::await(const Future<Ptr<Sprite>>& sprite, Callback<std::exception_ptr> onFailure) {
    // Read only when no colour is known yet: during a second load color() would give the
    // transparent value set below. With red shown, two loads in a row still end in red.
    if (!_shownColor) _shownColor = color();
    setColor({0, 0, 0, 0});
    _isCleared = true;
    _spriteSetter.setFuture(sprite, {this, &BaseSpriteBinder::changeSprite}, std::move(onFailure));
}

// ---- on the canvas

void ViewImageBinder::fields(FieldList& f) {
    BaseSpriteBinder::fields(f);
    f("myImage", myImage);
}

// Not only at its creation: a screen may give it a picture before its object has ever been active.
bool ViewImageBinder::image() {
    takeOwn(myImage);
    return bool(myImage);
}

void ViewImageBinder::setSprite(const Ptr<Sprite>& sprite) {
    if (image()) myImage->sprite = sprite;
}

void ViewImageBinder::setColor(Color color) {
    if (image()) myImage->color = color;
}

void ViewAspectFittedImageBinder::setSprite(const Ptr<Sprite>& sprite) {
    ViewImageBinder::setSprite(sprite);
    auto fitter = object().get<runtime::AspectRatioFitter>();
    // A sprite of 200 by 100 gives 2. Without a sprite the last ratio stays.
    if (fitter && sprite) fitter->ratio = sprite->rect().width / sprite->rect().height;
}

// ---- in the world

void SpriteBinder::fields(FieldList& f) {
    BaseSpriteBinder::fields(f);
    f("myRenderer", myRenderer)("canChangeSize", canChangeSize);
}

void SpriteBinder::monitorProperties() {
    BaseSpriteBinder::monitorProperties();
    if (canChangeSize) monitor("spriteSize", &SpriteBinder::changeSpriteSize);
}

void FillableSpriteBinder::fields(FieldList& f) {
    SpriteBinder::fields(f);
    f("canChangeFillHorizontal", canChangeFillHorizontal)("canChangeFillVertical", canChangeFillVertical);
}

void FillableSpriteBinder::onCreated() {
    SpriteBinder::onCreated();
    // Read after the base call, which sets up myRenderer.
    _fullSize = myRenderer->size;
}

void FillableSpriteBinder::monitorProperties() {
    SpriteBinder::monitorProperties();
    // Worked out from the first size and not the current one, so parts do not multiply: at 200 by
    // 50, 0.5 and then 0.25 give widths of 100 and 50.
    if (canChangeFillHorizontal)
        monitor<float>("spriteFillHorizontal", [this](float x) { changeSpriteSize(_fullSize * Vec2{x, 1}); });
    if (canChangeFillVertical)
        monitor<float>("spriteFillVertical", [this](float y) { changeSpriteSize(_fullSize * Vec2{1, y}); });
}

void FlippableSpriteBinder::fields(FieldList& f) {
    SpriteBinder::fields(f);
    f("canFlipX", canFlipX)("canFlipY", canFlipY);
}

void FlippableSpriteBinder::monitorProperties() {
    SpriteBinder::monitorProperties();
    if (canFlipX) monitor<bool>("flipX", [this](bool on) { myRenderer->flipX = on; });
    if (canFlipY) monitor<bool>("flipY", [this](bool on) { myRenderer->flipY = on; });
}

}
