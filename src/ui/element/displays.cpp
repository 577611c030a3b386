/*
 * Turns typed calls into named properties, which the binders of a view follow; nothing is drawn
 * here. Most setters pass their value straight on. SimpleBar also remembers its bounds, its amount
 * and how it was last set, so that it can work out the fill again when the bounds move.
 */
#include "ui/element/displays.h"

#include <algorithm>

namespace Tavik {

// ---- texts and pictures

void TextElement::setText(std::string_view text) { setProperty("text", text); }

LabelElement::LabelElement(Parent parent, std::string_view path, std::string labelPropertyName)
    : UIElement(parent, path), _labelPropertyName(std::move(labelPropertyName)) {}

void LabelElement::setLabel(std::optional<std::string_view> text) {
    setProperty(_labelPropertyName, text.value_or("NULL"));
}

void ColorElement::setColor(Color color) { setProperty("color", color); }

void SpriteElement::setSpriteName(std::string_view name) { setProperty("spriteName", name); }
// Uses the same property as setSpriteFuture, but with a key in place of a future; the type of the
// value tells them apart.
void SpriteElement::setSpriteByAddressableKey(std::string_view key) { setProperty("spriteFuture", key); }
void SpriteElement::setSpriteFuture(const Future<Ptr<Sprite>>& sprite) {
    setProperty("spriteFuture", sprite);
}
void SpriteElement::setSprite(const Ptr<Sprite>& sprite) { setProperty("sprite", sprite); }
void SpriteElement::setFill(float part) { setProperty("fillPercent", part); }

void CanvasGroupElement::setInteractable(bool value) { setProperty("interactable", value); }
void CanvasGroupElement::setAlpha(float alpha) { setProperty("alpha", alpha); }

void ScrollRectElement::setVerticalPosition(float y) { setProperty("posY", y); }

// ---- bar

SimpleBar::SimpleBar(Parent parent, std::string_view path) : UIElement(parent, path) { setFillPercent(0); }

void SimpleBar::setFillPercent(float part) { setProperty("fillPercent", part); }

void SimpleBar::setCurrent(std::int64_t amount, bool capped, bool invert) {
    _capped = capped;
    _invert = invert;
    // The capped amount replaces the given one: 15 capped at 10 stays 10, even if updateMinMax
    // later raises the upper bound to 20.
    _current = capped ? std::max(_min, std::min(_max, amount)) : amount;
    // Both numbers count from the lower bound. With bounds of 100 and 300, an amount of 150 shows
    // as 50 of 200 and fills 0.25, or 0.75 when inverted.
    setProperty("current", _current - _min);
    setProperty<std::int64_t>("max", _max == 0 ? 0 : _max - _min);

    // Stays 0 for an amount below the lower bound, which only an uncapped one can be.
    float fill = 0;
    if (_current > _max)
        fill = 1;
    else if (_current >= _min)
        fill = calculatePercentage(_current);
    setFillPercent(invert ? 1 - fill : fill);
}

void SimpleBar::updateMinMax(std::int64_t min, std::int64_t max) {
    _min = min;
    _max = max;
    // Runs the last amount through the new bounds, with the same capping and inversion as before.
    setCurrent(_current, _capped, _invert);
}

float SimpleBar::calculatePercentage(std::int64_t amount) const {
    // Subtracts whole numbers before turning to float. 100000001 and 100000000 would be the same
    // float, but their difference of 1 survives.
    return _max == _min ? 0 : static_cast<float>(amount - _min) / static_cast<float>(_max - _min);
}

// ---- what moves

void AnimationElement::playAnimation(std::string_view key) { setProperty("animationPlay", key); }
void AnimationElement::skipAnimation(std::string_view key) { setProperty("animationSkip", key); }

void AnimationElement::skipAndPlayAnimation(std::string_view key) {
    // Two separate properties; the skip goes first, so that playing is the last thing asked for.
    skipAnimation(key);
    playAnimation(key);
}

void AnimatorElement::setAnimatorState(std::string_view state) { setProperty("animatorState", state); }
void AnimatorElement::setTrigger(std::string_view name) { setProperty("animatorTrigger", name); }
void AnimatorElement::setFinishCallback(ElementCallback<> cb) { setCallback("animationEndCallback", cb); }

void TweenElement::startTween(std::string_view tweenID) { setProperty("playTween", tweenID); }
void TweenElement::setTweenFinishCallback(ElementCallback<std::string> cb) {
    setCallback<std::string>("tweenEndCallback", cb);
}

// Set back at once, so that a view which is bound later does not burst.
void ParticleSystemElement::emit() {
    setProperty("emit", true);
    setProperty("emit", false);
}

}
