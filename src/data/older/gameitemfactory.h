#pragma once
// Items as command strings:
//
//   currency(gold,100)    energy(stamina,5)    exp(250)    subscription(month_card_n,3600)
//   display(icon,rarity,amount,name,description)
//   Conditional(condition, item when it is met, item when it is not)
//
// How to add a kind: some lines in the constructor of the list in the .cpp.
#include <functional>

#include "basics/json.h"
#include "data/older/gameitem.h"

namespace ZephGameEngine {

class GameItemFactory {
public:
    using Encoder = std::function<std::string(const GameItem& item)>;
    using Decoder = std::function<Ptr<GameItem>(const List<std::string>& arguments)>;
    using Converter = std::function<Ptr<GameItem>(const runtime::Json& json)>;

    // Empty for a condition that is not met and names no other item. Throws for an unknown kind; what a
    // decoder refuses is logged with the code, and thrown on.
    static Ptr<GameItem> decode(std::string_view data);
    static std::string encode(const GameItem& item);
    static Ptr<GameItem> convert(const std::string& type, const runtime::Json& json);
    // Throws for a kind without amounts.
    static Ptr<StackableItem> createStackable(const std::string& type, const std::string& templateId,
                                              int amount);

    // The parts of a unique key: "energy-stamina". Throws ArgumentException when it has only one.
    struct ItemId {
        std::string type, templateId;
    };
    static ItemId parseItemId(std::string_view id);

    // These throw for a kind that is there already.
    static void registerEncoder(const std::string& type, Encoder encoder);
    static void registerDecoder(const std::string& type, Decoder decoder);
    static void registerConverter(const std::string& type, Converter converter);
};

}
