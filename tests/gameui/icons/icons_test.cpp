// Square icons, light icons and amounts, as the player sees them.
#include "data/config/gamestyle.h"
#include "data/records/characterrecord.h"
#include "data/roster/gearinfo.h"
#include "gameui/icons/itemamount.h"
#include "gameui/icons/itemicondisplayui.h"
#include "gameui/icons/rewardicons.h"
#include "gameui/icons/squareitemiconbinder.h"
#include "gameui/icons/squareuiiconelement.h"
#include "gameui/sharedscreens.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik::test {

using testing::ElementsAre, testing::IsEmpty, testing::UnorderedElementsAre;
using Blocking = SquareUIIconElement::IconBlockingState;

static Info<RewardInfo> reward(std::string_view text) {
    return makePtr<RewardInfo>(RewardInfo::fromText(text).value());
}

static GearRecord lockedGear(int grade, int level) {
    GearRecord gear{"key", "Gloves2", level, grade};
    gear.setStatusFlag(GearRecord::RecordStatus::Locked, true);
    return gear;
}

struct Icons : SharedScreens {
    bool shows(const char* path) { return game.isShown("View", path); }
    SquareUIIconElement icon;
};

TEST_F(Icons, EveryKindOfRewardIsShownFromTableRowsAndFromRecords) {
    // What one icon should look like. The box is the ending of the ground sprite's name, and an
    // empty count means that no amount is written.
    struct Look {
        std::string picture, box, count;  // no box: no icon
    };
    struct Case {
        const char* text;
        Look square, light;
    };
    // Patrol gold is worth an amount that the adventure service works out, so the test asks for it
    // and does not write a fixed number. The 2 is the quantity of the case below.
    int patrolGold = 0;
    MainBaseServices::adventure().getPatrolGoldAmount(2, patrolGold);
    // Picture and colour of boxes and groups are taken from the configuration, so the cases follow
    // a change there.
    auto box = GameConfig::CommonIcon::getRewardBoxIconAndColorState("chest_chapter_1");
    auto group = GameConfig::CommonIcon::getRewardGroupIconAndColorState("gacha_character_normal");
    // A colour state of None is drawn with the gray box.
    auto colorOf = [](auto& icon) {
        return icon.second == GameStyle::ColorState::None ? "Gray" : stateText(icon.second);
    };
    const std::string plan = "ShopUI-icon-gear-upgarde-blueprint-universal";
    // For a kind without a picture the square icon stays, empty and gray, while the light list
    // leaves the reward out.
    const Look blank{"", "Gray", ""}, none;
    // The two kinds of icon differ in places: the square one writes no amount for characters and
    // tickets and leaves out a 1 for a box, where the light one shows "x3" and "x1". Large amounts
    // are shortened, so 12345 becomes "x12.35K".
    const Case cases[] = {
        {"GiveCurrency(HardCurrency, quantity=12345)",
         {"Common-icon-gem", "Purple", "x12.35K"},
         {"Common-icon-gem", "Purple", "x12.35K"}},
        {"GiveCharacter(character_2, grade=41, quantity=3)",
         {"character_2_square", "Purple", ""},
         {"character_2_square", "Purple", "x3"}},
        {"GiveGear(Core2, grade=32, quantity=1)", {"Core2", "Blue", ""}, {"Core2", "Blue", ""}},
        {"GiveRandomRewardBox(chest_chapter_1, quantity=2)",
         {box.first, colorOf(box), "x2"},
         {box.first, colorOf(box), "x2"}},
        {"GiveAllRewardBox(chest_chapter_1, quantity=1)",
         {box.first, colorOf(box), ""},
         {box.first, colorOf(box), "x1"}},
        {"GiveRandomRewardGroup(gacha_character_normal, quantity=4)",
         {group.first, colorOf(group), "x4"},
         {group.first, colorOf(group), "x4"}},
        {"GiveRandomBlueprint(quantity=5)", {plan, "Gray", "x5"}, {plan, "Gray", "x5"}},
        {"GivePatrolGold(SoftCurrency, quantity=2)",
         {"Common-icon-coin", "Blue", "x2"},
         {"Common-icon-coin", "Blue", SquareIconUtil::countText(patrolGold)}},
        {"GiveSubscription(month_card_n)", blank, none},
        {"GiveItem(blueprint_chip, quantity=7)",
         {"blueprint_chip", "Gray", "x7"},
         {"blueprint_chip", "Gray", "x7"}},
        {"GiveGachaTicket(ticket_gear, quantity=1)", blank, {"ticket_gear", "Gray", "x1"}},
        {"GiveAccountExp(quantity=20)",
         {"Common-icon-exp", "Orange", "x20"},
         {"Common-icon-exp", "Gray", "x20"}},
        {"GiveEnergy(Stamina, quantity=150)",
         {"Common-icon-energy", "Green", "x150"},
         {"Common-icon-energy", "Gray", "x150"}},
        {"QueueBundlePopUp(bundle)", blank, none},
        {"GiveExtraPatrolEarningForDays(card, percentageBase10000=2000, days=30)", blank, none},
        {"GiveExtraQuickPatrolCountForDays(card, quantity=1, days=30)", blank, none},
        {"GiveExtraMaxStaminaForDays(card, quantity=1, days=30)", blank, none},
        {"GiveAdsFreeForDays(card, days=30)", blank, none},
        {"GiveLifetimePrivilege()", blank, none},
    };
    // One case for each kind up to the last, nineteen in all. A new kind placed before the last
    // one stops the build until it gets a case here.
    static_assert(std::size(cases) == std::size_t(ProductRewardCommandType::GiveLifetimePrivilege));

    UIElement screen;
    StaticUISequence<SquareUIIconElement> squareRows{screen, "squareRows"},
        squareRecords{screen, "squareRecords"};
    RewardSquareIconElementListNew lightRows{screen, "lightRows"}, lightRecords{screen, "lightRecords"};
    Rewards rows;
    List<RewardRecord> records;
    for (auto& each : cases) {
        auto& row = *rows.emplace_back(reward(each.text));
        // The record repeats what the table row says and adds level 6, which a row does not have.
        // This makes the level checks at the end possible.
        records.emplace_back(row.getItemId(), row.rewardType, row.getQuantity(), row.getGrade(), 6);
        squareRows.addElement().setRewardInfo(row);
        squareRecords.addElement().setRewardRecord(records.back());
    }
    lightRows.setRewards(rows);
    lightRecords.setRewards(records);
    auto squares =
        R"("box": ["wide top"], "ZephNamespaceScope": {}, "Grid": {"cell": [96, 96], "gap": [6, 10]},
        "ViewListBinder": {"subUITemplate": "@icon"},
        "kids": [{"use": "UI/Parts/SquareIcon", "name": "icon", "ZephNamespaceScope": null, "ZephScope": {}}])";
    // Doubled braces stand for single ones in the pattern. The inserted text is not scanned again,
    // so its own braces are written once.
    game.show(formatText(R"({{"use": "UI/Kit/Page", "ZephScope": {{}}, "Column": {{"gap": 24}}, "kids": [
        {{"name": "squareRows", {0}}}, {{"name": "squareRecords", {0}}},
        {{"use": "UI/Parts/RewardGrid", "name": "lightRows", "ZephGridLayoutGroup": {{"cell": [96, 96]}}}},
        {{"use": "UI/Parts/RewardGrid", "name": "lightRecords", "ZephGridLayoutGroup": {{"cell": [96, 96]}}}}]}})",
                         squares),
              screen);
    // Gives the pictures time to load before they are read.
    game.step(8);

    auto seen = [&](const std::string& icon, const char* item, const char* character, const char* ground,
                    const char* count) {
        // A hidden part gives an empty text, so joining the item and the character yields the one
        // that is visible. If both were shown, the joined names would match no case.
        auto spriteOf = [&](const char* part) {
            return game.isShown("View", icon + part) ? game.sprite("View", icon + part) : "";
        };
        return std::tuple(spriteOf(item) + spriteOf(character), spriteOf(ground),
                          game.text("View", icon + count));
    };
    auto wanted = [](const Look& look) { return std::tuple(look.picture, "box_" + look.box, look.count); };
    // i counts the cases and place counts the light icons, which fall behind after a reward that
    // was left out.
    for (int i = 0, place = 0; auto& each : cases) {
        SCOPED_TRACE(each.text);
        auto square = [&](const char* list) {
            return seen(formatText("{0}/{1}/", list, i), "itemIcon", "characterIcon", "box", "count");
        };
        bool isPatrol = rows[i]->rewardType == ProductRewardCommandType::GivePatrolGold;
        EXPECT_EQ(square("squareRows"), wanted(each.square));
        // A record of patrol gold gives the square icon no picture and a gray box, though the
        // amount is still written.
        EXPECT_EQ(square("squareRecords"), wanted(isPatrol ? Look{"", "Gray", "x2"} : each.square));
        if (!each.light.box.empty()) {
            for (auto* list : {"lightRows", "lightRecords"})
                EXPECT_EQ(seen(formatText("{0}/{1}/", list, place), "UIE_Image_Icon_Item",
                               "UIE_Image_Icon_Character", "UIE_MainGrade_Background", "UIE_Text_Item_Count"),
                          wanted(each.light));
            // The index keeps the position in the original rewards. The subscription at 8 is left
            // out, so the item behind it stands at place 8 with index 9.
            EXPECT_EQ(lightRecords[place++].index, i);
        }
        ++i;
    }
    // Seven of the nineteen kinds have no light icon.
    EXPECT_EQ(lightRows.size(), 12);
    // Grade 32 ends in 2, which is the step shown. Gear from a table row has no level, while gear
    // from the record shows its 6.
    EXPECT_THAT(game.texts("View", "squareRows/2"), UnorderedElementsAre("S", "2"));
    EXPECT_THAT(game.texts("View", "squareRecords/2/level"), ElementsAre("6", "Lv"));
    EXPECT_THAT(game.texts("View", "lightRows/2"), UnorderedElementsAre("S", "2"));
}

