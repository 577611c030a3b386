#pragma once
// Sounds and music are written as text and rendered when they are loaded.
//
// A file lists tracks that sound together. Each is one instrument with its notes; one note makes a sound
// effect, some lines of them a tune:
//
//   {
//     "step": 0.2,                       // seconds that each note takes
//     "loop": true,                      // what still rings at the end goes on at the begin
//     "volume": 0.5,                     // the loudest point of the whole, 0 to 1
//     "tracks": [
//       {"wave": "triangle", "decay": 0.4, "notes": ["C4 E4 G4 C5  (A3 E4)x2", "F3+A3+C4 - - ."]},
//       {"wave": "noise", "decay": 0.08, "volume": 0.3, "notes": ["(. . C7 .)x3"]}
//     ]
//   }
//
// Notes    C4  F#3  Bb5     a note; C4 is the middle C, A4 has 440 Hz
//          C4+E4+G4         several at once
//          C4!              half as loud again
//          -                the note before it goes on
//          .                silence
//          (C4 E4)x3        three times; may lie in one another
//          |                means nothing; for the eye
//
// Instrument (seconds, semitones, Hz; what is left out is 0)
//   wave       sine, triangle, square, saw, bell, noise (the note sets how bright it hisses)
//   volume     1 where nothing is said
//   at         starts the whole track so much later
//   attack     until the note has its full strength
//   decay      from there down to `sustain`
//   sustain    0 to 1: what stays as long as the note is held. With 0 it rings out by its decay instead.
//   release    from the end of the note to silence
//   slide      how far the pitch goes during the decay, up or down
//   vibrato    how far the pitch sways
//   detune     a second voice so much higher: wide and warm at 0.1
//   tone       takes away what is brighter than this
//
// The whole may also have an echo: "echo" is how loud each repeat is beside the one before, "echoTime" its
// distance.
#include <string_view>

#include "basics/fields.h"
#include "basics/ptr.h"
#include "runtime/audio/clip.h"

namespace runtime {

enum class Wave { Sine, Triangle, Square, Saw, Bell, Noise };
constexpr auto namesOf(Wave) {
    return nameTable<Wave>({{"sine", Wave::Sine},
                            {"triangle", Wave::Triangle},
                            {"square", Wave::Square},
                            {"saw", Wave::Saw},
                            {"bell", Wave::Bell},
                            {"noise", Wave::Noise}});
}

struct SoundTrack {
    Wave wave = Wave::Sine;
    float volume = 1, at = 0;
    float attack = 0, decay = 0, sustain = 0, release = 0;
    float slide = 0, vibrato = 0, detune = 0, tone = 0;
    std::vector<std::string> notes;
    void fields(FieldList& f);
};

struct SoundRecipe {
    float step = 0.5f, volume = 0.8f;
    bool loop = false;
    float echo = 0, echoTime = 0.25f;
    std::vector<SoundTrack> tracks;
    void fields(FieldList& f);
};

// Throws FormatException for notes and numbers that make no sound.
Ptr<AudioClip> renderSound(const SoundRecipe& recipe, std::string name);

}
