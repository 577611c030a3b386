/*
 * Finds the pictures and the battle figure of a card by way of its asset config, which is
 * requested on first use and kept in the card. Each picture waits for that config and then asks it
 * for the sprite, in the quality that is set once the config is there. Errors travel inside the
 * returned futures, except in getBattleChibiReference, which needs the config at once.
 */
#include "data/roster/characters/charactercardinfo.h"

#include "data/roster/characters/characterassetconfig.h"
#include "platform/assets/spriteatlassystem.h"

namespace Tavik {

namespace {

Future<Ptr<CharacterAssetConfig>> loadConfig(const CharacterCardInfo& card) {
    if (card.characterConfigPath.empty())
        return futures::failure<Ptr<CharacterAssetConfig>>("Id" + card.cardId +
                                                           " :CharacterConfigPath.isNullOrEmpty");
    auto load = AssetManager::assetLoader().loadAssetAsync<CharacterAssetConfig>(card.characterConfigPath);
    // A load can finish and still bring null. Turning that into a failure here lets the later
    // steps use the config without checking it.
    return futures::tryMap(load, [id = card.cardId, path = card.characterConfigPath](auto& config) {
        if (!config) throw Exception(formatText("{0}: cannot load {1}", id, path));
    });
}

// What a function of the loaded file makes of the quality at that moment.
template <class Load> CharacterCardInfo::Picture picture(const CharacterCardInfo& card, Load load) {
    return card.getCharacterCardConfig().flatmap(
        [load](auto& config) { return std::invoke(load, *config, SpriteAtlasSystem::quality()); });
}

}

Future<Ptr<CharacterAssetConfig>> CharacterCardInfo::getCharacterCardConfig() const {
    try {
        if (!_config) _config = loadConfig(*this);
    } catch (...) {
        // Whatever starting the load throws becomes a failed future, so callers have one way to
        // handle errors.
        _config = futures::failure<Ptr<CharacterAssetConfig>>(std::current_exception());
    }
    return _config;
}

CharacterCardInfo::Picture CharacterCardInfo::getCharacterFullBodyPortrait() const {
    return picture(*this, &CharacterAssetConfig::getFullBodyPortraitAsync);
}
CharacterCardInfo::Picture CharacterCardInfo::getCharacterCardPortrait() const {
    return picture(*this, &CharacterAssetConfig::getIconSpriteAsync);
}
CharacterCardInfo::Picture CharacterCardInfo::getCardIconAsync() const {
    return picture(*this, &CharacterAssetConfig::getCardIconSpriteAsync);
}

const std::function<CharacterCardInfo::Picture()>& CharacterCardInfo::getCardIconAsyncFn() const {
    // The function holds a pointer to this card, so it must not be called once the card is gone.
    if (!_iconLoaderFn) _iconLoaderFn = [this] { return getCardIconAsync(); };
    return _iconLoaderFn;
}

Future<AssetReference> CharacterCardInfo::getBattleChibiReferenceAsync() const {
    return getCharacterCardConfig().map([](auto& config) { return config->chibiTemplate; });
}
AssetReference CharacterCardInfo::getBattleChibiReference() const {
    return getCharacterCardConfig().value()->chibiTemplate;
}

}
