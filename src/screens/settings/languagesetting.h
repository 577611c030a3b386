#pragma once
// Lets the player pick a language, which the game speaks at once.
#include "core/names.h"
#include "flow/gamestateid.h"
#include "reactive/event.h"

namespace Tavik {

class LanguageSettingInteractor {
public:
    // True when the popup has hidden. Of two openings meanwhile, only the later one is answered.
    Future<bool> openLanguageSettingPopupAsync(const GameStateID& stateId);
    void handlePopupHiding();

private:
    Promise<bool> _hidden;
    RegistrationGroup _listening;
};

}
