/*
 * Ties the panel classes to the asset paths their views are loaded from, in two separate ways.
 * builtInPanels returns paths paired with the addresses of single instances, and the bootstrapping
 * step loads and attaches those itself. registerGamePanels instead passes classes and paths to
 * UIPanelElementManager, filed under a group, and the main menu later preloads its panels by
 * group. So the registration has to be done before the main menu asks for a group.
 */
#include "client/catalogue.h"
#include "client/errors/errorconfirmationui.h"
#include "client/updates/appupdateconfirmationui.h"
#include "gameui/loading/miniloadingui.h"
#include "gameui/notices/compactmessagepopup.h"
#include "gameui/rewards/itempopups.h"
#include "gameui/rewards/itemrequestpopup.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "gameui/settings/gamesettingpopup.h"
#include "gameui/settings/languagepopup.h"
#include "gameui/settings/ratingpopup.h"
#include "gameui/standins/standins.h"
#include "gameui/tooltips/tooltipui.h"
#include "run/screens/anvil/dungeonanvilui.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/screens/pause/dungeonpauseui.h"
#include "run/screens/result/dungeonresultui.h"
#include "run/screens/treasure/treasureresultui.h"
#include "screens/bars/energyrefillpopup.h"
#include "screens/bars/navigationbar.h"
#include "screens/bars/topbar.h"
#include "screens/calendar/loginbonuspopup.h"
#include "screens/debug/debugpage.h"
#include "screens/gacha/gachapage.h"
#include "screens/gacha/ratespopup.h"
#include "screens/gacha/resultpopup.h"
#include "screens/gear/gearinfopopup.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/gear/gearmergeinfopopup.h"
#include "screens/gear/gearmergepopup.h"
#include "screens/gear/gearrecyclepopup.h"
#include "screens/heroes/cardpopup.h"
#include "screens/heroes/characterinfopopup.h"
#include "screens/heroes/mergeconfirmpopup.h"
#include "screens/heroes/mergepopup.h"
#include "screens/heroes/quickmergepopup.h"
#include "screens/home/chapterpicker.h"
#include "screens/home/homepage.h"
#include "screens/inventory/inventorypage.h"
#include "screens/missions/missionpopup.h"
#include "screens/missions/newbiemissionpopup.h"
#include "screens/offers/bundlepopup.h"
#include "screens/offers/discountshoppopup.h"
#include "screens/offers/lifetimeprivilegepopup.h"
#include "screens/offers/monthcardpopup.h"
#include "screens/patrol/patrolpopups.h"
#include "screens/shop/productconfirmpopup.h"
#include "screens/shop/shoppage.h"
#include "screens/talents/talenttreepopup.h"
#include "screens/team/teameditor.h"
#include "screens/team/teampage.h"
#include "ui/dialogs/choosequalitypopup.h"
#include "ui/dialogs/confirmpopup.h"
#include "ui/dialogs/messagepopupui.h"
#include "ui/dialogs/spotlight.h"
#include "ui/dialogs/toast.h"
#include "ui/fitting/safeframeui.h"
#include "ui/panel/registry.h"

