/*
 * Sends a known message or a free text to the compact popup of the main menu.
 */
#include "screens/router/popups.h"

#include "gameui/notices/compactmessagepopup.h"

namespace Tavik {

void showMenuMessage(VoPurchase::MessageType message) {
    CompactMessagePopup::showSystemMessage(message, MAIN_BASE);
}

void showMenuMessage(const std::string& text) { showMenuPopup<CompactMessagePopup>().showMessage(text); }

}
