#pragma once
// How a character looks: a file that names the pictures of the menus and the small figure of the battle. Each
// of them loads when it is first asked for; what is missing fails.
#include "platform/assets/assetmanager.h"
#include "runtime/draw/sprite.h"

namespace Tavik {

struct CharacterAssetConfig {
    runtime::AssetReference skeletonData, fullBodyPortrait, chibiTemplate;
    runtime::AssetReference iconPortrait, cardIconSprite;      // in high definition
    runtime::AssetReference iconPortraitSD, cardIconSpriteSD;  // in standard definition

    // Quality is "SD", "HD", "FHD" or "UHD"; empty for any.
    using Picture = Future<Ptr<runtime::Sprite>>;
    Picture getFullBodyPortraitAsync(const std::string& quality) const {
        return found(AssetManager::getSpriteAsync(fullBodyPortrait.toText(), quality), fullBodyPortrait);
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
        return found(AssetReferenceExtension::getOrLoadAssetAsync<T>(reference), reference);
    }
    template <class T>
    static Future<Ptr<T>> found(const Future<Ptr<T>>& load, const runtime::AssetReference& reference) {
        return futures::tryMap(load, [key = reference.toText()](auto& asset) {
            if (!asset) throw Exception("Cannot load \"" + key + "\"");
        });
    }
};

}
