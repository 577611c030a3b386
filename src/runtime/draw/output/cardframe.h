#pragma once
// All that one frame tells the graphics card, in order. It waits until the frame is shown, since a card need
// not draw what is on the display already.
#include <optional>
#include <vector>

#include "runtime/draw/output/graphics.h"

namespace runtime {

struct CardFrame {
    // One call: triangles that show parts of a texture, or, without one, the target filled with a colour.
    struct Batch {
        Texture* target;  // none: the screen
        Texture* texture;
        Color background;
        Blend blend;
        std::optional<Rect> clip;
        std::size_t firstVertex, firstIndex;
        int vertexCount = 0, indexCount = 0;
        bool operator==(const Batch&) const = default;
    };
    std::vector<Batch> batches;
    std::vector<GraphicsVertex> vertices;
    std::vector<int> indices;  // from the first vertex of their batch

    bool operator==(const CardFrame&) const = default;
    void clear() { batches.clear(), vertices.clear(), indices.clear(); }

    void fill(Texture* target, const Color& color) {
        batches.push_back({target, nullptr, color, {}, {}, vertices.size(), indices.size()});
    }
    void begin(Texture* target, Texture& texture, Blend blend, const std::optional<Rect>& clip) {
        batches.push_back({target, &texture, {}, blend, clip, vertices.size(), indices.size()});
    }
    // Adds to the batch that was begun last.
    void add(std::span<const GraphicsVertex> more, std::span<const int> corners) {
        Batch& batch = batches.back();
        vertices.insert(vertices.end(), more.begin(), more.end());
        for (int corner : corners) indices.push_back(batch.vertexCount + corner);
        batch.vertexCount += int(more.size());
        batch.indexCount += int(corners.size());
    }

    // Whether drawing it once more changes nothing. It may where a texture is drawn over and not filled
    // first.
    bool isRepeatable() const {
        std::vector<Texture*> filled{nullptr};  // the screen always is
        for (auto& batch : batches) {
            if (!batch.texture) filled.push_back(batch.target);
            if (std::ranges::find(filled, batch.target) == filled.end()) return false;
        }
        return true;
    }
};

}
