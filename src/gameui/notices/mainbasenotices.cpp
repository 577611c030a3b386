/*
 * Asks the player what to do when a save was refused, naming the folder of the preferences file.
 * The result says whether the question was put, not how it was answered: false during a fight, so
 * that the caller can ask again later. The answer comes afterwards, and only a yes runs tryAgain.
 */
#include "gameui/notices/mainbasenotices.h"

#include "flow/gamestatemachine.h"
#include "runtime/store/preferences.h"
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

bool MainBaseNotices::tellOfRefusedSave(Callback<> tryAgain) {
    auto& machine = GameStateMachine::instance();
    if (machine.hasStarted() && machine.currentState() == GameStateID::Dungeon_Combat) return false;
    auto text = [](const char* key) { return LocalizationKey{key}.localized(); };
    std::string folder = runtime::Preferences::get().file().parent_path().string();
    ConfirmPopupData question(formatText(text("ui_refused_save_text"), folder), ConfirmPopupType::normal,
                              text("ui_refused_save_title"), text("ERROR_BUTTON_RETRY"),
                              text("ui_refused_save_go_on"), /*backgroundClickToClose=*/false);
    question.isAboveSpotlight = true;
    ConfirmPopupPanelUI::instance().inquire(question).onSuccess([tryAgain](bool wants) {
        if (wants) tryAgain();
    });
    return true;
}

}
