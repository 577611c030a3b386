#pragma once
// How a character looks: a file that names the pictures of the menus and the small figure of the battle. Each
// of them loads when it is first asked for.
#include "core/names.h"
#include "core/time/asyncoperations.h"
#include "runtime/draw/sprite.h"

namespace Tavik {

struct CharacterAssetConfig {
    runtime::AssetReference skeletonData, fullBodyPortrait, chibiTemplate;
    runtime::AssetReference iconPortrait, cardIconSprite;      // in high definition
    runtime::AssetReference iconPortraitSD, cardIconSpriteSD;  // in standard definition

    // Quality is "SD", "HD", "FHD" or "UHD"; empty for any.
    using Picture = Future<Ptr<runtime::Sprite>>;
    Picture getFullBodyPortraitAsync(const std::string& quality) const {
        auto key = fullBodyPortrait.toText();
        return ZephEngineBridge::AsyncOperationHandleExtension::toFuture(
            quality.empty() ? runtime::Assets::load<runtime::Sprite>(key)
                            : runtime::Assets::load<runtime::Sprite>(key, quality));
    }
    Picture getIconSpriteAsync(const std::string& quality) {
        return load<runtime::Sprite>(quality == "HD" ? iconPortrait : iconPortraitSD);
    }
    Picture getCardIconSpriteAsync(const std::string& quality) {
        return load<runtime::Sprite>(quality == "HD" ? cardIconSprite : cardIconSpriteSD);
    }
    Future<Ptr<runtime::SceneObject>> getChibiTemplateAsync() {
        return load<runtime::SceneObject>(chibiTemplate);
    }

    void fields(runtime::FieldList& f) {
        f("skeletonData", skeletonData)("fullBodyPortrait", fullBodyPortrait)("chibiTemplate", chibiTemplate);
        f("iconPortrait", iconPortrait)("cardIconSprite", cardIconSprite);
        f("iconPortraitSD", iconPortraitSD)("cardIconSpriteSD", cardIconSpriteSD);
    }

private:
    template <class T> static Future<Ptr<T>> load(runtime::AssetReference& reference) {
        return ZephEngineBridge::AssetReferenceExtension::getOrLoadAssetAsync<T>(reference);
    }
};

}
