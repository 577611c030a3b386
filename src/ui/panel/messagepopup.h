#pragma once
// The frame of a message dialog: a heading, a message, a theme and two answer buttons. The derived dialog
// says what a request holds and what each button answers. A tap beside the dialog counts as its close button.
#include "ui/element/sequence.h"
#include "ui/panel/asyncpopup.h"

namespace Tavik {

NAMED_ENUM(MessagePopupTheme, std::int32_t, normal, warning, gold);

class ConfirmButtonElement : public ButtonElement {
public:
    MEMBER_ENUM(ColorState, std::int32_t, blue, gold, gray, green, purple, red);
    MEMBER_ENUM(ContentState, std::int32_t, normal, ads, energy, icon);
    struct Style {
        std::string text;
        std::string iconName = {};                         // empty: no icon
        ContentState contentState = ContentState::normal;  // only carried along
        ColorState color = ColorState::blue;
        int result = 0;  // what the dialog answers for this button
    };
    using ButtonElement::ButtonElement;

    void setButtonByStyle(const Style& style) {
        setButtonColor(style.color);
        setButtonText(style.text);
        setItemImage(style.iconName);
    }
    void setButtonColor(ColorState colorState) { buttonBg.setCurrentState(colorState); }
    void setButtonText(std::string_view text) { setProperty("buttonText", text); }
    void setItemImage(std::string_view imageName) {
        UIE_Image_Icon.setEnabled(!imageName.empty());
        UIE_Image_Icon.setSpriteName(imageName);
    }

    StateControlElement<ColorState> buttonBg{*this, "buttonBg"};
    SpriteElement UIE_Image_Icon{*this, "UIE_Image_Icon"};
};

template <class T, class R> class MessagePopupUIBase : public AsyncPopupPanelElement<T, R> {
public:
    using ConfirmButtonElement = Tavik::ConfirmButtonElement;

    ButtonElement blocking{*this, "blocking"};
    StaticUISequence<ConfirmButtonElement> buttons{*this, "buttons"};  // the left one and the right one
    StateControlElement<std::string> messageTheme{*this, "messageTheme"};

protected:
    MessagePopupUIBase() {
        blocking.setLeftClick([this](const Sender& sender) { this->onClickClose(sender); });
        buttons.addElement().setLeftClick([this](const Sender& sender) { onLeftButtonClick(sender); });
        buttons.addElement().setLeftClick([this](const Sender& sender) { onRightButtonClick(sender); });
    }

    virtual void onLeftButtonClick(const Sender& sender) = 0;
    virtual void onRightButtonClick(const Sender& sender) = 0;

    void setHeading(std::string_view heading) { this->setProperty("headingText", heading); }
    void setMessage(std::string_view message) { this->setProperty("msgText", message); }
    void setMessagePopupTheme(MessagePopupTheme theme) { messageTheme.setCurrentState(stateText(theme)); }
    void setButton(ConfirmButtonElement& button, const ConfirmButtonElement::Style& style) {
        button.setEnabled(true);
        button.setButtonByStyle(style);
    }
};

}