TEST_F(Icons, GearShowsItsLevelStepsLockAndTagsUntilTheReset) {
    showPart("SquareIcon", icon, R"(, "box": ["middle", 0, 0, 118, 118])");
    icon.setGearRecord(lockedGear(41, 23));
    icon.setEquipped(true);
    icon.setAttentionTagEnable(true);
    icon.setSelected(true);
    game.step();
    EXPECT_EQ(game.text("View", "level"), "23 Lv");
    EXPECT_EQ(game.text("View", "step"), "1");
    EXPECT_EQ(game.text("View", "banner"), "Worn");
    EXPECT_EQ(game.sprite("View", "sign"), "Gloves");
    for (auto* part : {"lock", "attention", "selectedMark"}) EXPECT_TRUE(shows(part)) << part;

    icon.setBlockingEnable(Blocking::selected);
    EXPECT_TRUE(shows("dim") && shows("tick"));
    // Taking the blocking away removes the dimming but not the tick, which has to be switched off
    // separately or by a reset.
    icon.setBlockingEnable(Blocking::none);
    EXPECT_TRUE(!shows("dim") && shows("tick"));

    icon.resetView();
    // Grade 30 has no step and gear from the table has no level, so whatever is still visible of
    // the listed parts would be left over from before the reset.
    icon.setGearInfo("Gloves1", 30);
    for (auto* part : {"level", "step", "banner", "lock", "attention", "selectedMark", "tick"})
        EXPECT_FALSE(shows(part)) << part;
}

