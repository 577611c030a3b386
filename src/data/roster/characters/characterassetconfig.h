#pragma once
// How a character looks: a file that names the pictures of the menus and the small figure of the battle. Each
// of them loads when it is first asked for; what is missing fails.
#include "platform/assets/assetmanager.h"
#include "runtime/draw/sprite.h"
#include "runtime/figures/figure.h"
#include "runtime/names.h"

namespace Tavik {

struct CharacterAssetConfig {
    AssetReference skeletonData, fullBodyPortrait, chibiTemplate;
    AssetReference iconPortrait, cardIconSprite;      // in high definition
    AssetReference iconPortraitSD, cardIconSpriteSD;  // in standard definition

    Future<Ptr<runtime::Figure>> getSkeletonDataAsync() { return load<runtime::Figure>(skeletonData); }

    // Quality is "SD", "HD", "FHD" or "UHD"; empty for any.
    using Picture = Future<Ptr<Sprite>>;
    Picture getFullBodyPortraitAsync(const std::string& quality) const {
        return found(AssetManager::getSpriteAsync(fullBodyPortrait.toText(), quality), fullBodyPortrait);
    }
    Picture getIconSpriteAsync(const std::string& quality) {
        return load<Sprite>(quality == "HD" ? iconPortrait : iconPortraitSD);
    }
    Picture getCardIconSpriteAsync(const std::string& quality) {
        return load<Sprite>(quality == "HD" ? cardIconSprite : cardIconSpriteSD);
    }
    Future<Ptr<SceneObject>> getChibiTemplateAsync() { return load<SceneObject>(chibiTemplate); }

    void fields(FieldList& f) {
        f("skeletonData", skeletonData)("fullBodyPortrait", fullBodyPortrait)("chibiTemplate", chibiTemplate);
        f("iconPortrait", iconPortrait)("cardIconSprite", cardIconSprite);
        f("iconPortraitSD", iconPortraitSD)("cardIconSpriteSD", cardIconSpriteSD);
    }

private:
    template <class T> static Future<Ptr<T>> load(AssetReference& reference) {
        return found(AssetReferenceExtension::getOrLoadAssetAsync<T>(reference), reference);
    }
    template <class T>
    static Future<Ptr<T>> found(const Future<Ptr<T>>& load, const AssetReference& reference) {
        return futures::tryMap(load, [key = reference.toText()](auto& asset) {
            if (!asset) throw Exception("Cannot load \"" + key + "\"");
        });
    }
};

}
