// The gacha.
#include "players/banners.h"
#include "players/riches.h"
#include "screens/gacha/resultpopup.h"
#include "screens/router/popups.h"
#include "tour/stops.h"

namespace Tavik {

namespace {

constexpr auto PAGE = "GachaPage", RATES = "GachaDetailPopUI", RESULT = "GachaCharacterResultPopup";

// Dereferences what get returns at once, so the id has to be one that the table holds.
const VoGachaInfo& banner(const std::string& id) { return *VoGachaInfo::manager().get(id); }

void gachaPage(Tour& tour) {
    tour.start();
    tour.openPage("Gacha");
    tour.look("friends");
    tour.tap(PAGE, "characterGachaItemList/infoButton");
    tour.look("friends-rates");
    tour.tap(RATES, "closeButton");
    tour.tap(PAGE, "CommonUITabBar/gear");
    tour.look("gear");
    tour.tap(PAGE, "gearGachaView/infoButton");
    tour.look("gear-rates");
    tour.tap(RATES, "CommonUITabBar/1");
    tour.look("gear-guarantee");
    tour.tap(RATES, "closeButton");

    Riches::everything();
    // One end serves both banners. The lambda below holds it by reference, so it must have run
    // before this function returns.
    DateTime end(2027, 3, 5, 21, 7);
    Banners::limit(banner("gacha_gear_1"), end);
    Banners::addBeside(banner("gacha_character_1"), [&](VoGachaInfo& feast) {
        Banners::limit(feast, end);
        feast.displayGroup = "gacha_feast";
        // Assigned from right to left: the pickup first, then the image from it. pickupsId must
        // already have an entry to overwrite.
        feast.displayImage = feast.pickupsId[0] = "character_2";
    });
    // The gear tab is still the chosen one, so the character tab has to come back before
    // btnNextGacha can lead to the added banner.
    tour.tap(PAGE, "CommonUITabBar/character");
    tour.tap(PAGE, "btnNextGacha");
    tour.look("featured");
    tour.tap(PAGE, "CommonUITabBar/gear");
    tour.look("gear-limited");
}

// A draw of these heroes, as if the first banner had given them.
void stageDraw(int option, const List<int>& heroes) {
    GachaService::GachaResult result;
    for (int hero : heroes) {
        // For hero 5 this gives "GiveCharacter(character_5, grade=10, quantity=1)". The parsed
        // result is dereferenced unchecked, so the text must stay readable for fromText.
        auto text = formatText("GiveCharacter(character_{0}, grade=10, quantity=1)", hero);
        result.rewards.push_back(makePtr<RewardInfo>(*RewardInfo::fromText(text)));
    }
    // The option is a place in the banner's list of costs. The callers below pass 0 with one hero
    // and 1 with ten, and nothing here compares the two.
    GachaPurchaseRequest request{"gacha_character_1", banner("gacha_character_1").gachaCostInfos[option], -1};
    GachaCharacterResultPopup::show(MAIN_BASE, GameStateID::UI_Main_Gacha).showResult(result, request);
}

void draw(Tour& tour) {
    constexpr auto NORMAL = "GachaNewNormalCharacter/UIE_Button_Confirm",
                   SPECIAL = "GachaNewSpecialCharacter/UIE_Button_Confirm";
    tour.start();
    Riches::gems(1000);
    tour.openPage("Gacha");
    stageDraw(0, {5});
    tour.look("chest", 1.1);
    tour.look("chest-open", 0.7);
    tour.look("friend", 1.2);
    tour.tap(RESULT, NORMAL);
    tour.look("one");

    stageDraw(1, {9, 22, 24, 26, 1, 2, 5, 22, 1, 26});
    tour.look("rare-chest", 1.1);
    tour.look("rare-chest-open", 0.7);
    tour.look("rare-shadow", 1.2);
    tour.look("rare-friend", 1.6);
    // One tap for each of the ten heroes. Taps 0 and 5 go to SPECIAL, the other eight to NORMAL;
    // in the list above these places hold heroes 9 and 2, so whoever reorders the list has to look
    // at this test too.
    for (int i = 0; i < 10; ++i) tour.tap(RESULT, i % 5 == 0 ? SPECIAL : NORMAL);
    tour.look("ten", 1);
}

}

Stops gachaStops() { return {{"gachaPage", gachaPage, {PAGE, RATES}}, {"gachaDraw", draw, {RESULT}}}; }

}
