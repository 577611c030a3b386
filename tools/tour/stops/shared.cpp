// What all screens share: dialogs, rewards, settings.
#include "gameui/notices/compactmessagepopup.h"
#include "gameui/rewards/itempopups.h"
#include "gameui/rewards/itemrequestpopup.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "gameui/settings/ratingpopup.h"
#include "gameui/tooltips/tooltipui.h"
#include "screens/router/popups.h"
#include "tour/stops.h"
#include "ui/dialogs/choosequalitypopup.h"
#include "ui/dialogs/confirmpopup.h"
#include "ui/dialogs/messagepopupui.h"
#include "ui/dialogs/toast.h"

namespace Tavik {

// Takes texts from the game's own table, so that the dialogs are filled in the language that is
// being toured.
static std::string textOf(const char* key) { return LocalizationKey{key}.localized(); }

static void dialogs(Tour& tour) {
    tour.start();
    const auto heading = textOf("ui_common_confirm"), message = textOf("ui_common_confirm_message"),
               no = textOf("ui_common_cancel");

    for (auto type : {ConfirmPopupType::normal, ConfirmPopupType::warning}) {
        ConfirmPopupPanelUI::instance().inquire({"", type});
        tour.look(toText(type));
        tour.tap("ConfirmPopupUI", "confirmButton");
        // Both types use the same instance, so the first dialog gets time to leave before it is
        // asked again.
        tour.pass(0.5);
    }

    using Color = ConfirmButtonElement::ColorState;
    // The first button names its fields, while the second goes by their order, with {} for the one
    // it leaves at its default. A new field in the middle would shift the values of the second.
    MessagePopupUI::instance().enquire({.heading = heading,
                                        .message = message,
                                        .showCloseButton = true,
                                        .buttonSettings = {{.text = no, .color = Color::gray},
                                                           {"50", "Common-icon-gem", {}, Color::purple}}});
    tour.look("message");
    tour.tap("MessagePopupUI", "closeButton");

    // The heading is used again here; only the three choices are fixed words, not taken from the
    // table.
    ChooseQualityPopupUI::instance().enquire({{"SD", "HD", "FHD"}, heading});
    tour.look("choice");
    tour.tap("ChooseQualityPopupUI", "confirmButton");

    // Asks for two items and one piece of gear, so that both lists have entries. Each button gets
    // a text and an answer, "no" or "yes". It is closed with closeButton afterwards, so neither of
    // the two is given.
    UIPanelElementManager::getPopupPanel<ItemRequestPopupUI>("Common").enquire(
        {heading,
         message,
         {"blueprint_chip", "ticket_gear"},
         {{"a", "Core2", 7, 32}},
         no,
         "no",
         heading,
         "yes"});
    tour.look("items");
    tour.tap("ItemRequestPopupUI", "closeButton");

    ToolTipUI::show({heading, message}, {360, 700, 0});
    tour.look("tooltip");
    // The tooltip has no button that is tapped here, so it is cleared away with everything else
    // before the notices.
    tour.closePopups();

    // Two notices of different kinds are brought up one right after the other, and a single look
    // soon afterwards takes both.
    QuickShowMessagePopupUI::instance().show(textOf("msg_OutOfStamina"), 2);
    showMenuMessage(VoPurchase::MessageType::OutOfStamina);
    tour.look("notices", 0.4);
}

static void rewards(Tour& tour) {
    tour.start();
    Rewards everyKind;
    // Twelve texts, each with another command, so that every way in which these lists draw a
    // reward is met. Whoever adds a command should add a text here. They are parsed once, and the
    // list serves both popups below.
    for (auto* text :
         {"GiveCurrency(HardCurrency, quantity=12345)", "GiveCharacter(character_2, grade=41, quantity=3)",
          "GiveGear(Core2, grade=32, quantity=1)", "GiveRandomRewardBox(chest_chapter_1, quantity=2)",
          "GiveAllRewardBox(chest_chapter_1, quantity=1)",
          "GiveRandomRewardGroup(gacha_character_normal, quantity=4)", "GiveRandomBlueprint(quantity=5)",
          "GivePatrolGold(SoftCurrency, quantity=2)", "GiveItem(blueprint_chip, quantity=7)",
          "GiveGachaTicket(ticket_gear, quantity=1)", "GiveAccountExp(quantity=20)",
          "GiveEnergy(Stamina, quantity=10)"})
        everyKind.push_back(makePtr<const RewardInfo>(RewardInfo::fromText(text).value()));

    // The popup is shown first and filled afterwards, through the reference that show returns.
    auto& received = RewardsConfirmPopup::show(MAIN_BASE, GameStateID::UI_Main_Home);
    received.setHeaderType(RewardsConfirmPopup::HeaderType::Result);
    received.setRewards(everyKind);
    tour.look("received", 3);
    tour.closePopups();

    // The same rewards once more, now as the contents of a box instead of something received.
    UIPanelElementManager::showPopupPanel<ItemIconPopup>("Common", GameStateID::UI_Main_Home)
        .itemList.setRewards(everyKind);
    tour.look("contents");
    tour.closePopups();

    // Fills the description by hand, without an item behind it. Properties are found by their
    // names, so each name and the type of its value must be those that the view is bound to.
    auto& detail = showMenuPopup<CompactItemDetailPopup>().desc;
    detail.setProperty("name", textOf("ui_patrol_title"));
    detail.setProperty("description", textOf("ui_patrol_story"));
    // The popup is placed by a button of the home page, so that page must be open. The transform
    // is wrapped in a Ref, the type in which this property is handed over.
    detail.setProperty("targetTransform",
                       Ref<RectTransform>(tour.at("HomePage", "UIE_Button_Battle").rectTransform()));
    tour.look("detail");
}

static void settings(Tour& tour) {
    tour.start();
    tour.tap("HomePage", "menuButton");
    // The settings are reached as a player would reach them, through the menu; the languages in
    // turn open from the settings.
    tour.tap("HomePage", "settingPopupButton");
    tour.look("open");
    tour.tap("SettingPopupUI", "UIE_Button_Language/button");
    tour.look("languages");
    tour.closePopups();

    showMenuPopup<RatingPopupUIPanel>();
    tour.look("rating");
    // Places count from 0, so this is the fifth star. It has to be chosen before GoButton is
    // tapped, which leads on to the gift.
    tour.tap("ReviewPopupUI", "Stars/4");
    tour.look("rated");
    tour.tap("ReviewPopupUI", "GoButton");
    tour.look("gift", 2);
    // The rating has gone through its states by now, so it is closed and opened afresh for the
    // last one.
    tour.closePopups();

    // A player sees this only for the moment in which the popup leaves.
    showMenuPopup<RatingPopupUIPanel>().state.setCurrentState(RatingPopupUIPanel::UIState::thanks);
    tour.look("thanks");
}

Stops sharedStops() {
    // The lists hold the names of the panels, which can differ from those of the classes:
    // RatingPopupUIPanel is "ReviewPopupUI" here, as in the taps above.
    return {{"dialogs",
             dialogs,
             {"ConfirmPopupUI", "MessagePopupUI", "ChooseQualityPopupUI", "ItemRequestPopupUI",
              "QuickShowMessagePopupUI", "CompactMessagePopup", "ToolTipUI"}},
            {"rewards", rewards, {"RewardsConfirmPopup", "itemIconPopupUI", "CompactItemDetailPopup"}},
            {"settings", settings, {"SettingPopupUI", "LanguagePopupUI", "ReviewPopupUI"}}};
}

}
