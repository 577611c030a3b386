#pragma once
// What the game gives to the player, as tables tell it: a type of reward and a few tagged parameters.
//
// Tables write it as one text, the target first, then the numbers that its type asks for:
//
//   "GiveCurrency(SoftCurrency, quantity=100)"
//   "GiveGear(Gloves1, grade=20, quantity=1, weight=5)"        weight: its share in the draws of a box
//
// What was really given is a RewardRecord (rewardrecord.h).
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(ProductRewardParamType, std::int32_t,
           None,                    // never found
           QuantityInt,             // amount, copies, draws, hours or points
           GradeInt,                // of a character or gear
           WeightInt,               // in the draws of a reward box
           DaysInt,                 // how long; in a RewardRecord the level
           ItemIdString,            // what the reward is about: an item, a card, a currency by name, a box ..
           PercentageBase10000Int,  // 10000 is 100 %
);

// The comments tell the target and the numbers that count.
NAMED_ENUM(ProductRewardCommandType, std::int16_t, Unknown,
           GiveCurrency,                      // currency by name; quantity
           GiveCharacter,                     // card; grade, quantity
           GiveGear,                          // gear; grade, quantity
           GiveRandomRewardBox,               // reward box; quantity: draws from it
           GiveAllRewardBox,                  // reward box: everything in it
           GiveRandomRewardGroup,             // reward group; quantity: draws from it
           GiveRandomBlueprint,               // quantity
           GivePatrolGold,                    // quantity: what so many hours of patrol earn
           GiveSubscription,                  // subscription
           GiveItem,                          // item; quantity
           GiveGachaTicket,                   // item; quantity
           GiveAccountExp,                    // quantity
           GiveEnergy,                        // energy by name; quantity
           QueueBundlePopUp,                  // bundle display
           GiveExtraPatrolEarningForDays,     // source; percentageBase10000, days
           GiveExtraQuickPatrolCountForDays,  // source; quantity, days
           GiveExtraMaxStaminaForDays,        // source; quantity, days
           GiveAdsFreeForDays,                // source; days
           GiveLifetimePrivilege, );

// One parameter. Table files store those with numbers as plain memory.
template <class T> struct RewardParamBlock {
    T value{};
    ProductRewardParamType type{};

    bool operator==(const RewardParamBlock&) const = default;
    void fields(FieldList& f) { f("value", value)("type", type); }
};
template <> struct RewardParamBlock<std::int32_t> {
    static constexpr bool AS_BYTES = true;
    std::int32_t value = 0;
    ProductRewardParamType type{};

    bool operator==(const RewardParamBlock&) const = default;
    void fields(FieldList& f) { f("value", value)("type", type); }
};

// The parameters of one kind. There are one to three of them.
template <class T> struct RewardParamArray {
    List<RewardParamBlock<T>> values;

    // The first parameter of that type counts.
    bool tryGetValue(ProductRewardParamType type, T& value) const {
        auto* block = find(type);
        value = block ? block->value : T{};
        return block;
    }
    // 0 or an empty text when there is none.
    const T& get(ProductRewardParamType type) const {
        static const T none{};
        auto* block = find(type);
        return block ? block->value : none;
    }
    // Replaces the parameter of that type, or adds it.
    RewardParamArray& set(ProductRewardParamType type, T value) {
        if (type == ProductRewardParamType::None) return *this;
        if (auto* block = const_cast<RewardParamBlock<T>*>(find(type)))
            block->value = std::move(value);
        else
            values.push_back({std::move(value), type});
        return *this;
    }

    bool operator==(const RewardParamArray&) const = default;
    void fields(FieldList& f) { f("values", values); }

private:
    const RewardParamBlock<T>* find(ProductRewardParamType type) const {
        if (type != ProductRewardParamType::None)
            for (auto& block : values)
                if (block.type == type) return &block;
        return nullptr;
    }
};

struct RewardInfo {
    ProductRewardCommandType rewardType{};
    RewardParamArray<std::int32_t> paramBlockInt;
    RewardParamArray<std::string> paramBlockString;

    static const Info<RewardInfo>& empty();  // the one that gives nothing

    const std::string& getItemId() const {
        return paramBlockString.get(ProductRewardParamType::ItemIdString);
    }
    int getQuantity() const { return paramBlockInt.get(ProductRewardParamType::QuantityInt); }
    int getGrade() const { return paramBlockInt.get(ProductRewardParamType::GradeInt); }
    int getWeight() const { return paramBlockInt.get(ProductRewardParamType::WeightInt); }

    std::string toText() const;
    static std::optional<RewardInfo> fromText(std::string_view text);
    bool operator==(const RewardInfo&) const = default;
    void fields(FieldList& f) {
        f("rewardType", rewardType)("paramBlockInt", paramBlockInt)("paramBlockString", paramBlockString);
    }
};

// Rewards as table rows hold them. An entry can be empty.
using Rewards = List<Info<RewardInfo>>;

}
