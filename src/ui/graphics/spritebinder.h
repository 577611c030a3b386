#pragma once
// Binders that show a picture: by its name ("spriteName"), as it is ("sprite"), or once it is loaded
// ("spriteFuture": its key or its future); and in a "color". While one loads nothing is seen, and only the
// one that was asked for last is ever shown.
#include "core/names.h"
#include "runtime/canvas/image.h"
#include "runtime/canvas/layout/sizes.h"
#include "runtime/draw/spriterenderer.h"
#include "ui/view/binder.h"

namespace Tavik::UI {

class BaseSpriteBinder : public ViewBinder {
public:
    // Where all of them get their sprites: first from what is loaded, else by a load in that quality.
    using Loader = std::function<Ptr<Sprite>(const std::string& name)>;
    using AsyncLoader =
        std::function<Future<Ptr<Sprite>>(const std::string& key, const std::string& variant)>;
    static void setSpriteLoader(Loader loader);
    static void setSpriteAsyncLoader(AsyncLoader loader);
    static void setQuality(std::string label);

    bool canChangeSprite = true, canChangeColor = true;
    void fields(FieldList& f);
    void monitorProperties() override;

    virtual Ptr<Sprite> sprite() = 0;
    virtual void setSprite(const Ptr<Sprite>& sprite) = 0;
    virtual Color color() = 0;
    virtual void setColor(Color color) = 0;

    // For screens that hold the binder. These two mind `canChangeSprite`.
    void doChangeSprite(const std::string& name);
    void doChangeSprite(const Ptr<Sprite>& sprite);

    void changeSprite(const Ptr<Sprite>& sprite);
    virtual void changeSpriteName(const std::string& name);  // a blank one shows nothing
    virtual void changeColor(Color color);
    void setSpriteByAddressableKey(const std::string& key);
    void setSpriteInFuture(const Future<Ptr<Sprite>>& sprite);

private:
    void await(const Future<Ptr<Sprite>>& sprite, Callback<std::exception_ptr> onFailure);

    std::optional<Color> _shownColor;  // to come back to after a load
    bool _isCleared = false;
    FutureControl<Ptr<Sprite>> _spriteSetter{this};
};

// On the canvas.
class ViewImageBinder : public BaseSpriteBinder {
public:
    Ref<runtime::Image> myImage;
    void fields(FieldList& f);

    Ptr<Sprite> sprite() override { return image() ? myImage->sprite : Asset<Sprite>(); }
    void setSprite(const Ptr<Sprite>& sprite) override;
    Color color() override { return image() ? myImage->color : Color(); }
    void setColor(Color color) override;

private:
    bool image();
};

// Gives the AspectRatioFitter beside it the shape of each picture.
class ViewAspectFittedImageBinder : public ViewImageBinder {
public:
    void setSprite(const Ptr<Sprite>& sprite) override;
};

// In the world; also follows "spriteSize".
class SpriteBinder : public BaseSpriteBinder {
public:
    Ref<SpriteRenderer> myRenderer;
    bool canChangeSize = false;
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myRenderer); }
    void monitorProperties() override;

    Ptr<Sprite> sprite() override { return myRenderer->sprite; }
    void setSprite(const Ptr<Sprite>& sprite) override { myRenderer->sprite = sprite; }
    Color color() override { return myRenderer->color; }
    void setColor(Color color) override { myRenderer->color = color; }
    void changeSpriteSize(Vec2 size) { myRenderer->size = size; }
};

// "spriteFillHorizontal" or "spriteFillVertical" is the part of its first size that it is drawn in.
class FillableSpriteBinder : public SpriteBinder {
public:
    bool canChangeFillHorizontal = false, canChangeFillVertical = false;
    void fields(FieldList& f);
    void onCreated() override;
    void monitorProperties() override;

private:
    Vec2 _fullSize;
};

// "flipX" and "flipY" mirror it.
class FlippableSpriteBinder : public SpriteBinder {
public:
    bool canFlipX = false, canFlipY = false;
    void fields(FieldList& f);
    void monitorProperties() override;
};

}
