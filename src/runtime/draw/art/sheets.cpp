#include "runtime/draw/art/sheets.h"

#include <sys/mman.h>

#include <algorithm>
#include <utility>

#include "runtime/device/workers.h"
#include "runtime/draw/output/graphics.h"

namespace runtime {

namespace {

// A sheet is filled in shelves: rows of pictures that are about equally high. Each picture has an empty rim
// of one pixel, so that stretched neighbours do not shine into each other.
struct Shelf {
    int y, height, used;
};
struct Sheet {
    Ptr<Texture> texture;
    std::vector<Shelf> shelves;
    int used = 0;   // rows from the top
    int ready = 0;  // rows whose memory has been asked for

    // The system may take longer to hand over fresh memory than a frame has time. So a worker has it done for
    // rows that will be written soon; that changes nothing in them.
    void prepareRows() {
        constexpr int AHEAD = 512;
        if (ready >= std::min(used + AHEAD, texture->height())) return;
        int from = std::exchange(ready, std::min(used + 2 * AHEAD, texture->height()));
        const Pixels& pixels = texture->pixels();
        auto address = reinterpret_cast<std::uintptr_t>(pixels.data.data());
        std::size_t row = sizeof(std::uint32_t) * pixels.width, page = 4096;
        auto begin = (address + from * row) / page * page, end = address + ready * row;
        Workers::run([=] { madvise(reinterpret_cast<void*>(begin), end - begin, MADV_POPULATE_WRITE); });
    }

    bool find(int width, int height, int& x, int& y) {
        for (auto& shelf : shelves)
            if (height <= shelf.height && height * 4 >= shelf.height * 3 &&
                shelf.used + width <= texture->width()) {
                x = shelf.used, y = shelf.y;
                shelf.used += width;
                return true;
            }
        if (used + height > texture->height() || 1 + width > texture->width()) return false;
        shelves.push_back({used, height, 1 + width});  // the sheet's own edge stays free
        x = 1, y = used;
        used += height;
        return true;
    }
};

std::vector<Sheet>& sheets() {
    static auto& all = *new std::vector<Sheet>;
    return all;
}

Pixels withRim(const Pixels& pixels) {
    Pixels out(pixels.width + 2, pixels.height + 2);
    for (int y = 0; y < out.height; ++y)
        for (int x = 0; x < out.width; ++x) {
            int u = std::clamp(x - 1, 0, pixels.width - 1), v = std::clamp(y - 1, 0, pixels.height - 1);
            bool inside = u == x - 1 && v == y - 1;
            out.at(x, y) = pixels.at(u, v) & (inside ? ~0u : 0xFFFFFFu);
        }
    return out;
}

int pixelsOfAll() {
    int sum = 0;
    for (auto& sheet : sheets()) sum += sheet.texture->width() * sheet.texture->height();
    return sum;
}

int mostPixels() {
    constexpr float USUAL_HEIGHT = 1280, MOST_TIMES = 3;
    float larger = Graphics::size().y / USUAL_HEIGHT;
    return int(Sheets::MOST_PIXELS * std::clamp(larger * larger, 1.0f, MOST_TIMES));
}

constexpr int SPOT = 4;  // the white one in each sheet's corner

Sheet& addSheet(int width, int height) {
    // Rows that lie a power of two apart all compete for the same few places in the processor's cache.
    constexpr int SKEW = 16;
    Pixels spot(SPOT, SPOT);
    std::ranges::fill(spot.data, ~0u);
    auto texture = makePtr<Texture>(width + SKEW, std::min(height, Graphics::longestSide()));
    texture->write(spot, 0, 0);
    sheets().push_back({std::move(texture), {{0, SPOT + 1, SPOT + 1}}, SPOT + 1});
    return sheets().back();
}

}

Rect Picture::uv() const {
    if (!texture) return {};
    Vec2 size = texture->size();
    return {float(x) / size.x, float(y) / size.y, float(width) / size.x, float(height) / size.y};
}

Pixels Picture::pixels() const {
    Pixels out(width, height);
    for (int row = 0; row < height; ++row)
        std::copy_n(&texture->pixels().data[std::size_t(y + row) * texture->width() + x], width,
                    &out.at(0, row));
    return out;
}

Picture Sheets::place(const Pixels& pixels) {
    if (!pixels.width) return {nullptr, 0, 0, 0, 0, rounds};
    int width = pixels.width + 2, height = pixels.height + 2, x = 0, y = 0;
    Sheet* sheet = nullptr;
    for (auto& s : sheets())
        if (s.find(width, height, x, y)) {
            sheet = &s;
            break;
        }
    if (!sheet) {
        // What is larger than a sheet gets one of its own.
        bool fits = width < WIDTH && height + SPOT < HEIGHT;
        int sheetWidth = fits ? WIDTH : width + 1, sheetHeight = fits ? HEIGHT : height + SPOT + 1;
        if (pixelsOfAll() + sheetWidth * sheetHeight > mostPixels()) empty();
        sheet = &addSheet(sheetWidth, sheetHeight);
        sheet->find(width, height, x, y);
    }
    sheet->texture->write(withRim(pixels), x, y);
    sheet->prepareRows();
    return {sheet->texture.get(), x + 1, y + 1, pixels.width, pixels.height, rounds};
}

Picture Sheets::white(const Texture* preferred) {
    if (sheets().empty()) addSheet(WIDTH, HEIGHT);
    Texture* texture = sheets().front().texture.get();
    for (auto& s : sheets())
        if (s.texture.get() == preferred) texture = s.texture.get();
    return {texture, SPOT / 2, SPOT / 2, 0, 0, rounds};  // a single point
}

void Sheets::empty() {
    ++rounds;
    sheets().clear();
}

int Sheets::count() { return static_cast<int>(sheets().size()); }

}
