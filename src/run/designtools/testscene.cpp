/*
 * Measures the frame rate on unscaled time, so slowed game time does not distort it, and removes
 * cheat panels on creation.
 */
#include "run/designtools/testscene.h"

#include "runtime/scene.h"
#include "runtime/time/time.h"

namespace Tavik {

void VoFPSCounter::onStarted() {
    _nextPeriod = Time::unscaledTime() + fpsMeasurePeriod;
    _text = object().get<runtime::Label>();
}

void VoFPSCounter::onFrame() {
    ++_frames;
    if (Time::unscaledTime() <= _nextPeriod) return;
    _nextPeriod += fpsMeasurePeriod;
    // 30 frames in 0.5 seconds show as 60; the exchange restarts the count.
    _text->setText(toText(int(float(std::exchange(_frames, 0)) / fpsMeasurePeriod)) + " FPS");
}

void GRCheatObject::onCreated() { runtime::destroy(object()); }

}
