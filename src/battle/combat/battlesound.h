#pragma once
// The battle also runs where nobody listens: in tests and tools there is no audio system.
#include "platform/audio/audio.h"

namespace Tavik {

inline void playBattleSound(const std::string& name, float timeScale = 1) {
    if (auto audio = TavikAudio::system()) audio->playOneShot(name, timeScale);
}

}
