#pragma once
// Pictures that a worker renders, since they take too long for a frame.
#include <functional>

#include "runtime/draw/texture.h"

namespace runtime {

struct Art;

// `deliver` is called on the main thread, in a later frame, and must keep the art alive. Nothing happens
// while a picture of the same art is under way: who still wants another one afterwards asks again.
void commission(const Art& art, float scale, std::function<void(Pixels)> deliver);

}
