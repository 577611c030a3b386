/*
 * Checks how points are sorted into numbered chunks and how a quadtree of cells grows, is searched
 * and is emptied. Chunk numbers skip zero, so 1 and -1 are neighbours. The tree spreads evenly
 * about the origin until a new element fits, and a cell counts its own clearing, so that one held
 * twice would show.
 */
#include "battle/map/gridquadtree.h"

#include <gtest/gtest.h>

#include <climits>

using namespace Tavik;

namespace {

struct Cell final : IQuadTreeElement {
    Rect area;
    int cleared = 0;
    explicit Cell(Vec2 center) : area(Rect::around(center, {20, 20})) {}
    Rect bounds() const override { return area; }
    void clear() override { ++cleared; }
};

using Cells = List<Ptr<Cell>>;

Cells within(const GridQuadTree<Cell>& tree, const Rect& area) {
    Cells found;
    tree.queryRectangle(area, found);
    return found;
}

}

TEST(ChunkPosition, HasNoZero) {
    // With chunks 20 wide, 20 still belongs to 1 and -20 already to -2; a coordinate that is
    // infinite or NAN gives INT_MIN.
    const std::pair<float, int> cases[] = {{0, 1},       {20, 1},   {20.5f, 2},          {-0.5f, -1},
                                           {-19.9f, -1}, {-20, -2}, {INFINITY, INT_MIN}, {NAN, INT_MIN}};
    for (auto [x, cell] : cases)
        EXPECT_EQ(ChunkPosition::of({x, 5}, {20, 20}), (ChunkPosition{cell, 1})) << x;
    // Row -2 runs from -20 to -10, hence -15.
    EXPECT_EQ((ChunkPosition{1, -2}.center({20, 10})), (Vec2{10, -15}));
    EXPECT_EQ((ChunkPosition{1, -1}.neighbour(-1, 1)), (ChunkPosition{-1, 1}));
}

TEST(GridQuadTree, GrowsAroundWhatItHolds) {
    GridQuadTree<Cell> tree({20, 20});
    auto first = makePtr<Cell>(Vec2{-30, -30}), second = makePtr<Cell>(Vec2{50, 10});
    tree.insertElement(first);
    EXPECT_EQ(tree.layer(), 2);
    EXPECT_EQ(tree.bounds(), (Rect{-40, -40, 80, 80}));

    tree.insertElement(second);
    tree.insertElement(second);
    tree.insertElement(makePtr<Cell>(Vec2{INFINITY, 0}));
    // The second cell reaches x = 60, so the half width doubles from 40 to 80. Inserting it again
    // adds nothing, and the cell at infinity is left out.
    EXPECT_EQ(tree.bounds(), (Rect{-80, -80, 160, 160}));
    EXPECT_EQ(within(tree, tree.bounds()), (Cells{first, second}));
    EXPECT_EQ(within(tree, {-25, -25, 1, 1}), Cells{first});
    EXPECT_EQ(within(tree, {-20, -40, 60, 60}), Cells{}) << "it only touches them";
    EXPECT_THROW(tree.createChildQuadtree(4, {1, 1}, 0), ArgumentOutOfRangeException);

    tree.clearQuadtree();
    tree.insertElement(second);
    EXPECT_EQ(first->cleared, 1);
    EXPECT_EQ(second->cleared, 1);
    EXPECT_EQ(within(tree, {-100, -100, 200, 200}), Cells{second});
}
