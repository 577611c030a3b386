/*
 * Drives which part of a text is visible, and swaps the material of a text by state. The two
 * stepped effects share a timer, a direction and handleEnd: each moves its own position when the
 * timer is due, lets handleEnd deal with one that has left the range, and writes the result into
 * the letters of the label. The material binder stands apart: it loads asynchronously and sets the
 * material when it arrives.
 */
#include "ui/text/effects/texteffects.h"

#include "runtime/time/time.h"
#include "ui/text/fontmanager.h"

namespace Tavik {

using runtime::WrapMode;

void SteppedTextEffect::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("interval", interval)("delay", delay)("wrapMode", wrapMode)("useUnscaledTime", useUnscaledTime);
    f("animationEndCallback", animationEndCallback);
}

void SteppedTextEffect::onCreated() {
    takeOwn(myText);
    if (!myText) setEnabled(false);
}

void SteppedTextEffect::onActivated() {
    // Below zero while the delay lasts: with a delay of 2 and an interval of 0.5, the first step
    // comes after 2.5 seconds.
    timer = -delay.value_or(0);
    increment = 1;
}

void SteppedTextEffect::countFrame() {
    timer += useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
}

void SteppedTextEffect::handleEnd(int& position, int start, int least, int most) {
    if (position >= least && position <= most) return;
    if (wrapMode == WrapMode::Loop) {
        position = start;
        increment = 1;
    } else if (wrapMode == WrapMode::PingPong) {
        // Held at the edge it has crossed: in a range of 0 to 3, a 4 becomes 3, and the next step
        // goes to 2.
        position = std::max(least, std::min(position, most));
        increment = -increment;
    } else if (animationEndCallback) {
        call("animationEndCallback");
    }
}

// ---- the wandering window

void SdfTextCharacterScrollingMaskEffectBinder::fields(FieldList& f) {
    SteppedTextEffect::fields(f);
    f("fixedDuration", fixedDuration)("visibleCharacter", visibleCharacter)("paddingLR", paddingLR);
}

void SdfTextCharacterScrollingMaskEffectBinder::onActivated() {
    SteppedTextEffect::onActivated();
    _index = paddingLR.left;
    applyWindow();
}

void SdfTextCharacterScrollingMaskEffectBinder::onFrame() {
    // In the modes that do not wrap, an index that has reached end() stays there, and only
    // ClampForever still writes its window.
    if (_index < end())
        advance();
    else if (wrapMode != WrapMode::ClampForever)
        return;
    applyWindow();
}

void SdfTextCharacterScrollingMaskEffectBinder::advance() {
    countFrame();
    if (float whole = fixedDuration.value_or(0); whole > 0) {
        if (timer <= 0) return;
        // With 10 characters, no padding and 2 seconds for the way, 1 second gives 5. At 2.1
        // seconds it gives 10, which is behind the last index, 9, so that handleEnd wraps or turns
        // it.
        int span = end() - paddingLR.left, gone = int(timer / whole * float(span));
        // On the way back it sets out from the last character, not from behind it, where it would turn again.
        _index = increment > 0 ? paddingLR.left + gone : end() - 1 - gone;
        if (timer > whole) timer -= whole;
    } else if (timer > interval) {
        _index += increment;
        timer -= interval;
    }
}

void SdfTextCharacterScrollingMaskEffectBinder::applyWindow() {
    handleEnd(_index, paddingLR.left, paddingLR.left, end() - 1);
    if (!myText) return;
    myText->letters().firstVisibleCharacter = _index;
    myText->letters().maxVisibleCharacters = visibleCharacter;
}

// ---- the dots

void SdfTextLoadingDotEffectBinder::fields(FieldList& f) {
    SteppedTextEffect::fields(f);
    f("characterOffset", characterOffset);
}

void SdfTextLoadingDotEffectBinder::onActivated() {
    SteppedTextEffect::onActivated();
    _currentOffset = characterOffset;
}

void SdfTextLoadingDotEffectBinder::onFrame() {
    countFrame();
    if (timer > interval) {
        // Fewer are hidden with each step forward: an offset of 3 goes to 2, 1, 0 and then -1,
        // which Loop sets to 3 again.
        _currentOffset -= increment;
        handleEnd(_currentOffset, characterOffset, 0, characterOffset);
        timer -= interval;
    }
    if (myText) myText->letters().maxVisibleCharacters = myText->characterCount() - _currentOffset;
}

// ---- materials

void ViewStatefulSdfTextMaterialBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("mySdfText", mySdfText)("materials", materials);
}

void ViewStatefulSdfTextMaterialBinder::onCreated() {
    takeOwn(mySdfText);
    ViewStatefulBase::onCreated();
}

void ViewStatefulSdfTextMaterialBinder::doChangeState(const std::string& state) {
    // A load for the state before must not come in late and replace this look.
    _pending.clear();
    auto* suffix = lookOf(state);
    if (!suffix || suffix->empty()) return mySdfText->setSharedMaterial(nullptr);
    Ptr<Font> font = mySdfText->letters().style.font;
    // A font named "Title" and the suffix " Gold" ask for "Title Gold". If that fails, the text
    // keeps the material it has.
    _pending.setFuture(
        FontManager::loadMaterialAsync((font ? font : Font::main())->name + *suffix),
        [this](const Ptr<Material>& material) { mySdfText->setSharedMaterial(material); },
        [](const std::exception_ptr&) {});  // the font manager has logged it
}

}