namespace Tavik {

// The pointers lead to the panels' single instances, so a caller must not delete them. LoadingUI
// is left out on purpose: the bootstrapping step attaches it earlier and by itself, as the loading
// of this list is already shown on it.
List<std::pair<std::string, UIPanelElement*>> builtInPanels() {
    return {
        {"LocalUI/AppUpdateConfirmationUI", &AppUpdateConfirmationUI::instance()},
        {ErrorConfirmationUI::PATH, &ErrorConfirmationUI::instance()},
        {SafeFrameUI::PATH, &SafeFrameUI::instance()},
        {"LocalUI/MiniLoadingUI", &MiniLoadingUI::instance()},
        {ConfirmPopupPanelUI::PATH, &ConfirmPopupPanelUI::instance()},
        {MessagePopupUI::PATH, &MessagePopupUI::instance()},
        {QuickShowMessagePopupUI::PATH, &QuickShowMessagePopupUI::instance()},
        {ChooseQualityPopupUI::PATH, &ChooseQualityPopupUI::instance()},
        {InvertMaskPanel::PATH, &InvertMaskPanel::instance()},
        {AdvertStandInUI::PATH, &AdvertStandInUI::instance()},
        {ToolTipUI::PATH, &ToolTipUI::instance()},
    };
}

// Its group is the second part of its path.
template <class Panel> static void add(const std::string& path) {
    // The group is cut out of the path, so "UI/MainBase/Popup/MissionUI" gives "MainBase" and
    // "UI/Dungeon/PauseUI" gives "Dungeon". A path needs at least one slash, or there is no
    // element 1 to read. Moving a view to another folder at that level also moves its panel to
    // another group, and with it the moment at which it is preloaded.
    UIPanelElementManager::register_<Panel>(splitText(path, '/')[1], path);
}

// Where a class has a PATH constant it is used, so that the class and its registration cannot
// drift apart. The other paths are written out here and have to match the asset names letter by
// letter, because nothing derives them from the class name.
void registerGamePanels() {
    // ---- What all screens share
    add<ItemRequestPopupUI>(ItemRequestPopupUI::PATH);
    // The group depends on the constant in the class here, so a change to PATH in the popup's own
    // header can change the group without any edit to this list.
    add<ItemIconPopup>(ItemIconPopup::PATH);
    add<CompactItemDetailPopup>(CompactItemDetailPopup::PATH);
    add<CompactMessagePopup>(CompactMessagePopup::PATH);
    add<RewardsConfirmPopup>(RewardsConfirmPopup::PATH);
    add<GameSettingPopup>(GameSettingPopup::PATH);
    add<LanguagePopup>(LanguagePopup::PATH);
    add<RatingPopupUIPanel>(RatingPopupUIPanel::PATH);

    // ---- A run
    add<DungeonMainUI>("UI/Dungeon/DungeonMainUI");
    // The five panels of a run have "Dungeon" as the second part of their path, which keeps them
    // out of the "MainBase" group further down.
    add<DungeonPauseUI>("UI/Dungeon/PauseUI");
    add<DungeonResultUI>("UI/Dungeon/ResultUI");
    add<TreasureResultUI>("UI/Dungeon/TreasureResultUI");
    add<DungeonAnvilUI>("UI/Dungeon/DungeonAnvilUI");

    // ---- The bars and the home page
    add<TopBarUIElement>("UI/MainBase/Bar/TopBar");
    // Two classes share one path here: this one and NavigationBarElement on the next line. A path
    // therefore does not identify a class, and whoever renames the bar's view must change both
    // lines.
    add<NavigationTutorialBarElement>("UI/MainBase/Bar/NavigationBar");
    add<NavigationBarElement>("UI/MainBase/Bar/NavigationBar");
    // Class and view have different names here, as they do for GearMergeInfoPopup, whose view is
    // "GearMergeConfirmPopup". Search for the path, not for the class, when looking for the asset.
    add<EnergyRefillPopup>("UI/MainBase/Popup/RechargePopupUI");
    add<MainMenuHomePageUI>("UI/MainBase/HomePage");
    add<ChapterSelectionFSPopUp>("UI/MainBase/Popup/ChapterSelectionFSPopUp");
    add<MainMenuDebugPageUI>("UI/MainBase/DebugPage");

    // ---- Team, heroes and inventory
    add<MainBaseTeamPageUI>("UI/MainBase/UITeamPage");
    add<TeamCharacterFsPopup>("UI/MainBase/Popup/TeamCharacterFsPopup");
    add<MainBaseDormmatePageUI>("UI/MainBase/DormmatePage");

    // ---- Raising heroes
    add<CharacterCardInfoFsPopup>("UI/MainBase/Popup/CharacterCardInfoFSPopup");
    // The path has "FS" where the class has "Fs", while TeamCharacterFsPopup has the small letter
    // in both. The spelling of each path has to be kept as it is.
    add<CharacterInfoPopup>("UI/MainBase/Popup/CharacterInfoPopup");
    add<CharacterMergeFsPopup>("UI/MainBase/Popup/CharacterMergeFSPopup");
    add<CharacterMergeConfirmPopup>("UI/MainBase/Popup/CharacterMergeConfirmPopup");
    add<CharacterQuickMergePopup>("UI/MainBase/Popup/CharacterQuickMergePopup");

    // ---- Gear
    add<GearInfoPopup>("UI/MainBase/Popup/GearInfoPopup");
    add<GearInfoPreviewPopup>("UI/MainBase/Popup/GearInfoPreviewPopup");
    add<GearRecyclePopup>("UI/MainBase/Popup/GearRecyclePopup");
    add<GearMergeFSPopup>("UI/MainBase/Popup/GearMergeFSPopup");
    add<GearMergeInfoPopup>("UI/MainBase/Popup/GearMergeConfirmPopup");

    // ---- Gacha
    add<MainMenuGachaPageUI>("UI/MainBase/GachaPage");
    add<GachaDetailPopup>("UI/MainBase/Popup/GachaDetailPopUI");
    add<GachaCharacterResultPopup>("UI/MainBase/Popup/GachaCharacterResultPopup");

    // ---- Shop and offers
    add<MainMenuShopPageUI>(MainMenuShopPageUI::PATH);
    add<ShopProductConfirmPopupUI>(ShopProductConfirmPopupUI::PATH);
    add<MonthCardFSPopUpUI>(MonthCardFSPopUpUI::PATH);
    add<LifetimePrivilegePopup>(LifetimePrivilegePopup::PATH);
    add<PopUpBundlePanelUI>(PopUpBundlePanelUI::PATH);
    add<DiscountShopFSPopup>(DiscountShopFSPopup::PATH);

    // ---- Missions, calendars, patrols and talents
    add<MissionPopup>("UI/MainBase/Popup/MissionUI");
    add<NewbieMissionFSPopup>("UI/MainBase/Popup/NewbieMissionFSPopup");
    add<LoginBonusPopup>("UI/MainBase/Popup/DailyLoginPopupUI");
    // This view's path differs from that of LoginBonusPopup only in its ending, so the two
    // calendars are separate panels with separate views.
    add<NewbieLoginBonusPopup>("UI/MainBase/Popup/DailyLoginPopupUI-14Days");
    add<PatrolPopup>("UI/MainBase/Popup/PatrolPopupUI");
    add<QuickPatrolRewardPopup>("UI/MainBase/Popup/QuickRewardPopupUI");
    add<TalentTreePopup>("UI/MainBase/Popup/TalentTreeFSPopup");
    add<MainMenuTalentPageUI>("UI/MainBase/TalentPage");
}

}
