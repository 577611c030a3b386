#pragma once
// Lists the languages and marks one. It tells which the player picks; who opens it changes the language.
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

class LanguagePopup final : public PopupPanelElement {
public:
    static constexpr auto PATH = "UI/MainBase/Popup/LanguagePopupUI";
    struct ListItemUI : ButtonElement {
        MEMBER_ENUM(ImageState, std::int32_t, blue, gold, gray, green, purple, red);
        StateControlElement<ImageState> buttonBg{*this, "buttonBg", ImageState::gray};
    };

    void setLanguageList(const List<std::string>& languageKeys);  // until it hides
    void setLanguageValue(int index);
    IVoEvent<int>& languageChangedEvent() { return _languageChangedEvent; }  // before the entry is marked
    void hidePanel() override;

    ButtonElement blocking{*this, "blocking"}, closeButton{*this, "closeButton"};
    StaticUISequence<ListItemUI> listView{*this, "listView"};

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;

    VoEvent<int> _languageChangedEvent;
};

}
