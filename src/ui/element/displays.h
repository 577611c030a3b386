#pragma once
// The elements that only show something: texts, pictures, bars and what moves. Each sets the properties that
// the binders of the same kind follow.
#include "core/names.h"
#include "ui/element/element.h"

namespace Tavik {

struct TextElement : UIElement {
    using UIElement::UIElement;
    void setText(std::string_view text);
};

// A text under a name of its own:  LabelElement level{*this, "level", "lv"};
class LabelElement : public UIElement {
public:
    explicit LabelElement(std::string labelPropertyName)
        : LabelElement({}, {}, std::move(labelPropertyName)) {}
    LabelElement(Parent parent, std::string_view path, std::string labelPropertyName);
    void setLabel(std::optional<std::string_view> text);  // none shows "NULL"

private:
    std::string _labelPropertyName;
};

struct ColorElement : UIElement {
    using UIElement::UIElement;
    void setColor(Color color);
};

struct SpriteElement : ColorElement {
    using ColorElement::ColorElement;
    void setSpriteName(std::string_view name);             // found in any loaded atlas; empty: none
    void setSpriteByAddressableKey(std::string_view key);  // the view loads it
    void setSpriteFuture(const Future<Ptr<Sprite>>& sprite);
    void setSprite(const Ptr<Sprite>& sprite);
    void setEmpty() { setSprite(nullptr); }
    void setFill(float part);  // 0 to 1
};

struct CanvasGroupElement : UIElement {
    using UIElement::UIElement;
    void setInteractable(bool value);
    void setAlpha(float alpha);
};

struct ScrollRectElement : UIElement {
    using UIElement::UIElement;
    void setVerticalPosition(float y);  // 0 is the bottom, 1 the top
    void scrollToTop() { setVerticalPosition(1); }
};

// How far an amount has come between two bounds. Empty at first.
class SimpleBar : public UIElement {
public:
    SimpleBar(Parent parent = {}, std::string_view path = {});

    void setFillPercent(float part);
    // `capped` keeps the amount within the bounds; `invert` shows what is missing.
    void setCurrent(std::int64_t amount, bool capped = false, bool invert = false);
    virtual void updateMinMax(std::int64_t min, std::int64_t max);
    float calculatePercentage(std::int64_t amount) const;  // not clamped; 0 between equal bounds

private:
    std::int64_t _min = 0, _max = 0, _current = 0;
    bool _capped = false, _invert = false;
};

// Plays clips by their keys. Their end comes to setCallback<std::string>("animationEndCallback", ...).
struct AnimationElement : UIElement {
    using UIElement::UIElement;
    void playAnimation(std::string_view key);
    void skipAnimation(std::string_view key);
    void skipAndPlayAnimation(std::string_view key);
};

struct AnimatorElement : UIElement {
    using UIElement::UIElement;
    void setAnimatorState(std::string_view state);
    void setTrigger(std::string_view name);
    void setFinishCallback(ElementCallback<> cb);  // when the animator leaves the state set last
};

struct TweenElement : UIElement {
    using UIElement::UIElement;
    void startTween(std::string_view tweenID);
    void setTweenFinishCallback(ElementCallback<std::string> cb);  // is told which one has ended
};

struct ParticleSystemElement : UIElement {
    using UIElement::UIElement;
    void emit();
};

}
