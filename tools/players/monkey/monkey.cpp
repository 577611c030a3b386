// What the monkey does next.
#include "players/monkey/monkey.h"

#include "flow/gamestatemachine.h"

namespace Tavik {

// _aim holds a reference to _dice, so targets and whims draw from the same seed. What may be
// logged is settled before the first event.
Monkey::Monkey(Game& game, std::uint32_t seed, Witness witness)
    : _game(game), _witness(std::move(witness)), _dice(seed) {
    allowWhatMishapsLog();
}

void Monkey::act() {
    struct Whim {
        float weight;  // of a thousand
        void (Monkey::*act)();
    };
    // The weights add up to 1000, so moveClock with 12 comes about 12 times in a thousand draws
    // from this table.
    static constexpr Whim WHIMS[] = {
        {637, &Monkey::tap},         {40, &Monkey::tapBlindly},
        {60, &Monkey::drum},         {40, &Monkey::tapWithTwoFingers},
        {15, &Monkey::hold},         {15, &Monkey::restFinger},
        {45, &Monkey::drag},         {20, &Monkey::turnWheel},
        {80, &Monkey::pressKey},     {10, &Monkey::holdKey},
        {8, &Monkey::type},          {12, &Monkey::moveClock},
        {5, &Monkey::upsetAdverts},  {5, &Monkey::upsetStore},
        {2, &Monkey::switchNetwork}, {2, &Monkey::fillDisk},
        {1, &Monkey::resizeWindow},  {1, &Monkey::restartSoftly},
        {2, &Monkey::lookAway},
    };
    // In a fight about half of the turns go to luck instead of the table.
    if (isFighting() && _dice.oneIn(2))
        haveLuck();
    else
        (this->*_dice.oneOf(WHIMS, [](const Whim& whim) { return whim.weight; }).act)();
    dawdle();
}

// In few, long frames: it is frames that cost, and seconds that let popups come and go.
void Monkey::dawdle() {
    // A third of the events get no pause at all, so the next one lands right on top of them.
    if (_dice.oneIn(3)) return;
    _game.step(_dice.oneIn(25) ? 8 : 1, _dice.between(0.02f, 0.33f));
}

void Monkey::tell(const std::string& event) {
    // Before the machine has started there is no state to ask for.
    auto& machine = GameStateMachine::instance();
    _witness((machine.hasStarted() ? machine.currentState().toText() : "Launch") + ": " + event);
}

}
