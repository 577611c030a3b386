#pragma once
// Small things for the scenes in which designers try something out.
#include "runtime/canvas/label.h"
#include "runtime/names.h"

namespace Tavik {

// Writes the frames a second into the label of its object, twice a second.
class VoFPSCounter : public SceneComponent {
public:
    static constexpr float fpsMeasurePeriod = 0.5f;
    void onStarted() override;
    void onFrame() override;

private:
    int _frames = 0;
    double _nextPeriod = 0;
    Ref<runtime::Label> _text;
};

// Stands on a panel of cheats, so that no game ever shows one: it destroys its object at once.
class GRCheatObject : public SceneComponent {
public:
    void onCreated() override;
};

// These only mark their objects.
class GloamrunGameDesignSceneManager : public SceneComponent {};
class TestBed : public SceneComponent {};
class FrameRateDrawer : public SceneComponent {};

}
