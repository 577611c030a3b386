/*
 * Splits each new text into its numbers and redraws the label frame by frame until they have
 * reached their values. onChangeText pairs new numbers with old ones by position and sets where
 * each begins; onFrame moves one shared progress towards 1, and showAt writes the text for it.
 * Progress 1 means at rest: the final text is then shown letter for letter, and `from` plays no
 * part.
 */
#include "ui/text/effects/countingnumbers.h"

#include <algorithm>
#include <cmath>

#include "core/text/localnumber.h"
#include "core/text/numberextension.h"
#include "runtime/time/time.h"

namespace Tavik {

// A panel is filled in the frame in which it appears, or in the next.
constexpr int FRAMES_TO_APPEAR = 2;

// ---- one number

static bool isDigit(char letter) { return letter >= '0' && letter <= '9'; }

auto CountingNumbers::numbersIn(const std::string& text) -> std::vector<Number> {
    constexpr std::string_view SUFFIXES = "KMB";
    // Reading at text.size() is allowed and gives a null character, which is no digit, so this and
    // the look-aheads below stop at the end of the text.
    auto endOfDigits = [&](std::size_t at) {
        while (isDigit(text[at])) ++at;
        return at;
    };
    const std::string& decimalMark = numberMarks().decimal;
    std::vector<Number> numbers;
    for (std::size_t at = 0; at < text.size();) {
        if (!isDigit(text[at])) {
            // Markup is jumped over. A '<' that is never closed gives npos, which ends the loop.
            at = text[at] == '<' ? text.find('>', at) : at + 1;
            continue;
        }
        Number number{.begin = at, .end = endOfDigits(at)};
        // Only a leading zero fixes the width: "007" keeps three digits all the way, while a count
        // up to "120" may pass through "99".
        if (text[at] == '0') number.wholeDigits = int(number.end - at);
        std::string digits = text.substr(at, number.end - at);
        if (auto decimals = number.end + decimalMark.size();
            text.compare(number.end, decimalMark.size(), decimalMark) == 0 && isDigit(text[decimals])) {
            number.end = endOfDigits(decimals);
            number.decimals = int(number.end - decimals);
            digits += "." + text.substr(decimals, number.decimals);
        }
        number.to = parseNumber<double>(digits).value_or(0);
        if (auto suffix = SUFFIXES.find(text[number.end]); suffix != SUFFIXES.npos) {
            // K is at index 0, so "12.35K" becomes 12.35 * 1000 = 12350; M multiplies by 1000
            // twice, and B three times.
            number.to *= std::pow(1000.0, suffix + 1);
            number.isShortened = true;
            ++number.end;
        }
        numbers.push_back(number);
        at = number.end;
    }
    return numbers;
}

// Fast at first, so that a tap is answered at once, and slow enough at the end to be read.
double CountingNumbers::Number::valueAt(float progress) const {
    return std::lerp(from, to, 1 - std::pow(1.0 - progress, 3));
}

std::string CountingNumbers::Number::textAt(float progress) const {
    double value = valueAt(progress);
    if (isShortened) return NumberExtension::toDisplayString(std::int64_t(std::llround(value)));
    std::string pattern(std::max(wholeDigits, 1), '0');
    if (decimals > 0) pattern += "." + std::string(decimals, '0');
    return localNumber(formatNumber(value, pattern));
}

// ---- the label

void CountingNumbers::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("seconds", seconds);
}

void CountingNumbers::onCreated() {
    _label = object().get<ZephTextBase>();
    if (!_label) setEnabled(false);
}

void CountingNumbers::onActivated() { _framesShown = 0; }

void CountingNumbers::onDeactivated() {
    _framesShown = 0;
    // No frames come while it is off, so a count under way is ended here and the label is left
    // with its final text.
    if (isCounting()) showAt(1);
}

void CountingNumbers::onChangeText(const std::string& text) {
    if (text == _finalText) return showAt(_progress);  // the label has just been given all of it again

    auto before = std::exchange(_numbers, numbersIn(text));
    _finalText = text;
    // A count begins only with seconds above 0, since onFrame divides by them.
    if (_framesShown < FRAMES_TO_APPEAR || before.size() != _numbers.size() || seconds <= 0) return showAt(1);
    for (std::size_t index = 0; index < before.size(); ++index) {
        // Sets out from what is on show now: a count from 100 to 200 at progress 0.5 stands at
        // 187.5, and goes on from there to the new value.
        _numbers[index].from = before[index].valueAt(_progress);
        _numbers[index].isShortened |= before[index].isShortened;
    }
    showAt(0);
}

void CountingNumbers::onFrame() {
    _framesShown = std::min(_framesShown + 1, FRAMES_TO_APPEAR);
    if (isCounting()) showAt(std::min(_progress + Time::unscaledDeltaTime() / seconds, 1.0f));
}

void CountingNumbers::showAt(float progress) {
    _progress = progress;
    if (!_label) return;
    std::string text = _finalText;
    // From the last to the first, so that each is still where it was found.
    for (auto number = _numbers.rbegin(); isCounting() && number != _numbers.rend(); ++number)
        if (number->from != number->to)
            text.replace(number->begin, number->end - number->begin, number->textAt(progress));
    _label->letters().text = std::move(text);
}

}
