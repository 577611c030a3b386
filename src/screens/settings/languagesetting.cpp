/*
 * Opens the language popup, passes each choice on to the language manager and answers through a
 * future when the popup hides. An opening first drops the listeners and the promise of the one
 * before.
 */
#include "screens/settings/languagesetting.h"

#include "gameui/settings/languagepopup.h"
#include "screens/router/popups.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

Future<bool> LanguageSettingInteractor::openLanguageSettingPopupAsync(const GameStateID& stateId) {
    _listening.unregister();
    _hidden = {};
    List<std::string> keys;
    // The keys keep the order of the languages, so the index from the popup fits them: in a list
    // of "en" and "de", index 1 sets "de".
    for (auto& language : LanguageManager::getAllLanguage()) keys.push_back(language->key);

    auto& popup = UIPanelElementManager::showPopupPanel<LanguagePopup>(MAIN_BASE, stateId);
    popup.setLanguageList(keys);
    auto current = std::ranges::find(keys, LanguageManager::currentLanguage()->key);
    if (current != keys.end()) popup.setLanguageValue(int(current - keys.begin()));
    _listening += popup.languageChangedEvent().register_(
        [keys](int index) { LanguageManager::setLanguage(keys[index]); });
    _listening += popup.panelHidEvent().register_([this] { handlePopupHiding(); });
    return _hidden.future();
}

// The answer comes last, since who hears it may open the popup again.
void LanguageSettingInteractor::handlePopupHiding() {
    _listening.unregister();
    // A fresh promise is in place before the old one is resolved, so an opening made from within
    // the answer keeps its own.
    std::exchange(_hidden, {}).resolve(true);
}

}
