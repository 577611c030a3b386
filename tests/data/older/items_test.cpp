/*
 * Turns short text codes into game items and back, and then keeps such items in the inventory. The
 * factory picks the item class by the word before the bracket and reports bad input by exceptions
 * or an empty result. The inventory is one shared instance with a map for each stackable kind, a
 * set for single pieces and a validator for each kind that consults the loaded tables. What one
 * test stores there is therefore not local to it.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "data/older/controllers/controllerinfos.h"
#include "data/older/controllers/zephinventorycontroller.h"
#include "data/older/gameitemfactory.h"

using namespace ZephGameEngine;
using runtime::LogCapture;

TEST(GameItems, AreReadFromTheirCodesAndWrittenAgain) {
    struct Case {
        const char *code, *text, *again;
    };
    // Each case holds the input code, the item's readable text and the code written from a clone,
    // so Clone must keep what encode needs. Spaces after commas are lost on the way:
    // "currency(gold, 100)" returns as "currency(gold,100)". The two Conditional codes list no
    // condition before their items: AND over nothing is true and yields the first item, OR over
    // nothing is false and yields the second.
    for (auto& [code, text, again] : {
             Case{"currency(gold, 100)",
                  "CurrencyItem: templateId=gold, uniqueKey=currency-gold, itemType=currency, amount=100",
                  "currency(gold,100)"},
             {"energy(stamina,-5)",
              "EnergyItem: templateId=stamina, uniqueKey=energy-stamina, itemType=energy, amount=-5",
              "energy(stamina,-5)"},
             {"exp(7)", "ExpItem: templateId=exp, uniqueKey=exp, itemType=exp", "exp(7)"},
             {"subscription(month_card_n,3600)",
              "SubscriptionItem: templateId=month_card_n, uniqueKey=month_card_n, itemType=subscription",
              "subscription(month_card_n,3600)"},
             {"Conditional(AND,exp(1),exp(2))", "ExpItem: templateId=exp, uniqueKey=exp, itemType=exp",
              "exp(1)"},
             {"Conditional(OR,exp(1),exp(2))", "ExpItem: templateId=exp, uniqueKey=exp, itemType=exp",
              "exp(2)"},
         }) {
        auto item = GameItemFactory::decode(code);
        EXPECT_EQ(item->toText(), text);
        EXPECT_EQ(GameItemFactory::encode(*item->Clone()), again);
    }
    // OR without conditions falls to the second item, and here there is none. The result is an
    // empty pointer, not an exception.
    EXPECT_FALSE(GameItemFactory::decode("Conditional(OR,exp(1))"));

    auto display = castPtr<DisplayItem>(GameItemFactory::decode("display(icon_chest,3,x5,chest,chest_desc)"));
    // The template id keeps the whole argument text, while the other members are cut out of it by
    // position: rarity is the second part as a number, amount the third as plain text.
    EXPECT_EQ(display->templateId, "icon_chest,3,x5,chest,chest_desc");
    EXPECT_EQ(display->rarity, 3);
    EXPECT_EQ(display->amount, "x5");
    EXPECT_EQ(display->description.key, "chest_desc");

    auto json = runtime::parseJson(R"({"templateId": "gold", "amount": 3})", "item");
    EXPECT_EQ(GameItemFactory::encode(*GameItemFactory::convert("currency", json)), "currency(gold,3)");
}

TEST(GameItems, RefuseWhatIsNoItem) {
    LogCapture log;
    // Type words are case sensitive. An unknown word throws before anything is logged, whereas an
    // amount that is no number is logged with its arguments and then throws.
    EXPECT_THROW(GameItemFactory::decode("Currency(gold,1)"), NotSupportedException);
    EXPECT_EQ(log.count(), 0);
    EXPECT_THROW(GameItemFactory::decode("currency(gold,many)"), FormatException);
    EXPECT_TRUE(log.has("Error Decoding GameItem: currency - gold, many"));
    EXPECT_THROW(GameItemFactory::decode("energy(stamina)"), IndexOutOfRangeException);
    EXPECT_THROW(GameItemFactory::decode("Conditional(Party,exp(1))"), NotSupportedException);
    EXPECT_THROW(GameItemFactory::createStackable("exp", "exp", 1), NotSupportedException);

    // The id is split at the first hyphen, so a template id may contain hyphens itself. An id
    // without one is refused.
    auto [type, templateId] = GameItemFactory::parseItemId("energy-a-b");
    EXPECT_EQ(type + "|" + templateId, "energy|a-b");
    EXPECT_THROW(GameItemFactory::parseItemId("energy"), ArgumentException);
}

TEST(Inventory, ShowsAmountsByKind) {
    auto& inventory = ZephInventoryController::instance();
    // Declared before the handle because the callbacks write to it by reference: locals are
    // destroyed in reverse order, so the handle goes first.
    std::string trace;
    auto write = [&](auto what) {
        // The trailing pack lets one lambda serve as handler for added, removed and replaced
        // entries, which may pass different numbers of arguments. On a replacement the second
        // argument is the new item, as "now gold 7" shows.
        return [&trace, what](const std::string& id, const Ptr<CurrencyItem>& item, const auto&...) {
            trace += formatText("{0} {1} {2}, ", what, id, item->amount);
        };
    };
    auto handle = observable::ChangeEventsExtension::register_(*inventory.currencyMap, write("new"),
                                                               write("gone"), write("now"));

    // Asking for an unknown item gives 0 and creates no entry; otherwise the next line would be
    // traced as "now" instead of "new".
    EXPECT_EQ(inventory.getStackableItemAmount("currency", "gold", false), 0);
    inventory.setStackableItemAmount("currency", "gold", 5);
    // Held across the next change to show that a new amount replaces the stored item and does not
    // alter it: this one still says 5 while the map says 7.
    auto before = inventory.tryGetStackableItem("currency", "gold");
    inventory.setStackableItemAmount("currency", "gold", 7);
    // The same id under another kind lands in another map, so the currency trace does not grow.
    inventory.setStackableItemAmount("energy", "gold", 1);
    EXPECT_EQ(trace, "new gold 5, now gold 7, ");
    EXPECT_EQ(before->amount, 5);
    EXPECT_EQ(inventory.getStackableItemAmount("currency", "gold", false), 7);
    EXPECT_EQ(inventory.energyMap->get("gold")->amount, 1);
    EXPECT_EQ(inventory.getStackableMap("currency"), inventory.getStackableMap("currency"));
    EXPECT_THROW(inventory.setStackableItemAmount("exp", "exp", 1), NotSupportedException);
}

TEST(Inventory, KeepsSinglePiecesApartAndKnowsWhatTheTablesList) {
    struct Sword : InventoryItem {
        explicit Sword(const char* id) : InventoryItem("sword") { itemId = id; }
        std::string enforcedType() const override { return "weapon"; }
        Ptr<GameItem> Clone() const override { return makePtr<Sword>(*this); }
    };
    auto& inventory = ZephInventoryController::instance();
    // The second "a" takes the place of the first, which leaves two pieces.
    for (auto* id : {"a", "b", "a"}) inventory.inventorySet->upsert(makePtr<Sword>(id));
    EXPECT_EQ(inventory.inventorySet->size(), 2);

    auto gold = makePtr<ZephCurrencyInfo>();
    gold->templateId = "gold";
    // The validators look ids up in the table of their own kind: "gold" is valid as currency once
    // this row exists, but not as energy.
    ZephCurrencyInfo::manager().setInfos({gold});
    EXPECT_TRUE(inventory.validators.get("currency")(CurrencyItem("gold")));
    EXPECT_FALSE(inventory.validators.get("currency")(CurrencyItem("silver")));
    EXPECT_FALSE(inventory.validators.get("energy")(EnergyItem("gold")));
}
