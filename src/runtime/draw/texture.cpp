/*
 * Copies pictures into one another and writes them as PNG files through libpng.
 */
#include "runtime/draw/texture.h"

#include <png.h>

#include <algorithm>

#include "basics/error.h"

namespace runtime {

void Pixels::copyFrom(const Pixels& other, int x, int y) {
    // What juts out to the right or below is cut off; x and y must not be negative.
    int wide = std::min(other.width, width - x), high = std::min(other.height, height - y);
    for (int row = 0; row < high; ++row)
        std::copy_n(&other.data[std::size_t(row) * other.width], std::max(wide, 0), &at(x, y + row));
}

void Pixels::savePng(const std::string& file) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_BGRA;  // the bytes of 0xAARRGGBB, lowest first
    // The second 0, the row stride, tells libpng that the rows lie without gaps.
    if (!png_image_write_to_file(&image, file.c_str(), 0, data.data(), 0, nullptr))
        throw InvalidOperationException("Cannot write " + file + ": " + image.message);
}

}
