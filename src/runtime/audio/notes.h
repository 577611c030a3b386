#pragma once
// Reads the notes of a recipe; recipe.h tells how they are written.
#include <string>
#include <vector>

namespace runtime {

struct Note {
    int step;    // when it begins
    int length;  // in steps
    int pitch;   // in semitones; A4 is 69
    float volume;
};

struct Melody {
    std::vector<Note> notes;
    int steps = 0;
};

// Throws FormatException.
Melody readNotes(const std::vector<std::string>& lines);

}
