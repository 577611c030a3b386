/*
 * Reads melodies written as words into notes with start, length and pitch. Words first cuts the
 * text up and writes out the bracketed repeats, so readNotes sees a flat list in which one word is
 * one step. There a word adds a note or chord, lengthens the last one or is a rest. What fits none
 * of these ends in a FormatException.
 */
#include "runtime/audio/notes.h"

#include <algorithm>

#include "basics/error.h"
#include "basics/json.h"
#include "basics/text.h"

namespace runtime {

namespace {

constexpr std::size_t MAX_STEPS = 20'000;

[[noreturn]] void fail(std::string_view word) {
    throw FormatException("\"" + std::string(word) + "\" is no note");
}

// The words of the text one by one, with all repeats written out.
class Words {
public:
    explicit Words(std::string_view text) : _text(text) {}

    std::vector<std::string_view> readAll() {
        auto words = readGroup(0);
        if (!_text.empty()) fail(_text);  // a bracket that nothing opened
        return words;
    }

private:
    // Up to the bracket that ends the group, or the end of the text.
    std::vector<std::string_view> readGroup(int depth) {
        if (depth > MAX_NESTING) throw FormatException("notes in too many brackets");
        std::vector<std::string_view> words;
        while (skipBlanks(), !_text.empty() && _text.front() != ')') {
            if (_text.front() != '(') {
                words.push_back(take(_text.find_first_of(" ()")));
                continue;
            }
            take(1);
            auto group = readGroup(depth + 1);
            if (_text.empty()) fail("(");
            take(1);
            auto word = take(_text.find_first_of(" ()"));
            // "(A4 B4)x3" gives six words. With nothing after the bracket the group stands once;
            // "x0" or a word without the x comes out as 0 and fails.
            auto times = word.empty() ? 1 : word[0] == 'x' ? parseNumber<int>(word.substr(1)).value_or(0) : 0;
            if (times < 1) fail(word);
            // Checked before the copies are made, since nested repeats multiply: one note in four
            // levels of x100 would be a hundred million words.
            if (group.size() * times + words.size() > MAX_STEPS) fail("more than 20,000 steps");
            while (times-- > 0) words.insert(words.end(), group.begin(), group.end());
        }
        return words;
    }
    // Where only blanks are left, the search gives npos, and min turns that into the whole rest.
    void skipBlanks() { _text.remove_prefix(std::min(_text.find_first_not_of(" |"), _text.size())); }
    std::string_view take(std::size_t length) {
        auto part = _text.substr(0, length);
        _text.remove_prefix(part.size());
        return part;
    }

    std::string_view _text;
};

int readPitch(std::string_view note) {
    constexpr int SEMITONES[] = {9, 11, 0, 2, 4, 5, 7};  // A to G
    std::string_view rest = note;
    if (rest.empty() || rest[0] < 'A' || rest[0] > 'G') fail(note);
    int pitch = SEMITONES[rest[0] - 'A'];
    rest.remove_prefix(1);
    if (rest.starts_with('#')) ++pitch, rest.remove_prefix(1);
    if (rest.starts_with('b')) --pitch, rest.remove_prefix(1);
    if (rest.size() != 1 || rest[0] < '0' || rest[0] > '9') fail(note);
    // C4 gives 0 + 12 * 5 = 60, A4 gives 9 + 60 = 69, and Bb3 gives 11 - 1 + 48 = 58.
    return pitch + 12 * (rest[0] - '0' + 1);
}

}

Melody readNotes(const std::vector<std::string>& lines) {
    Melody melody;
    std::string text = joinText(lines, " ");
    std::size_t sounding = 0;  // how many of the last notes '-' makes longer
    for (auto word : Words(text).readAll()) {
        int step = melody.steps++;
        if (word == ".") {
            sounding = 0;
        } else if (word == "-") {
            // After "C4+E4" sounding is 2, so two '-' make both notes 3 steps long. After a rest
            // it is 0, and '-' only passes a step.
            for (auto i = melody.notes.size() - sounding; i < melody.notes.size(); ++i)
                ++melody.notes[i].length;
        } else {
            bool loud = word.ends_with('!');
            if (loud) word.remove_suffix(1);
            auto chord = splitText(word, '+');
            for (auto& note : chord) melody.notes.push_back({step, 1, readPitch(note), loud ? 1.5f : 1.0f});
            sounding = chord.size();
        }
    }
    if (melody.notes.empty()) throw FormatException("a track without notes");
    return melody;
}

}
