#pragma once
// Finds what lies in a rectangle of an endless grid. Each element is kept in the cell that holds its centre.
//
//   GridQuadTree<Chunk> tree({20, 20});
//   tree.insertElement(chunk);
//   tree.queryRectangle(view, found);
//
// The tree is a square of 2^layer cells around the origin, and doubles whenever an element lies outside.
// Every node is such a tree; children are numbered lower left, lower right, upper left, upper right.
#include <array>

#include "battle/map/chunkposition.h"

namespace Tavik {

struct IQuadTreeElement {
    virtual ~IQuadTreeElement() = default;
    virtual Rect bounds() const = 0;
    virtual void clear() = 0;  // the tree is being cleared
};

template <std::derived_from<IQuadTreeElement> T> class GridQuadTree {
public:
    static constexpr int ChildCount = 4;

    explicit GridQuadTree(Vec2 gridSize = {}) : _gridSize(gridSize) {}

    int layer() const { return _layer; }  // 0: a single cell
    Vec2 gridSize() const { return _gridSize; }
    const Rect& bounds() const { return _bounds; }
    ChunkPosition getChunkPositionFromWorldPosition(Vec2 position) const {
        return ChunkPosition::of(position, _gridSize);
    }

    // An element that is there already stays there once. One that no tree can reach is not kept.
    void insertElement(const Ptr<T>& element) {
        Vec2 center = element->bounds().center();
        if (_isRoot) extendBoundsToInclude(center);
        if (!_bounds.contains(center)) return;
        if (_layer > 0) return getChildAtOffset(center - _bounds.center()).insertElement(element);
        if (std::ranges::find(_elements, element) == _elements.end()) _elements.push_back(element);
    }

    // Appends every element that overlaps the rectangle; to touch it is not enough.
    void queryRectangle(const Rect& rect, List<Ptr<T>>& addTo) const {
        if (!_bounds.overlaps(rect)) return;
        for (auto& element : _elements)
            if (element->bounds().overlaps(rect)) addTo.push_back(element);
        for (auto& child : _children)
            if (child) child->queryRectangle(rect, addTo);
    }

    // Clears and drops every element. The tree can be filled anew.
    void clearQuadtree() {
        _layer = 0;
        _bounds = {};
        clearElementsInQuadtree();
        for (auto& child : std::exchange(_children, {}))
            if (child) child->clearQuadtree();
    }
    void clearElementsInQuadtree() {  // of this node alone
        for (auto& element : std::exchange(_elements, {})) element->clear();
    }

    // ---- How it grows

    void extendBoundsToInclude(Vec2 maxOffset) {
        constexpr int MOST_LAYERS = 24;  // beyond that a float no longer tells two cells apart
        auto squareOf = [&](int layer) { return Rect::around({}, _gridSize * float(1 << layer)); };
        if (!squareOf(MOST_LAYERS).contains(maxOffset)) return;
        while (!_bounds.contains(maxOffset)) {
            _bounds = squareOf(_layer + 1);
            splitIntoSmallerQuadTrees();
        }
    }

    // Puts a layer between this node, whose bounds have doubled, and its children, which keep their places.
    void splitIntoSmallerQuadTrees() {
        ++_layer;
        auto old = std::exchange(_children, {});
        createChildQuadtree(_bounds.size() / 2);
        for (int i = 0; i < ChildCount; ++i) _children[i]->_children[ChildCount - 1 - i] = std::move(old[i]);
    }

    // The child that lies in that direction from the centre; made when it is missing.
    GridQuadTree& getChildAtOffset(Vec2 offset) {
        int index = (offset.x >= 0 ? RIGHT : 0) | (offset.y >= 0 ? UPPER : 0);
        if (!_children[index]) _children[index] = createChildQuadtree(index, _bounds.size() / 2, _layer - 1);
        return *_children[index];
    }

    std::unique_ptr<GridQuadTree> createChildQuadtree(int index, Vec2 size, int childLayer) const {
        if (index < 0 || index >= ChildCount) throw ArgumentOutOfRangeException("index");
        auto child = std::make_unique<GridQuadTree>(_gridSize);
        Vec2 corner = _bounds.min() + Vec2{index & RIGHT ? size.x : 0, index & UPPER ? size.y : 0};
        child->_bounds = {corner.x, corner.y, size.x, size.y};
        child->_layer = childLayer;
        child->_isRoot = false;
        return child;
    }
    void createChildQuadtree(Vec2 size) {  // replaces all four
        for (int i = 0; i < ChildCount; ++i) _children[i] = createChildQuadtree(i, size, _layer - 1);
    }

private:
    static constexpr int RIGHT = 1, UPPER = 2;  // the bits of a child's number

    Vec2 _gridSize;
    Rect _bounds;
    int _layer = 0;
    bool _isRoot = true;
    List<Ptr<T>> _elements;  // of a single cell only
    std::array<std::unique_ptr<GridQuadTree>, ChildCount> _children;
};

}