TEST_F(Icons, AViewThatComesLaterOrFromAnotherIconShowsOnlyTheLastContent) {
    // No view exists yet. The content has to be kept in the element, and what was set before the
    // reset must not reach a view that is bound later.
    icon.setGearRecord(lockedGear(41, 23));
    icon.setTickEnable(true);
    icon.resetView();
    icon.setSpecialProductIcon(ProductRewardCommandType::GiveAccountExp, "", 5);
    icon.setBlockingEnable(Blocking::active);
    // Used for the late view and again after the view has come back from the other icon, since
    // both must end in the same picture.
    auto expectExperience = [&] {
        EXPECT_EQ(game.text("View"), "x5");
        EXPECT_EQ(game.sprite("View", "box"), "box_Orange");
        EXPECT_TRUE(shows("dim"));
        for (auto* part : {"gear", "lock", "tick"}) EXPECT_FALSE(shows(part)) << part;
    };
    showPart("SquareIcon", icon);
    expectExperience();

    SquareUIIconElement other;
    other.setGearRecord(lockedGear(20, 9));
    // Replaces the 9 of the record, so the view has to show the level that was set last.
    other.setGearLevelText(1);
    other.setBlockingEnable(Blocking::selected);
    auto& view = game.get<ZephScope>("View");
    view.setPropertyMap(other.map());
    game.step();
    EXPECT_EQ(game.text("View", "level"), "1 Lv");
    EXPECT_TRUE(shows("dim") && shows("tick") && shows("lock"));
    // Checked without a step in between: going back to the first map must clear the other icon's
    // level, lock and tick at once.
    view.setPropertyMap(icon.map());
    expectExperience();
}

