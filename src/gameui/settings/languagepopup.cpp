/*
 * Builds one clickable entry per language key and reports a pick by its position in that list, not
 * by its key. Hiding the panel empties the list, so setLanguageList must run again before the next
 * showing.
 */
#include "gameui/settings/languagepopup.h"

#include "ui/text/languagemanager.h"

namespace Tavik {

// As its own speakers call it, who must find it whatever language the game is in.
static std::string nameOfLanguage(const std::string& key) {
    Language language;
    // A key the manager does not know is shown as it is.
    return LanguageManager::tryGetLanguage(key, language) ? language->localizedName : key;
}

void LanguagePopup::setLanguageList(const List<std::string>& languageKeys) {
    listView.clearSequence();
    for (auto& key : languageKeys) {
        ListItemUI& entry = listView.addElement();
        entry.setProperty("LanguageKey", key);
        entry.setProperty("LanguageName", nameOfLanguage(key));
        // The index is taken after the entry was added and is stored by value: the third entry
        // keeps 2, however long the list grows.
        entry.setLeftClick([this, index = listView.size() - 1] {
            _languageChangedEvent.fire(index);
            setLanguageValue(index);
        });
    }
}

void LanguagePopup::setLanguageValue(int index) {
    // Repaints every entry, so the old mark goes without being remembered. An index outside the
    // list, such as -1, leaves all of them gray.
    for (int i = 0; i < listView.size(); ++i)
        listView[i].buttonBg.setCurrentState(i == index ? ListItemUI::ImageState::blue
                                                        : ListItemUI::ImageState::gray);
}

void LanguagePopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    blocking.setLeftClick([this] { hidePanel(); });
    closeButton.setLeftClick([this] { hidePanel(); });
}

void LanguagePopup::hidePanel() {
    listView.clearSequence();
    blocking.resetCallback();
    closeButton.resetCallback();
    PopupPanelElement::hidePanel();
}

}
