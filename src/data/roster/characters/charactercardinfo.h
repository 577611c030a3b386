#pragma once
// The characters that a player can own: one card each.
#include "data/table/infomanager.h"

namespace Tavik {

struct CharacterAssetConfig;

NAMED_ENUM(CharacterCardType, std::int32_t, Melee, Ranged, Special);

NAMED_ENUM(CharacterCardRarity, std::int32_t, Rare, SuperRare);

NAMED_ENUM(CharacterUltimateType, std::int32_t, Unknown, Attack, Heal, Defense, Summon);

struct CharacterCardInfo : ConfigInfo<std::string, CharacterCardInfo> {
    static constexpr std::string_view DATA_PREFIX = "Character/CharacterCardInfo";
    std::string cardId;
    CharacterCardType type{};
    CharacterCardRarity rarity{};
    std::string personalId;           // whom it shows: a team has one card of each person
    std::string displayName;          // key of its name
    std::string characterConfigPath;  // of its CharacterAssetConfig
    float speedBase = 0, critRateBase = 0;
    std::string mainWeaponId, ultimateSkillId;
    CharacterUltimateType ultimateType{};
    float ultGaugeBase = 0;  // charge that fills the ultimate
    List<std::string> characterSkills;
    std::string supportWeaponId;  // not read

    std::string getLocalizedName() const { return LocalizationKey{displayName}.toText(); }
    std::string getRarityAsKey() const { return rarity == CharacterCardRarity::Rare ? "R" : "S"; }

    // What it looks like. The file is loaded once for all who ask; without it each of these fails.
    using Picture = Future<Ptr<Sprite>>;
    Future<Ptr<CharacterAssetConfig>> getCharacterCardConfig() const;
    Picture getCharacterFullBodyPortrait() const;
    Picture getCharacterCardPortrait() const;
    Picture getCardIconAsync() const;
    // The last one as a function, for lists that load the icons of what is in view.
    const std::function<Picture()>& getCardIconAsyncFn() const;
    Future<AssetReference> getBattleChibiReferenceAsync() const;
    AssetReference getBattleChibiReference() const;  // throws before the file is there

    const std::string& _key() const { return cardId; }
    void fields(FieldList& f) {
        f("cardId", cardId)("type", type)("rarity", rarity)("personalId", personalId);
        f("displayName", displayName)("characterConfigPath", characterConfigPath);
        f("speedBase", speedBase)("critRateBase", critRateBase)("mainWeaponId", mainWeaponId);
        f("ultimateSkillId", ultimateSkillId)("ultimateType", ultimateType)("ultGaugeBase", ultGaugeBase);
        f("characterSkills", characterSkills)("supportWeaponId", supportWeaponId);
    }

private:
    mutable Future<Ptr<CharacterAssetConfig>> _config;  // stands for nothing before the first request
    mutable std::function<Picture()> _iconLoaderFn;
};

}
