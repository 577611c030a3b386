/*
 * Registers the game and checks that its named layers exist, and that monsters collide with walls
 * and with each other while ghosts and walls do not collide.
 */
#include "client/packages.h"

#include <gtest/gtest.h>

#include "runtime/physics/physics.h"

TEST(Packages, NameTheLayersOfTheBattlefield) {
    Tavik::registerGame();
    for (auto* name : {"Default", "Monster", "Ghost", "Character", "Interactable", "UI", "Wall"})
        EXPECT_GE(runtime::layerOf(name), 0) << name;
    int monster = runtime::layerOf("Monster"), ghost = runtime::layerOf("Ghost"),
        wall = runtime::layerOf("Wall");
    EXPECT_TRUE(runtime::Physics::layersCollide(monster, wall));
    EXPECT_TRUE(runtime::Physics::layersCollide(monster, monster));
    EXPECT_FALSE(runtime::Physics::layersCollide(wall, ghost));
}
