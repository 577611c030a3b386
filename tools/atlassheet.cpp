// Saves a contact sheet of each atlas, to see whether its pictures read: every sprite at 96 and at 48 pixels
// with its name beneath. Tells what they cost, too.
//
//   atlassheet sheets assets/Atlas/*.atlas.json     # writes sheets/ATLAS_CommonIcon.png and so on
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "runtime/draw/art/glyphs.h"
#include "runtime/draw/sprite.h"
#include "runtime/packages.h"
#include "runtime/store/files.h"

using namespace runtime;

namespace {

constexpr int LARGE = 96, SMALL = 48, GAP = 8, COLUMNS = 8;
// A cell is 96 + 48 + 24 = 168 wide, with a gap before, between and after the two pictures. The 28
// below the large one hold the name.
constexpr int CELL_WIDTH = LARGE + SMALL + 3 * GAP, CELL_HEIGHT = LARGE + 28;
constexpr std::uint32_t GROUND = 0xFF4A5A52;  // about as light as the game's panels and meadows

// Lays a picture over the sheet by its alpha. Nothing is clipped here, so the picture has to fit
// at that place.
void paint(Pixels& sheet, const Pixels& picture, int left, int top) {
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            auto from = picture.at(x, y);
            auto& to = sheet.at(left + x, top + y);
            // The mix starts with 255, which three shifts of 8 bits move up to the alpha, so the
            // result is opaque. White at alpha 128 over a ground of 74 gives (255 * 128 + 74 *
            // 127) / 255 = 164.
            std::uint32_t alpha = from >> 24, mixed = 0xFF;
            for (int shift : {16, 8, 0})
                mixed =
                    mixed << 8 | ((from >> shift & 255) * alpha + (to >> shift & 255) * (255 - alpha)) / 255;
            to = mixed;
        }
}

Pixels nameOf(const Sprite& sprite) {
    Pixels name;
    // Tries sizes from 13 down to 6 and stops at the first that fits into 160 pixels. A name that
    // is too wide even at 6 is returned as it is.
    for (int letters = 13; letters > 5 && (!name.width || name.width > CELL_WIDTH - GAP); --letters)
        name = glyphPixels(sprite.name(), letters);
    return name;
}

Pixels sheetOf(SpriteAtlas& atlas) {
    // Rounds up, so nine sprites take two rows. An empty atlas still gets one, so that the sheet
    // has a height.
    int rows = (atlas.count() + COLUMNS - 1) / COLUMNS, cell = 0;
    Pixels sheet(COLUMNS * CELL_WIDTH, std::max(rows, 1) * CELL_HEIGHT);
    std::fill(sheet.data.begin(), sheet.data.end(), GROUND);
    for (auto& sprite : atlas.sprites()) {
        int left = cell % COLUMNS * CELL_WIDTH + GAP, top = cell / COLUMNS * CELL_HEIGHT + GAP;
        Rect rect = sprite->rect();
        for (int side : {LARGE, SMALL}) {
            // Scales the longer side to the wanted size and keeps the shape: 200 by 100 becomes 96
            // by 48.
            paint(sheet, sprite->render(float(side) / std::max(rect.width, rect.height)), left, top);
            left += side + GAP;
        }
        // The two pictures have moved left on by 96 + 8 + 48 + 8 = 160, and this takes the same
        // 160 off again, so the name starts beneath the large one.
        paint(sheet, nameOf(*sprite), left - CELL_WIDTH + GAP, top + LARGE + 3);
        ++cell;
    }
    return sheet;
}

}

int main(int count, char** arguments) try {
    if (count < 3) {
        std::puts("atlassheet FOLDER ATLAS_FILE...");
        return 2;
    }
    registerRuntime();
    std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    double allTime = 0, allSize = 0;
    for (int i = 2; i < count; ++i) {
        std::filesystem::path file = arguments[i];
        auto start = std::chrono::steady_clock::now();
        auto atlas = SpriteAtlas::parse(readFile(file), file.string(), file.parent_path());
        atlas->renderAhead(1);
        // The clock stops before the sheet is drawn, so the time covers reading, parsing and
        // rendering ahead only.
        std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        double size = 0;
        // Four bytes for each pixel at the sprite's own size, in KB: 256 by 256 makes 256.
        for (auto& sprite : atlas->sprites()) size += sprite->rect().width * sprite->rect().height * 4 / 1024;
        std::printf("%-56s %4d sprites %7.0f ms %7.0f KB\n", file.c_str(), atlas->count(), time.count(),
                    size);
        allTime += time.count(), allSize += size;
        // The first stem drops .json and the second .atlas. An atlas without sprites is listed
        // above but gets no sheet.
        if (atlas->count()) sheetOf(*atlas).savePng(folder / file.stem().stem().concat(".png"));
    }
    std::printf("%-56s %12s %7.0f ms %7.0f KB\n", "together", "", allTime, allSize);
    return 0;
} catch (const std::exception& e) {
    // The try spans all of main, so the first file that throws ends the run, and those after it
    // are not done.
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
}
