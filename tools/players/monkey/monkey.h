#pragma once
// Does anything to a running game, and does not wait for it: taps, holds, drags and keys, mostly where
// something can be pressed; now and then the clock jumps, the disk is full for a while, or adverts and the
// store begin to fail.
//
//   Monkey monkey(game, seed, [](const std::string& event) { std::puts(event.c_str()); });
//   game.launch();
//   for (int i = 0; i < 100; ++i) monkey.act();
//
// A run would take thousands of events, so there he has luck of all kinds, and soon wins or falls.
#include "players/game.h"
#include "players/monkey/aim.h"

namespace Tavik {

class Monkey {
public:
    // Hears of each event before it happens, so that even a crash leaves its cause behind.
    using Witness = std::function<void(const std::string& event)>;
    Monkey(Game& game, std::uint32_t seed, Witness witness);

    void act();    // one event, and the moment until the next
    void letGo();  // of all that he still holds down

private:
    void tell(const std::string& event);
    Vec2 aim(const char* gesture, int heardAs);
    void dawdle();

    // ---- Hands, in hands.cpp
    void tap();
    void tapBlindly();
    void drum();
    void tapWithTwoFingers();
    void hold();
    void restFinger();
    void drag();
    void turnWheel();
    void pressKey();
    void holdKey();
    void type();

    // ---- What happens around him, in mishaps.cpp
    void allowWhatMishapsLog();
    void moveClock();
    void upsetAdverts();
    void upsetStore();
    void switchNetwork();
    void fillDisk();
    void resizeWindow();
    void lookAway();
    void restartSoftly();
    bool isFighting() const;
    void haveLuck();

    Game& _game;
    Witness _witness;
    Dice _dice;
    Aim _aim{_dice};
    std::optional<Vec2> _restingFinger;
    std::string _heldKey;
};

}
