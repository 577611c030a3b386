#pragma once
// Glyphs of the emoji font, and plain words in DejaVu Sans, as pixels.
#include <mutex>
#include <string>

#include "runtime/draw/texture.h"

struct SDL_Surface;

namespace runtime {

// All fonts draw in one place: hold this while using any.
std::mutex& fontLock();

// The text in one line, cut to what it covers. An emoji is as large as the font has it, about 128 pixels;
// everything else is white and set at `letterSize` pixels. What no font knows gives an empty picture and a
// log line.
Pixels glyphPixels(const std::string& text, int letterSize = 128);

// What a font has drawn; the surface is freed. Empty for none.
Pixels takePixels(SDL_Surface* drawn);

}
