/*
 * Shows a text letter by letter in two ways. One binder sets longer and longer beginnings of it,
 * and ignores the onChangeText that this brings back; the other sets the whole text once and
 * raises the number of visible characters. The first ends by switching itself off in onFrame,
 * whereupon onDeactivated calls instantFinish, which reports the end. A new text switches it on
 * again.
 */
#include "ui/text/effects/typewriter.h"

#include "runtime/time/time.h"

namespace Tavik {

void ViewTypeWriterBinderBase::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("charsPerSecond", charsPerSecond)("useUnscaledTime", useUnscaledTime);
    f("canChangeSpeed", canChangeSpeed)("canChangeDuration", canChangeDuration);
    f("animationEndCallback", animationEndCallback);
}

void ViewTypeWriterBinderBase::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("text", &ViewTypeWriterBinderBase::changeText);
    monitor("typewriterInstant", &ViewTypeWriterBinderBase::instantFinish);
    if (canChangeSpeed) monitor("typewriterSpeed", &ViewTypeWriterBinderBase::changeSpeed);
    if (canChangeDuration) monitor("typewriterDuration", &ViewTypeWriterBinderBase::changeDuration);
}

void ViewTypeWriterBinderBase::changeDuration(float seconds) {
    constexpr float FASTEST = 100'000;
    // Rounded up: 10 letters in 3 seconds give 4 a second. It counts the text that is already set,
    // so a new text has to come before its duration.
    charsPerSecond = int(seconds > 0 ? std::min(std::ceil(float(length()) / seconds), FASTEST) : FASTEST);
}

void ViewTypeWriterBinderBase::reportEnd() {
    if (animationEndCallback) call("animationEndCallback");
}

// ---- by writing

void ViewTypeWriterBinder::fields(FieldList& f) {
    ViewTypeWriterBinderBase::fields(f);
    f("endOfLineDelay", endOfLineDelay)("myText", myText);
}

void ViewTypeWriterBinder::onChangeText(const std::string& text) {
    if (!_isPerforming) changeText(text);
}

void ViewTypeWriterBinder::changeText(const std::string& text) {
    setEnabled(true);
    _fullText = text;
    _cursor = 0;
    _nextCharTime = now();
    _isFinished = false;
    writeUpToCursor();
}

void ViewTypeWriterBinder::instantFinish(const std::string& text) {
    _fullText = text;
    _cursor = text.size();
    // onDeactivated checks this, so that an end reported here is not told again when the binder
    // goes off.
    _isFinished = true;
    writeUpToCursor();
    reportEnd();
}

void ViewTypeWriterBinder::onFrame() {
    if (_cursor >= _fullText.size()) return setEnabled(false);
    // The length is given because the null character in front would otherwise end the string.
    constexpr std::string_view PAUSES{"\0\n!.?", 5};
    while (_cursor < _fullText.size() && now() >= _nextCharTime) {
        std::string_view rest = std::string_view(_fullText).substr(_cursor);
        bool rests = PAUSES.find(rest.front()) != PAUSES.npos;
        // Added to the time that was due and not to now(), so that a long frame catches up with
        // several letters. At 40 a second a letter takes 0.025 seconds, and a full stop with a
        // delay of 4 takes 0.1.
        _nextCharTime += secondsPerChar() * (rests ? endOfLineDelay.value_or(1) : 1);
        Font::takeCharacter(rest);
        // Moved by whole characters, so that the beginning that is written never ends inside one
        // of several bytes.
        _cursor = _fullText.size() - rest.size();
        writeUpToCursor();
    }
}

void ViewTypeWriterBinder::onDeactivated() {
    if (!_isFinished) instantFinish(_fullText);
}

int ViewTypeWriterBinder::length() const {
    int count = 0;
    for (std::string_view rest = _fullText; !rest.empty(); ++count) Font::takeCharacter(rest);
    return count;
}

double ViewTypeWriterBinder::now() const { return useUnscaledTime ? Time::unscaledTime() : Time::time(); }

void ViewTypeWriterBinder::writeUpToCursor() {
    if (!myText) return;
    _isPerforming = true;
    ScopeGuard done([this] { _isPerforming = false; });
    myText->setText(_fullText.substr(0, _cursor));
}

// ---- by uncovering

void ViewSdfTextTypeWriterBinder::fields(FieldList& f) {
    ViewTypeWriterBinderBase::fields(f);
    f("myText", myText);
}

void ViewSdfTextTypeWriterBinder::onChangeText(const std::string&) {
    myText->letters().maxVisibleCharacters = 0;
    _timer = 0;
}

void ViewSdfTextTypeWriterBinder::instantFinish(const std::string& text) {
    // The text comes first, since setting it runs onChangeText, which hides all the letters.
    myText->setText(text);
    myText->letters().maxVisibleCharacters = runtime::Text::ALL;
    reportEnd();
}

void ViewSdfTextTypeWriterBinder::onFrame() {
    int& visible = myText->letters().maxVisibleCharacters;
    int all = length();
    if (visible >= all) return;
    _timer += useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    // What is left of the time counts for the next frame: 0.06 seconds at 40 a second uncover two
    // letters and leave 0.01.
    for (; _timer > secondsPerChar() && visible < all; _timer -= secondsPerChar()) ++visible;
}

}
