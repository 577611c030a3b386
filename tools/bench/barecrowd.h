#pragma once
// The yardstick of the benchmarks: units that press towards the middle of the screen, moved by Box2D alone
// and drawn by SDL alone, with one world, one texture and one call.
#include <array>
#include <memory>

#include "basics/ptr.h"
#include "runtime/vector.h"

namespace runtime {
class SpriteAtlas;
}

namespace bench {

using runtime::Ptr, runtime::SpriteAtlas, runtime::Vec2;

constexpr float STEP = 0.02f, RADIUS = 0.5f;
constexpr int WIDTH = 720, HEIGHT = 1280, SIZE = 56;  // pixels of the screen and of a unit
inline constexpr std::array GLYPHS = {"🦇", "👻", "🐺", "🕷️", "🐍", "🦂", "🐙", "👹"};

Ptr<SpriteAtlas> makeAtlas();  // of the GLYPHS
Vec2 startOf(int unit, int count);
Vec2 pull(Vec2 at);           // all towards the middle, so that they go on touching
float halfHeight(int count);  // of a view that shows them all

class BareCrowd {
public:
    BareCrowd(int count, SpriteAtlas& atlas);
    ~BareCrowd();
    void step();
    void draw();

private:
    class Units;
    std::unique_ptr<Units> _units;
};

}