TEST_F(Icons, APortraitThatComesLateDoesNotCoverWhatIsShownByThen) {
    icon.setCharacterInfo("character_2", 10);
    // Set while the portrait of the character is still loading. After ten steps it has had time to
    // arrive, and it must not switch the character image on over the item.
    icon.setItem("blueprint_chip", 1);
    game.step(10);
    EXPECT_FALSE(icon.characterIcon.enabled());

    SquareIconElementNew light;
    showPart("RewardIcon", light);
    Promise<Ptr<Sprite>> slow, quick;
    using Display = SquareIconDisplayInfo_Item;
    // The loop runs over copies of the promises, and the lambda copies them once more. Copies
    // share one state, so resolving the originals below still reaches the futures handed out.
    for (auto& load : {slow, quick})
        light.setDisplay(
            {.iconSlot = Display::IconSlotType::Character, .iconAsyncFn = [load] { return load.future(); }});
    // The request made last is answered first. The older one ends afterwards and has to be
    // ignored, or it would replace "star 2".
    quick.resolve(Assets::get<Sprite>("UI/Parts[star 2]"));
    slow.resolve(Assets::get<Sprite>("UI/Parts[star 1]"));
    EXPECT_EQ(game.sprite("View", "UIE_Image_Icon_Character"), "star 2");
}

TEST_F(Icons, WhatIsInNoTableIsLoggedAndShowsNoPicture) {
    game.log.allow("nothing");
    showPart("SquareIcon", icon);
    for (auto* text :
         {"GiveGear(nothing, grade=40)", "GiveCharacter(nothing, grade=40)", "GiveItem(nothing)"}) {
        // Good gear of grade 41 comes first, so a colour, step or rarity that survives the reset
        // would show up in the checks.
        icon.setGearInfo("Gloves2", 41);
        icon.resetView();
        icon.setRewardInfo(*reward(text));
        game.step();
        EXPECT_EQ(icon.contentInfo.itemId, "");
        EXPECT_EQ(game.sprite("View", "box"), "box_Gray");
        EXPECT_FALSE(shows("rarity") || shows("step"));
    }
    game.log.expect("GearInfo not found: nothing");
    game.log.expect("CharacterCardInfo not found: nothing");
    game.log.expect("isValidItemId: itemId is null or empty");
    RewardSquareIconElementListNew list;
    // Unknown gear, an unknown character, an item without an id, the empty reward and a null
    // pointer are dropped. An item that has an id but no table row is kept, still with its place
    // 5.
    list.setRewards(Rewards{reward("GiveGear(nothing)"), reward("GiveCharacter(nothing)"),
                            reward("GiveItem(quantity=1)"), RewardInfo::empty(), nullptr,
                            reward("GiveItem(nothing)")});
    ASSERT_EQ(list.size(), 1);
    EXPECT_EQ(list[0].index, 5);
    EXPECT_TRUE(game.log.has("Not Implemented Reward Type: Unknown"));
}

TEST_F(Icons, TapsAndLongPressesReachTheOwner) {
    showPart("SquareIcon", icon);
    std::vector<std::string> heard;
    RegistrationGroup handles;
    icon.setIndex(4);
    handles += icon.onSelectClicked().register_(
        [&](SquareUIIconElement& tapped) { heard.push_back(toText(tapped.index)); });
    handles += icon.onLongPressed().register_(
        [&](auto&, bool isDown, auto&) { heard.push_back(isDown ? "down" : "up"); });
    game.tap("View", "selectButton");
    game.hold("View", "selectButton", 1.3);
    // A short tap reports "up" before the selection. A long hold reports "down" and "up" but does
    // not count as a selection, so "4" appears once.
    EXPECT_THAT(heard, ElementsAre("up", "4", "down", "up"));
}

