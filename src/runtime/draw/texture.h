#pragma once
// Pictures in memory and on the graphics device.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "basics/clearmemory.h"
#include "basics/ptr.h"
#include "runtime/vector.h"

namespace runtime {

// Rows from the top; a pixel is 0xAARRGGBB, its colour not multiplied by its alpha.
struct Pixels {
    int width = 0, height = 0;
    ClearMemory<std::uint32_t> data;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), data(std::size_t(width) * height) {}
    std::uint32_t& at(int x, int y) { return data[std::size_t(y) * width + x]; }
    std::uint32_t at(int x, int y) const { return data[std::size_t(y) * width + x]; }
    void copyFrom(const Pixels& other, int x, int y);
    void savePng(const std::string& file) const;  // throws when it cannot be written
};

// What the device draws from, or what a camera draws into. It reaches the device when it is first drawn.
class Texture {
public:
    explicit Texture(Pixels pixels);
    // A clear one, to be filled from the top: the device gets only the rows down to the last one written.
    Texture(int width, int height);
    static Ptr<Texture> target(int width, int height);  // for Camera::target
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return _pixels.width; }
    int height() const { return _pixels.height; }
    Vec2 size() const { return {float(width()), float(height())}; }

    // Puts pixels into a part of it.
    void write(const Pixels& part, int x, int y);
    const Pixels& pixels() const { return _pixels; }  // without what a graphics card drew into it

private:
    friend class Graphics;
    Pixels _pixels;
    int _filled;  // rows from the top that may show something
    bool _target = false;
    struct OnDevice;
    std::unique_ptr<OnDevice> _device;  // graphics.cpp
};

}
