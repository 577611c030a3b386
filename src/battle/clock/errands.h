#pragma once
// Routines for what happens hundreds of times a second: they are plain values in a list, so that starting one
// allocates nothing. An errand has `bool step()`, which answers whether there is more to do.
//
//   Errands<Fuse>::start({bomb, 3});
//
// The first step happens inside `start`, the later ones once a frame from the next frame on. What a step
// throws is logged and ends its errand.
#include "battle/battlerow.h"
#include "battle/battlescoped.h"
#include "core/time/schedulerfactory.h"
#include "runtime/time/time.h"

namespace Tavik {

template <class Errand> class Errands final : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = BattleRow::Errands;

    static void start(Errand errand) {
        if (!stepGuarded(errand)) return;
        ZephEngineBridge::SchedulerFactory::shared<Errands>();  // steps them from the next frame on
        waiting().push_back({std::move(errand), Time::frameCount()});
    }

    void onFrame() override {
        _stepping.swap(waiting());  // a step may start other errands
        for (auto& entry : _stepping)
            if (entry.firstFrame == Time::frameCount() || stepGuarded(entry.errand))
                waiting().push_back(std::move(entry));
        _stepping.clear();
    }

private:
    struct Entry {
        Errand errand;
        std::int64_t firstFrame;
    };

    static bool stepGuarded(Errand& errand) {
        try {
            return errand.step();
        } catch (...) {
            runtime::Log::caught(typeName<Errand>());
            return false;
        }
    }

    static std::vector<Entry>& waiting() {
        static auto& ofTheBattle = *new BattleScoped<std::vector<Entry>>;
        return *ofTheBattle;
    }
    std::vector<Entry> _stepping;
};

}
