// What damage numbers cost: texts that are new by the dozen in each frame, rise, swell and vanish. Run by
// hand:
//   cmake --preset play && cmake --build build/play --target textbench && build/play/textbench
#include <algorithm>
#include <chrono>
#include <cstdio>

#include "runtime/draw/camera.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/screen.h"
#include "runtime/packages.h"
#include "runtime/random.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/text/worldtext.h"
#include "runtime/time/time.h"

using namespace runtime;

namespace {

// The number of steps measured for each count, and also the number of values that the median
// expects.
constexpr int ROUNDS = 90;

// A number is never replaced: at the end of its life the same object gets a new text, colour and
// place, so the cost lies in the text and not in creating objects.
struct Number : SceneComponent {
    float age = 0;
    void onFrame() override {
        constexpr float LIFE = 0.5f;
        age += Time::deltaTime();
        if (age > LIFE) {
            // Keeps what went beyond the life, so 0.52 goes on at 0.02 and the numbers stay spread
            // over time.
            age -= LIFE;
            auto& text = *object().get<WorldText>();
            text.setText(std::to_string(Random::range(10, 9999)));
            text.setColor({1, Random::range(0.4f, 1.0f), 0.3f});
            transform().setAt({Random::range(-3.0f, 3.0f), Random::range(-5.0f, 5.0f)});
        }
        // A parabola that is 0 at birth and at the end, and 1 halfway: at an age of 0.25 it is 4 *
        // 0.5 * 0.5.
        float size = 4 * age / LIFE * (1 - age / LIFE);
        transform().move({0, Time::deltaTime()});
        transform().setLocalScale({size, size, 1});
    }
};

// Takes a copy because nth_element reorders it, while the caller still looks for the worst in its
// own list.
double middle(std::vector<double> all) {
    std::nth_element(all.begin(), all.begin() + ROUNDS / 2, all.end());
    return all[ROUNDS / 2];
}

}

int main() {
    using Clock = std::chrono::steady_clock;
    auto since = [](Clock::time_point start) {
        return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    };
    registerRuntime();
    Screen::openHidden();
    for (int count : {100, 500, 2500}) {
        createObject("camera").add<Camera>();
        for (int i = 0; i < count; ++i) {
            auto& object = createObject("number");
            // Random ages at the start spread the renewals; with equal ages all texts would change
            // in the same frame.
            object.add<Number>().age = Random::range(0.0f, 0.5f);
            Text& look = object.add<WorldText>().look;
            look.text = std::to_string(i);
            look.style.bold = true;
            look.outline = {0, 0, 0};
        }
        std::vector<double> frames, pictures;
        for (int i = 0; i < ROUNDS; ++i) {
            // The step with its new texts and the drawing are timed apart, to show which of them a
            // change affects.
            auto start = Clock::now();
            Runtime::step();
            frames.push_back(since(start));
            start = Clock::now();
            Drawing::draw();
            Graphics::present();
            pictures.push_back(since(start));
        }
        // A life of half a second is 30 frames at 60 a second, so one in 30 is new in each: 16 of
        // 500.
        std::printf(
            "%4d numbers, %2d new in each frame: frame %.3f ms (worst %.2f), picture %.2f ms (worst %.2f)\n",
            count, count / 30, middle(frames), *std::max_element(frames.begin(), frames.end()),
            middle(pictures), *std::max_element(pictures.begin(), pictures.end()));
        // Each count makes its own camera and numbers, so those of the last one have to go first.
        Scene::get().destroyAll(true);
        Runtime::step(0);
    }
    Screen::close();
}
