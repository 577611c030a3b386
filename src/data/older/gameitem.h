#pragma once
// What a player can own, in the engine's own generic model. Items are shared and never change: a new amount
// is a new item.
#include "basics/fields.h"
#include "basics/names.h"
#include "core/text/localizationkey.h"

namespace ZephGameEngine {

struct GameItem {
    std::string templateId;  // which one of its kind

    GameItem() = default;
    explicit GameItem(std::string templateId) : templateId(std::move(templateId)) {}
    virtual ~GameItem() = default;

    virtual std::string toText() const;
    virtual std::string uniqueKey() const { return templateId; }
    virtual std::string enforcedType() const = 0;  // the kind: "currency"
    virtual Ptr<GameItem> Clone() const = 0;
    std::string itemType() const { return enforcedType(); }

    void fields(FieldList& f) { f("templateId", templateId); }
};

// An item of which there is an amount.
struct StackableItem : GameItem {
    int amount = 0;

    StackableItem() = default;
    explicit StackableItem(std::string templateId, int amount = 0)
        : GameItem(std::move(templateId)), amount(amount) {}

    std::string toText() const override { return GameItem::toText() + ", amount=" + std::to_string(amount); }
    std::string uniqueKey() const override { return enforcedType() + "-" + templateId; }
    void fields(FieldList& f) {
        GameItem::fields(f);
        f("amount", amount);
    }
};

// An item of which each piece is told from the others.
struct InventoryItem : GameItem {
    std::string itemId;  // a GUID in its text form

    using GameItem::GameItem;
    void fields(FieldList& f) {
        GameItem::fields(f);
        f("itemId", itemId);
    }
};

// What each kind T has of its own: the name T::TYPE, and copies.
template <class T, class Base> struct ItemKind : Base {
    using Base::Base;
    std::string enforcedType() const override { return T::TYPE; }
    Ptr<GameItem> Clone() const override { return makePtr<T>(static_cast<const T&>(*this)); }
};

struct CurrencyItem final : ItemKind<CurrencyItem, StackableItem> {
    static constexpr const char* TYPE = "currency";
    using ItemKind::ItemKind;
};

struct EnergyItem final : ItemKind<EnergyItem, StackableItem> {
    static constexpr const char* TYPE = "energy";
    using ItemKind::ItemKind;
};

struct ExpItem final : ItemKind<ExpItem, GameItem> {
    static constexpr const char* TYPE = "exp";
    int amount = 0;

    explicit ExpItem(int amount = 0) : ItemKind(TYPE), amount(amount) {}
    void fields(FieldList& f) {
        GameItem::fields(f);
        f("amount", amount);
    }
};

// Time of the subscription that `templateId` names.
struct SubscriptionItem final : ItemKind<SubscriptionItem, GameItem> {
    static constexpr const char* TYPE = "subscription";
    int seconds = 0;

    SubscriptionItem() = default;
    SubscriptionItem(std::string subscriptionId, int seconds)
        : ItemKind(std::move(subscriptionId)), seconds(seconds) {}
    void fields(FieldList& f) {
        GameItem::fields(f);
        f("seconds", seconds);
    }
};

// Something that is only shown.
struct DisplayItem final : ItemKind<DisplayItem, GameItem> {
    static constexpr const char* TYPE = "display";
    std::string amount;  // any text
    int rarity = 0;
    std::string iconName;
    ZephEngine::LocalizationKey displayName, description;

    // From the arguments of its code: icon, rarity, and if there are more amount, name and description.
    explicit DisplayItem(const List<std::string>& arguments);
};

}
