#pragma once
// What one battle knows and many must reach: its counters, its queues, its tables. Each enters itself in a
// list when it is made, and the end of the battle goes through that list. So the next battle begins as if
// there had been none before, and nobody has to remember what there is to clear.
//
//   static List<UnitStatBuff>& buffs() {
//       static auto& ofTheBattle = *new BattleScoped<List<UnitStatBuff>>;
//       return *ofTheBattle;
//   }
#include <cstddef>
#include <vector>

namespace Tavik {

class BattleScope {
public:
    // The last thing that the end of a battle does: nobody is left on the field who could ask for any of it.
    static void end() {
        for (std::size_t i = 0; i < all().size(); ++i) all()[i]->onBattleEnd();
    }

protected:
    BattleScope() { all().push_back(this); }
    virtual ~BattleScope() = default;
    virtual void onBattleEnd() = 0;

private:
    static std::vector<BattleScope*>& all() {
        static auto& states = *new std::vector<BattleScope*>;
        return states;
    }
};

template <class T> class BattleScoped final : BattleScope {
public:
    // A T ends by becoming a new one, unless it is told how.
    using End = void (*)(T&);
    explicit BattleScoped(End end = [](T& state) { state = T(); }) : _end(end) {}

    T& operator*() { return _state; }

private:
    void onBattleEnd() override { _end(_state); }

    T _state;
    End _end;
};

}
