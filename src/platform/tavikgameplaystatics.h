#pragma once
// The one switch for all vibration, with a limit for callers that shake the device without thinking.

namespace Tavik {

struct TavikGamePlayStatics {
    // Off until the options turn it on. Returns what it was given.
    static bool setVibrationMode(bool enable);
    // Unless forced, at most once in a second of the physics clock.
    static void performVibration(bool force);

private:
    static inline bool _enableVibration = false;
    static inline double _lastVibrateTime = 0;
};

}