TEST_F(Icons, ATapOnGearOrACharacterOpensItsPreview) {
    // Stands in for the real previews and notes what would be opened; it returns null because no
    // panel is created.
    struct Previews : RewardPreviews {
        std::vector<std::string> opened;
        UIPanelElement* showGear(const Info<GearInfo>& gear, int grade) override {
            opened.push_back(formatText("{0} {1}", gear->gearId, grade));
            return nullptr;
        }
        UIPanelElement* showCharacter(const CharacterRecord& preview) override {
            opened.push_back(preview.toText());
            return nullptr;
        }
    };
    auto previews = makePtr<Previews>();
    RewardPreviews::setCurrent(previews);
    RewardSquareIconElementListNew list;
    list.setRewards(Rewards{reward("GiveGear(Core2, grade=32)"), reward("GiveAccountExp(quantity=1)"),
                            reward("GiveCharacter(character_2, grade=20)")},
                    {}, SquareIconUtil::tryShowInfoPopUpOnClick);
    showPart("RewardList", list);
    for (auto* place : {"0", "1", "2"}) game.tap("View", place);
    // The experience in the middle opens nothing. The preview of a character is a record made for
    // the purpose, with the reward's grade and level 1.
    EXPECT_THAT(previews->opened, ElementsAre("Core2 32", "[G20] character_2 (lv.01) : Preview"));
}

TEST_F(Icons, ALightIconTellsWhichPartsItsFileLacks) {
    // The count part exists but has no label, while the gear level part goes by another name and
    // is not found. The first message names the one missing label, the second lists both parts.
    game.log.expect("Cannot find Label: UIE_Text_Item_Count");
    game.log.expect("Cannot find component: UIE_Text_Item_Count, UIE_Text_Gear_Lv");
    SquareIconElementNew light;
    light.setDisplay({"Core2", 3});
    showPart("RewardIcon", light,
             R"(, "@UIE_Text_Gear_Lv": {"name": "other"}, "@UIE_Text_Item_Count": {"Label": null})");
}

TEST_F(Icons, AnAmountFollowsItsOwnCurrencyOrItemUntilTheReset) {
    auto& wallet = MainBaseServices::wallet();
    // The amount is added with false and then announced by hand for that one key, so the element
    // hears exactly which currency has changed.
    auto add = [&](int key, int amount) {
        wallet.addCurrency(key, amount, false);
        wallet.notifyCurrencyChange(key);
    };
    // Brings the gold to exactly 12345, whatever the wallet held at the start.
    add(Currency::GOLD, 12345 - int(wallet.getTotalGoldCurrency()));
    ItemAmountUIElement amount;
    amount.set(VoProduct::CostType::SoftCurrency, "");
    showPart("Amount", amount);
    add(Currency::GEMS, 5);
    // Gems do not concern a gold amount, so the shortened first text stays. Paid gold counts
    // towards the gold total, and this change writes the number in full: 12345 + 5 = 12350.
    EXPECT_EQ(game.text("View"), "12.35K");
    add(Currency::PAID_GOLD, 5);
    EXPECT_EQ(game.text("View"), "12350");

    amount.set(VoProduct::CostType::Item, "ticket_gear");
    // Neither gold nor another item may touch the amount now that it follows the tickets, so it
    // stays at 0.
    add(Currency::GOLD, 1);
    MainBaseServices::inventory().addItem("blueprint_chip", 9);
    EXPECT_EQ(game.text("View"), "0");
    EXPECT_EQ(game.sprite("View", "icon"), "ticket_gear");
    MainBaseServices::inventory().addItem("ticket_gear", 2);
    // After the reset the amount no longer follows the inventory: the text stays at 2 although
    // there are four tickets by then.
    amount.reset();
    MainBaseServices::inventory().addItem("ticket_gear", 2);
    EXPECT_EQ(game.text("View"), "2");
    // This cost type is neither a currency nor an item to count, so it is refused with an
    // exception.
    EXPECT_THROW(amount.set(VoProduct::CostType::OutOfStock, ""), ArgumentOutOfRangeException);
}

}
