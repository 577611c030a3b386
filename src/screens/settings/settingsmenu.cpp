/*
 * Copies the player's options into the settings popup as it opens, and writes changes back to the
 * options controller. The listeners belong to the popup and last until it hides, so each opening
 * registers them anew. Quality is the one option here that is written only after the player has
 * confirmed it.
 */
#include "screens/settings/settingsmenu.h"

#include "flow/options.h"
#include "gameui/settings/gamesettingpopup.h"
#include "screens/router/popups.h"
#include "screens/settings/languagesetting.h"
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

static OptionsController& options() { return OptionsController::instance(); }
// Entry 0 is "SD", and whatever else is stored counts as entry 1.
static int qualityIndex() { return options().quality() == "SD" ? 0 : 1; }

static Ptr<GameSettingPopup::Param> currentOptions() {
    auto shown = makePtr<GameSettingPopup::Param>();
    shown->quality = qualityIndex();
    // The popup has switches where the options have volumes. Any volume above 0 shows as on, and
    // switching it off and on again leaves it at 1, whatever it was before.
    shown->soundEffect = options().sfxVolume() > 0;
    shown->bgm = options().bgmVolume() > 0;
    shown->uiSound = options().uiVolume() > 0;
    shown->voice = options().voVolume() > 0;
    shown->vibration = options().vibration();
    return shown;
}

static void askToChangeQuality(int index) {
    ConfirmPopupPanelUI::instance().inquire().onSuccess([index](bool isSure) {
        // After a no, the dropdown still stands on the entry that was picked, so it is set back to
        // the quality in force.
        if (isSure)
            options().setQuality(index == 0 ? "SD" : "HD");
        else
            menuPopup<GameSettingPopup>().setQualityDropdownValue(qualityIndex());
    });
}

void openSettings() {
    auto& popup = showMenuPopup<GameSettingPopup>(currentOptions());
    auto& listening = popup.regsUntilHide;
    listening +=
        popup.soundEffectToggleChangedEvent().register_([](bool on) { options().setSfxVolume(on ? 1 : 0); });
    listening += popup.bgmToggleChangedEvent().register_([](bool on) { options().setBgmVolume(on ? 1 : 0); });
    listening +=
        popup.uiSoundToggleChangedEvent().register_([](bool on) { options().setUiVolume(on ? 1 : 0); });
    listening += popup.vibrationToggleChangedEvent().register_([](bool on) { options().setVibration(on); });
    listening += popup.qualityDropdownChangedEvent().register_(askToChangeQuality);
    listening += popup.languageLanguageClickedEvent().register_([] {
        MainBaseUIRouter::languageSetting().openLanguageSettingPopupAsync(MainBaseUIRouter::currentState());
    });
    listening += popup.debugButtonClickedEvent().register_([&popup] {
        // The page changes some frames later, by which time the popup has been hidden.
        MainBaseUIRouter::route(GameStateID::UI_Main_Debug);
        popup.hidePanel();
    });
}

}
