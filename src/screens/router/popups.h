#pragma once
// The popups of the main menu, by their class.
//
//   showMenuPopup<EnergyRefillPopup>().onCloseCallback = ...;
//   showMenuMessage(VoPurchase::MessageType::OutOfStamina);
#include "mainbase/purchase/messagetype.h"
#include "screens/router/router.h"
#include "ui/panel/registry.h"

namespace Tavik {

inline constexpr auto MAIN_BASE = "MainBase";  // the group of all its panels

// Without showing it: for those that are opened by a question.
template <class T> T& menuPopup() { return UIPanelElementManager::getPopupPanel<T>(MAIN_BASE); }

template <class T> T& showMenuPopup(Ptr<StateParam> param = {}) {
    return UIPanelElementManager::showPopupPanel<T>(MAIN_BASE, MainBaseUIRouter::currentState(),
                                                    std::move(param));
}

// A line in the strip of short messages.
void showMenuMessage(VoPurchase::MessageType message);
void showMenuMessage(const std::string& text);

}
