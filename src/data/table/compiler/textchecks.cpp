/*
 * Checks the texts of the loaded tables and puts what is wrong into the report. First the rows of
 * both text tables are held against the languages of their table's first row; then the keys that
 * code asks for by name are looked up, fixed ones from two lists and others built from enumeration
 * names. The tables must have their rows before checkTexts runs, because it reads them through
 * their managers.
 */
#include "data/table/compiler/textchecks.h"

#include "data/rewards/shop/productinfo.h"
#include "data/roster/characters/charactercardsorter.h"

namespace Tavik {

namespace {

// Those whose keys are not built from tables, each in the table in which it must stand: the first ones are
// shown before the others have loaded.
constexpr const char* SYSTEM_TEXTS[] = {
    "Loading_Bootstrapping",
    "Loading_InfoLoad",
    "Loading_SoundLoad",
    "Loading_UILoad_UI",
    "Loading_UILoad_SpriteAtlas",
    "Loading_UIInitialization",
    "Loading_Initialization_LoadGameScene",
    "Loading_Initialization_InitializeUser",
    "Loading_Landing",
    "Loading_BackEndLogin",
    "Loading_ExternalLogin",
    "Loading_VersionCheck",
    "Loading_GetAssetManifest",
    "Loading_InitAssetManifest",
    "Loading_ForceHotUpdate",
    "Loading_MainDungeon",
    "Loading_MainDungeon_Monster",
    "Loading_MainDungeon_Characters",
    "Loading_MainDungeon_PickUp",
    "Loading_MainDungeon_spawning",
    "ERROR_RESOLUTION_IGNORE",
    "ERROR_RESOLUTION_RETRY",
    "ERROR_RESOLUTION_RESTART",
    "ERROR_RESOLUTION_IGNORE_OR_RESTART",
    "ERROR_RESOLUTION_RETRY_OR_RESTART",
    "ERROR_NETWORK_ERROR",
    "ERROR_PROTOCOL_ERROR",
    "ERROR_FILE_DOWNLOAD_FAILED",
};

// Nothing derives this list: code that asks for a new fixed key needs a line here, or the check
// does not notice when its text is gone. Keys with a variable part are built in checkTexts.
constexpr const char* GAME_TEXTS[] = {
    "freePrice",
    "error_cost",
    "ui_gold_result",
    "ui_health_result",
    "pickups_desc_ultCharger",
    "treasureResultUI_goldReceiveMsg",
    "ui_common_confirm",
    "ui_common_confirm_message",
    "ui_common_cancel",
    "ui_common_equip",
    "ui_common_unequip",
    "ui_common_equipped",
    "ui_common_event_end_time_format",
    "ui_common_refresh_time_format",
    "timeFormatter_daySeparator",
    "timeFormatter_hourSeparator",
    "timeFormatter_minuteSeparator",
    "timeFormatter_secondSeparator",
    "timeFormatter_millisecondSeparator",
    "ui_dungeon_tap_to_move",
    "ui_dungeon_move_to_collect_exp",
    "ui_dungeon_hero_joins",
    "ui_dungeon_pause_exit_heading",
    "ui_dungeon_pause_exit_prompt",
    "ui_dungeon_pause_exit_button",
    "ui_chapter_lock_statement",
    "ui_stage_record_none",
    "ui_stage_record_clear",
    "ui_stage_record_time_fmt",
    "ui_stage_difficulty_toggle_normal",
    "ui_stage_difficulty_toggle_hard",
    "ui_login_popup_total_days",
    "ui_gear_merge_material_prompt",
    "ui_gear_merge_quick_merge_warning",
    "ui_shop_product_group_timer",
    "ui_shop_discount_tag",
    "ui_shop_purchase_confirm_title",
    "ui_popupbundlepopup_time",
    "ui_discount_shop_popup_title_daily",
    "ui_discount_shop_popup_title_weekly",
    "ui_discount_shop_popup_title_monthly",
    "ui_discount_shop_popup_shop_refresh_fmt",
    "ui_month_card_claimable",
    "ui_month_card_claimed",
    "ui_month_card_not_activated",
    "ui_month_card_remain_time_fmt",
    "ui_month_card_ads_free_desc",
    "ui_month_card_stack_disclaimer",
    "ui_lifetime_privilege_popup_claim_desc_fmt",
    "UI_button_claim",
    "UI_button_quick_earnings",
};

// The placeholders of a text: {0}{1}, sorted.
std::string placeholdersOf(const std::string& text) {
    // A set drops repeats and order, so a translation may move its placeholders: "{1} of {0}" and
    // "{0}: {1}, {1}" both give "{0}{1}".
    std::set<std::string> found;
    for (auto open = text.find('{'); open != text.npos; open = text.find('{', open + 1))
        found.insert(text.substr(open, text.find('}', open) - open + 1));
    std::string all;
    for (auto& placeholder : found) all += placeholder;
    return all;
}

// The first row tells the languages.
template <class TRow> void checkLanguages(TableReport& report) {
    if (TRow::manager().count() == 0) return;
    const PropertyBlock& first = TRow::manager().values()[0]->extraData;
    eachRow<TRow>(report, [&](const TRow& row, const Place& at) {
        // Begins empty for each row, so the texts of a row are compared only with each other.
        std::string expected;
        for (auto [column, unused] : first) {
            auto* text = row.extraData.find(column);
            at(column).require(text && !text->empty(), "a text is needed");
            // An absent text leaves nothing to compare. An empty one is reported too but goes on,
            // and counts as a text without placeholders.
            if (!text) continue;
            if (expected.empty()) expected = placeholdersOf(*text);
            at(column).require(placeholdersOf(*text) == expected,
                               "it has other placeholders than the first language");
        }
    });
}

}

void checkTexts(TableReport& report) {
    checkLanguages<SystemLocalizationInfo>(report);
    checkLanguages<LocalizationInfo>(report);

    // Without any system rows these keys are not looked up, so an empty table does not bring a
    // fault for each of them.
    if (SystemLocalizationInfo::manager().count() > 0)
        for (auto key : SYSTEM_TEXTS) {
            // Only the result of tryGetValue counts, not the row. Unlike get, it logs no error for
            // a missing key.
            Info<SystemLocalizationInfo> text;
            Place{report, std::string(SystemLocalizationInfo::DATA_PREFIX)}.require(
                SystemLocalizationInfo::manager().tryGetValue(key, text),
                formatText("no text for \"{0}\"", key));
        }

    Place texts{report, std::string(LocalizationInfo::DATA_PREFIX)};
    for (auto key : GAME_TEXTS) texts.requireText(key);
    // The keys follow the enumeration, so a new category needs its text, shop_category_ and its
    // name, at once. The one with value 0 is left out.
    for (auto& category : runtime::enumNames<VoProduct::Category>())
        if (category.value != 0) texts.requireText(formatText("shop_category_{0}", category.name));
    // Max is left out by its name, so its value may move when orders are added before it.
    for (auto& order : runtime::enumNames<CharacterCardSorter::SortType>())
        if (order.name != "Max") texts.requireText(formatText("ui_sorting_tag_{0}", order.name));
    // These orders are spelled out, so a new one has to be added by hand; "grade_asc" asks for
    // ui_sorting_tag_grade_asc.
    for (auto order :
         {"grade", "grade_asc", "gearId", "gearId_asc", "level", "level_asc", "getTime", "getTime_asc"})
        texts.requireText(formatText("ui_sorting_tag_{0}", order));
}

}
