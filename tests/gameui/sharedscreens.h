#pragma once
// The game's tables, pictures and shared panels, and a new player's services; but no start and no main menu.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/names.h"
#include "players/game.h"
#include "ui/element/element.h"

namespace Tavik::test {

class SharedScreens : public testing::Test {
protected:
    SharedScreens();
    ~SharedScreens() override;

    // Shows the element by one of UI/Parts, as the panel "View".
    void showPart(const std::string& part, const UIElement& element, const std::string& more = "");

    template <class T> T await(const Future<T>& work) {
        game.waitFor([&] { return work.isCompleted(); });
        return work.value();
    }

    Game game;
};

}
