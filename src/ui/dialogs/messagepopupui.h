#pragma once
// A message with up to two buttons of any look. It answers with the number of the style that was tapped:
//
//   MessagePopupUI::instance().enquire({.heading = "Rest?", .message = "...",
//                                       .buttonSettings = {{.text = "No"}, {.text = "Yes", .result = 1}}});
#include <any>

#include "ui/panel/messagepopup.h"

namespace Tavik {

struct MessagePopupRequest {
    std::string heading, message;
    bool showCloseButton = false;
    bool allowTabToClose = false;  // a tap beside the dialog closes it
    List<ConfirmButtonElement::Style> buttonSettings = {};
    MessagePopupTheme theme = MessagePopupTheme::normal;
};

struct MessagePopupResponse {
    int result = 0;
    std::any content = {};
};

class MessagePopupUI final : public MessagePopupUIBase<MessagePopupRequest, MessagePopupResponse> {
public:
    using Request = MessagePopupRequest;
    static constexpr auto PATH = "LocalUI/MessagePopup/MessagePopupUI";
    static constexpr int CLOSED = 2;  // the result without any of the buttons
    static MessagePopupUI& instance();

    using AsyncPopupPanelElement::enquire;

private:
    MessagePopupUI() = default;
    void setData(const Request& request) override;
    void onClickClose(const Sender&) override { hideAndResolve({CLOSED}); }
    void onLeftButtonClick(const Sender&) override { hideAndResolve({_request.buttonSettings[0].result}); }
    void onRightButtonClick(const Sender&) override { hideAndResolve({_request.buttonSettings[1].result}); }

    Request _request;
};

}
