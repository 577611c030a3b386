/*
 * Checks the conversions between names, keys, icons and colours of currencies and energies, the
 * costs and weights that depend on a number, and the limit on vibrations. Most tests walk through
 * rows of input and expected result. The vibration test is different: its steps build on each
 * other, because the switch and the time since the last request decide each answer.
 */
#include "data/config/gameconfig.h"

#include <gtest/gtest.h>

#include "data/config/gamestyle.h"
#include "platform/tavikgameplaystatics.h"
#include "runtime/device/device.h"
#include "runtime/runtime.h"

namespace Tavik::GameConfig {

TEST(GameConfig, FindsCurrenciesByNameAndKey) {
    struct Case {
        const char* text;
        int key, type;
    };
    // Names match in either case. A number in the text becomes a type even if no currency has it,
    // but its key is then 0, as for 123. 4294959206 is -8090 + 2^32 and must give 0 rather than
    // wrap round to the soft currency.
    for (auto [text, key, type] :
         {Case{"softcurrency", -8090, -8090}, Case{"PaidHardCurrency", 2147483583, 2147483583},
          Case{"-6050", -6050, -6050}, Case{"123", 0, 123}, Case{"gold", 0, 0}, Case{"", 0, 0},
          Case{"None", 0, 0}, Case{"4294959206", 0, 0}}) {
        EXPECT_EQ(CurrencyKey::convertCurrencyNameToCurrencyKey(text), key) << text;
        EXPECT_EQ(static_cast<int>(CurrencyKey::convertNameToType(text)), type) << text;
    }
}

TEST(GameConfig, FindsEnergiesByNameAndNumber) {
    struct Case {
        const char* text;
        int key;
    };
    // A number in the text is not the key: 1 finds the energy with key 9999, while 9999 itself
    // finds nothing and gives 0.
    for (auto [text, key] :
         {Case{"STAMINA", 9999}, Case{"1", 9999}, Case{"EnergyAdRecharge", 1212}, Case{"3", 12123},
          Case{"Dungeon_Revive_Ad", 168}, Case{"Dungeon_Revive_Time", 888},
          Case{"Gacha_Character_Ad", 124243}, Case{"Gacha_Gear_Ad", 123455}, Case{"quick_patrol_times", 1000},
          Case{"8", 1000}, Case{"9", 0}, Case{"9999", 0}, Case{"None", 0}, Case{"mana", 0}})
        EXPECT_EQ(Energy::convertEnergyNameToEnergyKey(text), key) << text;
    EXPECT_EQ(Energy::getEnergyIconNameByKey(123455), "Common-icon-ads");
    EXPECT_EQ(Energy::getEnergyIconNameByKey(1000), "");
    // An unknown key gives the same empty name as the known key 1000, which has no icon.
    EXPECT_EQ(Energy::getEnergyIconNameByKey(1), "");
}

TEST(GameConfig, GivesEachCurrencyItsIconAndColour) {
    using enum CurrencyKey::Type;
    using GameStyle::ColorState;
    struct Case {
        CurrencyKey::Type type;
        const char* icon;
        ColorState color;
    };
    for (auto [type, icon, color] :
         {Case{None, "", ColorState::Gray}, Case{SoftCurrency, "Common-icon-coin", ColorState::Blue},
          Case{PaidSoftCurrency, "Common-icon-coin", ColorState::Blue},
          Case{HardCurrency, "Common-icon-gem", ColorState::Purple},
          Case{PaidHardCurrency, "Common-icon-gem", ColorState::Purple},
          Case{Essence, "Common-icon-exp", ColorState::Gray},
          Case{ReviveToken, "MissionUI-icon-resurrection", ColorState::Gray},
          Case{DailyPoint, "Common-icon-star", ColorState::Gray},
          Case{WeeklyPoint, "Common-icon-star", ColorState::Gray},
          Case{NewbieMissionPoint, "Common-icon-star", ColorState::Gray}}) {
        EXPECT_EQ(CommonIcon::getCurrencyIconNameByType(type), icon);
        EXPECT_EQ(CommonIcon::getCurrencyIconNameByKey(static_cast<int>(type)), icon);
        EXPECT_EQ(GameStyle::getCurrencyColorState(type), color) << icon;
    }
    EXPECT_EQ(CommonIcon::getCurrencyIconNameByKey(7), "");
    // An unknown type has no icon but raises an error for its colour, so callers must not pass an
    // unchecked number to the colour rule.
    EXPECT_THROW(GameStyle::getCurrencyColorState(CurrencyKey::Type(7)), ArgumentOutOfRangeException);
}

// One line a rule: what it gives for the first argument, the next one, and so on.
TEST(GameConfig, Costs) {
    // Both ends are included, so -1 to 3 gives five results. The ranges reach beyond the valid
    // arguments to show what a rule gives there.
    auto results = [](auto rule, int first, int last) {
        std::vector<int> all;
        for (int i = first; i <= last; ++i) all.push_back(static_cast<int>(rule(i)));
        return all;
    };
    using Row = std::vector<int>;
    // Arguments 0 to 2 cost 1 to 3 tokens; -1 marks an argument outside that range, not a price.
    EXPECT_EQ(results(Dungeon::getRespawnTokenCost, -1, 3), (Row{-1, 1, 2, 3, -1}));
    EXPECT_EQ(results(Dungeon::getRespawnGemCost, -1, 3), (Row{-1, 50, 100, 150, -1}));
    EXPECT_EQ(results(Energy::getEnergyGemRechargeCost, -1, 4), (Row{0, 0, 300, 200, 100, 0}));
    // Tiers 1 to 5 weigh 12 divided by the tier, rounded down, so tier 5 gives 2. Other tiers
    // weigh 0.
    EXPECT_EQ(results(getTreasureTierWeight, 0, 6), (Row{0, 12, 6, 4, 3, 2, 0}));
    // The first entry belongs to progress 0. The count goes up at 1, 3, 6, 9, 12, 14, 17 and 20,
    // and at 14 it jumps from 9 to 11.
    EXPECT_EQ(results(Player::TeamSlotUnlock::getUnlockCountFromChapterProgress, 0, 21),
              (Row{4, 5, 5, 6, 6, 6, 7, 7, 7, 8, 8, 8, 9, 9, 11, 11, 11, 12, 12, 12, 13, 13}));
}

TEST(GameStyle, GradeColours) {
    using namespace GameStyle::GradeColor;
    // The index is the main grade; 0 and 8 lie outside the seven grades and take the nearest
    // colour.
    const runtime::Color colors[] = {G1, G1, G2, G3, G4, G5, G6, G7, G7};
    for (int main = 0; main <= 8; ++main) {
        EXPECT_EQ(getGearColor(main), colors[main]) << main;
        // A character's grade has its main grade in the tens, so 20 and 29 both take the colour of
        // main grade 2.
        EXPECT_EQ(getCharacterColor32(main * 10), colors[main]) << main;
        EXPECT_EQ(getCharacterColor32(main * 10 + 9), colors[main]) << main;
    }
    EXPECT_EQ(getGearColor(-3), G1);
    EXPECT_EQ(G2.toText(), "#21ee86");
}

TEST(Vibration, FollowsTheSwitchAndTheLimit) {
    runtime::LogCapture log;
    std::vector<std::string> requests;
    runtime::Device::record(&requests);
    auto vibrations = [&](bool force) {
        // Cleared first, so the size tells what this one call requested.
        requests.clear();
        TavikGamePlayStatics::performVibration(force);
        return requests.size();
    };
    auto wait = [](float seconds) {
        for (float t = 0; t < seconds; t += 0.1f) runtime::Runtime::step(0.1f);
    };
    EXPECT_EQ(vibrations(true), 0u);
    EXPECT_TRUE(TavikGamePlayStatics::setVibrationMode(true));
    EXPECT_EQ(vibrations(true), 1u);
    wait(0.7f);
    EXPECT_EQ(vibrations(false), 0u);
    EXPECT_EQ(vibrations(true), 1u);
    wait(0.7f);
    EXPECT_EQ(vibrations(false), 0u);  // the forced one counts too
    wait(0.5f);
    // 0.7 s after the last request was too early, and 0.7 + 0.5 = 1.2 s is enough. The time runs
    // from the forced request, not from the first one.
    EXPECT_EQ(vibrations(false), 1u);
    EXPECT_FALSE(TavikGamePlayStatics::setVibrationMode(false));
    // Force passes over the time limit but not over the switch.
    EXPECT_EQ(vibrations(true), 0u);
    // The recorder points to the local list, so it must be detached before the list goes.
    runtime::Device::record(nullptr);
}

}
