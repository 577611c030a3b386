/*
 * Turns items into command strings and back, reads them from JSON, and creates stackable items by
 * kind. Four tables lead from the name of a kind to a function. ItemKinds fills them when one is
 * first needed, and the register methods add to three of them. A conversion looks up its kind and
 * throws NotSupportedException when the table has none.
 */
#include "data/older/gameitemfactory.h"

#include "basics/names.h"
#include "data/conditions/conditionfactory.h"

namespace ZephGameEngine {

using Arguments = List<std::string>;
using StackableCreator = Ptr<StackableItem> (*)(const std::string& templateId, int amount);

struct ItemKinds {
    OrderedMap<std::string, GameItemFactory::Encoder> encoders;
    OrderedMap<std::string, GameItemFactory::Decoder> decoders;
    OrderedMap<std::string, GameItemFactory::Converter> converters;
    OrderedMap<std::string, StackableCreator> stackableCreators;

    ItemKinds() {
        // The encoder and the decoder of a kind must agree on the order of the arguments: here the
        // id, then the seconds.
        add<SubscriptionItem>(
            [](const SubscriptionItem& item) -> Arguments {
                return {item.templateId, toText(item.seconds)};
            },
            [](const Arguments& a) { return makePtr<SubscriptionItem>(a[0], numberArgument<int>(a[1])); });
        addStackable<EnergyItem>();
        addStackable<CurrencyItem>();
        add<ExpItem>([](const ExpItem& item) -> Arguments { return {toText(item.amount)}; },
                     [](const Arguments& a) { return makePtr<ExpItem>(numberArgument<int>(a[0])); });
        // This name and the next get a decoder only, so encode and convert throw for them unless
        // somebody registers more.
        decoders.add(DisplayItem::TYPE, [](const Arguments& a) { return makePtr<DisplayItem>(a); });
        decoders.add("Conditional", [](const Arguments& a) -> Ptr<GameItem> {
            // The condition is asked once, while decoding, and the result is the item of the
            // chosen branch. Without a third argument an unmet condition gives null, so callers of
            // decode must expect that.
            if (ConditionFactory::makeCondition(a[0])->isCompleted()) return GameItemFactory::decode(a[1]);
            return a.size() > 2 ? GameItemFactory::decode(a[2]) : nullptr;
        });
    }

    template <class T, class Decode> void add(Arguments (*argumentsOf)(const T& item), Decode decode) {
        encoders.add(T::TYPE, [argumentsOf](const GameItem& item) {
            // The cast throws std::bad_cast when an item gives this kind as its own without being
            // a T.
            return InfoUtil::buildCommandString(T::TYPE, argumentsOf(dynamic_cast<const T&>(item)));
        });
        decoders.add(T::TYPE, decode);
        converters.add(T::TYPE, [](const runtime::Json& json) {
            return makePtr<T>(runtime::fromJson<T>(json, T::TYPE));
        });
    }
    template <class T> void addStackable() {
        add<T>(
            [](const T& item) -> Arguments {
                return {item.templateId, toText(item.amount)};
            },
            [](const Arguments& a) { return makePtr<T>(a[0], numberArgument<int>(a[1])); });
        // Only kinds added this way can be made from a template and an amount; for others, such as
        // "exp", createStackable throws.
        stackableCreators.add(T::TYPE, [](const std::string& id, int amount) -> Ptr<StackableItem> {
            return makePtr<T>(id, amount);
        });
    }
};

static ItemKinds& kinds() {
    static auto* const all = new ItemKinds;
    return *all;
}

template <class Map> static auto& find(Map& map, const std::string& type, const char* complaint) {
    auto* found = map.find(type);
    if (!found) throw NotSupportedException(complaint + type);
    return *found;
}

Ptr<GameItem> GameItemFactory::decode(std::string_view data) {
    auto [type, arguments] = InfoUtil::parseCommand(data);
    // An unknown kind throws before the try and is not logged at this level. An error inside a
    // nested "Conditional" is logged again by each decode that it passes through.
    auto& decoder = find(kinds().decoders, type, "Missing Decoder for ItemType: ");
    try {
        return decoder(arguments);
    } catch (const std::exception&) {
        LogUtil::logError("Error Decoding GameItem: " + type + " - " + joinText(arguments, ", "));
        throw;
    }
}

std::string GameItemFactory::encode(const GameItem& item) {
    return find(kinds().encoders, item.enforcedType(), "Missing Encoder for ItemType: ")(item);
}

Ptr<GameItem> GameItemFactory::convert(const std::string& type, const runtime::Json& json) {
    return find(kinds().converters, type, "Missing Converter for ItemType: ")(json);
}

Ptr<StackableItem> GameItemFactory::createStackable(const std::string& type, const std::string& templateId,
                                                    int amount) {
    return find(kinds().stackableCreators, type, "Unknown ItemType: ")(templateId, amount);
}

GameItemFactory::ItemId GameItemFactory::parseItemId(std::string_view id) {
    // The first "-" counts: "energy-stamina" gives "energy" and "stamina", and "a-b-c" gives "a"
    // and "b-c". So a template may contain a "-", but a kind must not.
    auto cut = id.find('-');
    if (cut == id.npos) throw ArgumentException(formatText("\"{0}\" is no item id: it has no \"-\".", id));
    return {std::string(id.substr(0, cut)), std::string(id.substr(cut + 1))};
}

void GameItemFactory::registerEncoder(const std::string& type, Encoder encoder) {
    kinds().encoders.add(type, std::move(encoder));
}
void GameItemFactory::registerDecoder(const std::string& type, Decoder decoder) {
    kinds().decoders.add(type, std::move(decoder));
}
void GameItemFactory::registerConverter(const std::string& type, Converter converter) {
    kinds().converters.add(type, std::move(converter));
}

}
