/*
 * Loads a character's figure in two steps, first the config at a path and then the skeleton that
 * the config supplies, and passes it to the view as one property. That property is also where the
 * current figure is kept. _loading holds the running chain until a newer load or a reset takes its
 * place.
 */
#include "gameui/cards/chibicard.h"

#include "data/roster/characters/characterassetconfig.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

using runtime::Figure;

ChibiCardElement::ChibiCardElement(Parent parent, std::string_view path) : UIElement(parent, path) {
    setSkeletonDataAsset(nullptr);
}

Ptr<Figure> ChibiCardElement::skeletonDataAsset() const {
    return getProperty<Ptr<Figure>>(SkeletonDataAssetPropKey);
}

void ChibiCardElement::setSkeletonDataAsset(const Ptr<Figure>& figure) {
    setProperty(SkeletonDataAssetPropKey, figure);
}

void ChibiCardElement::setSkeletonByInfo(const CharacterCardInfo& info) {
    setSkeletonAsset(info.characterConfigPath);
}

void ChibiCardElement::setSkeletonAsset(const std::string& characterConfigPath) {
    auto config = AssetManager::assetLoader().loadAssetAsync<CharacterAssetConfig>(
        characterConfigPath, AssetLoadOption::TrackAssetExist);
    // A config that arrives as null becomes a failure that names the path. The path is copied,
    // since this may run after the caller's string is gone.
    auto figure = config.flatmap([characterConfigPath](const Ptr<CharacterAssetConfig>& loaded) {
        return loaded ? loaded->getSkeletonDataAsync()
                      : futures::failure<Ptr<Figure>>("Cannot load " + characterConfigPath);
    });
    _loading.setFuture(figure, {this, &ChibiCardElement::setSkeletonDataAsset});
}

void ChibiCardElement::resetView() {
    // The load is dropped before the figure, so that a late result cannot fill the card again.
    _loading.clear();
    if (skeletonDataAsset()) setSkeletonDataAsset(nullptr);
}

}
