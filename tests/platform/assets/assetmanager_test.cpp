/*
 * Loads assets from a folder that each test fills itself, and checks how the gateway treats
 * variants, repeated requests and broken files. On top of the plain loader it covers atlases,
 * scenes, fonts and translated textures, whose systems keep static state that outlasts a single
 * call. Loads run asynchronously: a test starts them, may look at the state in between, and then
 * waits with ended(). The last part uses the game's own assets and checks that the content needed
 * at the start is there.
 */
#include "platform/assets/assetmanager.h"

#include "assetfolder.h"
#include "platform/assets/scenemanager.h"
#include "platform/assets/spriteatlassystem.h"
#include "platform/assets/textfontsettings.h"
#include "platform/assets/textureassetsystem.h"
#include "platform/packages.h"
#include "platform/tavikdebug.h"
#include "runtime/scene.h"
#include "support/gameassets.h"

using namespace Tavik;
using enum AssetLoadOption;
using runtime::Font, runtime::LogCapture, runtime::Material, runtime::Sprite, runtime::SpriteAtlas;

namespace {

class AssetGateway : public AssetFolder {
protected:
    static constexpr const char* COINS = R"({"sprites": {"coin": {"shape": "circle"}}})";
    // Bound after the base class has initialized the gateway, and still valid after a dispose and
    // a new initialize.
    TavikAssetLoader& loader = AssetManager::assetLoader();
};

}

TEST_F(AssetGateway, TheIndicatorShowsFromTheFirstLoadToTheEndOfTheLast) {
    LogCapture log;
    write("Atlas/Large.atlas.json", COINS);
    // A file cut off after its first bracket exists but cannot be parsed, which is a different
    // case from a missing file.
    write("Atlas/Torn.atlas.json", "{");
    std::string seen;
    int ends = 0;
    RegistrationGroup listening;
    listening += loader.showLoadingAction.register_([&] { seen += "show "; });
    listening += loader.hideLoadingAction.register_([&] { seen += "hide "; });
    listening += loader.addLoadingAction.register_([&](const Future<bool>& load) {
        seen += "add ";
        load.onSuccess([&](bool) { ++ends; });
    });

    auto large = loader.loadAssetAsync<SpriteAtlas>("Atlas/Large", ShowLoading);
    auto torn = loader.loadAssetAsync<SpriteAtlas>("Atlas/Torn", ShowLoading | TrackAssetExist);
    // Without ShowLoading a load is not counted, so it adds neither an "add" nor a third to
    // loadingCount.
    loader.loadAssetAsync<SpriteAtlas>("Atlas/Large", TrackAssetExist);
    EXPECT_EQ(seen, "show add add ");
    EXPECT_EQ(loader.loadingCount, 2);
    EXPECT_TRUE(ended(large).value());
    // The loader answers a broken file with an empty value and not with a failure, so the
    // indicator's futures succeed for both loads and "ends" reaches 2.
    EXPECT_FALSE(ended(torn).value());
    EXPECT_EQ(seen, "show add add hide ");
    EXPECT_EQ(ends, 2);

    // The count had fallen to 0, so the next load shows the indicator again, and a missing file
    // must hide it just the same.
    ended(loader.loadAssetAsync<SpriteAtlas>("Atlas/Missing", ShowLoading));
    EXPECT_EQ(seen, "show add add hide show add hide ");
    EXPECT_EQ(loader.loadingCount, 0);
}

TEST_F(AssetGateway, AVariantIsAnAssetWithTheLabel) {
    write("Ink@SD.material.json", R"({"name": "coarse"})");
    write("Ink@HD.material.json", R"({"name": "fine"})");
    write("Fonts/Gold.mat.material.json", R"({"name": "gold"})");
    // The label matters only with Variants and without ForceLoadLocal. In the other cases, and for
    // an empty label, the SD file is used. A label that has no file, such as UHD, gives nothing
    // and does not fall back to another.
    struct {
        std::string variant;
        AssetLoadOption option;
        std::string name;
    } cases[] = {{"HD", Variants, "fine"}, {"SD", Variants | TrackAssetExist, "coarse"},
                 {"UHD", Variants, ""},    {"", Variants, "coarse"},
                 {"HD", None, "coarse"},   {"HD", Variants | ForceLoadLocal, "coarse"}};
    for (auto& [variant, option, name] : cases) {
        auto material = ended(loader.loadAssetAsync<Material>("Ink", variant, option)).value();
        EXPECT_EQ(material ? material->name : "", name) << variant << int(option);
    }
    // With true the name is looked up as "Fonts/Gold.mat", with false as it stands.
    EXPECT_EQ(ended(AssetManager::loadFontMaterialAsync("Gold", "Fonts", true)).value()->name, "gold");
    EXPECT_EQ(ended(AssetManager::loadFontMaterialAsync("Ink", "", false)).value()->name, "coarse");
}

TEST_F(AssetGateway, AtlasesLoadOnceAndFailWhereThereIsNone) {
    LogCapture log;
    write("Atlas/Coins@SD.atlas.json", COINS);
    write("Atlas/Gems.atlas.json", "{");
    SpriteAtlasSystem::setQuality("SD");
    auto coins = AssetManager::loadAtlas("Coins");
    // Asked for while the first load is still running, so both futures must end with the same
    // atlas.
    auto same = AssetManager::loadAtlas("Coins");
    // The lookup by name does not wait: it finds a sprite only when its atlas has finished
    // loading.
    EXPECT_FALSE(AssetManager::getSprite("coin"));
    EXPECT_TRUE(ended(coins).value());
    EXPECT_EQ(coins.value(), ended(same).value());

    auto coin = AssetManager::getSprite("coin");
    ASSERT_TRUE(coin);
    EXPECT_EQ(coin->name(), "coin");
    EXPECT_EQ(ended(AssetManager::getSpriteAsync("Atlas/Coins[coin]", "SD")).value(), coin);
    // There is a file for SD only, and the atlas already loaded must not be returned for HD.
    EXPECT_FALSE(ended(AssetManager::getSpriteAsync("Atlas/Coins[coin]", "HD")).value());
    EXPECT_FALSE(AssetManager::getSprite("gem"));

    // Unlike the loader, loadAtlas() reports a missing or broken atlas as a failure.
    EXPECT_TRUE(ended(AssetManager::loadAtlas("Missing")).isFailure());
    EXPECT_TRUE(log.has("Sprite atlas not found in sprite atlas manager: Missing"));
    EXPECT_TRUE(ended(AssetManager::loadAtlas("Gems")).isFailure());
    // A failure is not remembered: once the file is whole, the same request reads it again.
    write("Atlas/Gems.atlas.json", R"({"sprites": {"gem": {"shape": "star"}}})");
    EXPECT_TRUE(ended(AssetManager::loadAtlas("Gems")).isSuccess());
    EXPECT_TRUE(AssetManager::getSprite("gem"));
    // The quality is static and would otherwise apply to the tests that follow.
    SpriteAtlasSystem::setQuality("");
}

TEST_F(AssetGateway, AnAtlasThatCameAnotherWayNeedsNoLoad) {
    auto first = SpriteAtlas::parse(COINS, "first"), second = SpriteAtlas::parse(COINS, "second");
    // Both get the same name, so the second registration meets an entry that is already there. The
    // first one stays.
    first->name = second->name = "Coins";
    SpriteAtlasSystem::handleAtlasRegistered(first);
    SpriteAtlasSystem::handleAtlasRegistered(second);

    Ptr<SpriteAtlas> bound;
    // No file was written, so the callback can only be served from what was registered, and it is
    // called before requestAtlas() returns.
    SpriteAtlasSystem::requestAtlas("Coins", [&](const Ptr<SpriteAtlas>& atlas) { bound = atlas; });
    EXPECT_EQ(bound, first);
    EXPECT_EQ(AssetManager::getSprite("coin"), first->getSprite("coin"));
}

TEST_F(AssetGateway, ScenesLoadOnce) {
    LogCapture log;
    write("Scenes/Meadow.scene.json", R"({"kids": [{"name": "Tree"}]})");
    write("Scenes/Cave.scene.json", "{");
    auto trees = [] {
        return std::ranges::count(runtime::Scene::get().roots(), "Tree", &runtime::SceneObject::name);
    };
    auto load = [](const char* name) { return SceneManager::loadSceneAsync(name, runtime::SceneMode::ADD); };
    // The second request joins the load that is still running. The third one below comes after its
    // end and is complete at once, and still only one tree stands in the scene.
    auto first = load("Meadow"), second = load("Meadow");
    EXPECT_TRUE(ended(first).value());
    EXPECT_TRUE(second.isSuccess());
    EXPECT_TRUE(load("Meadow").isSuccess());
    EXPECT_EQ(trees(), 1);

    EXPECT_TRUE(ended(load("Missing")).isFailure());
    EXPECT_TRUE(ended(load("Cave")).isFailure());
    // A scene that failed is not taken for loaded, so the mended file can be loaded under the same
    // name.
    write("Scenes/Cave.scene.json", R"({"kids": []})");
    EXPECT_TRUE(ended(load("Cave")).isSuccess());
}

TEST_F(AssetGateway, IsReadyBetweenInitializeAndDispose) {
    // The fixture has already initialized the gateway, and doing so twice is an error.
    EXPECT_THROW(AssetManager::initialize(), TavikAssetException);
    AssetManager::dispose();
    EXPECT_EQ(&AssetManager::assetLoader(), &loader);
    // Initialized again because the fixture's destructor disposes of it once more.
    AssetManager::initialize();
    EXPECT_THROW(AssetManager::getBundleName("Atlas/Coins"), NotSupportedException);
}

// ---- languages

namespace {

// The second text replaces "_loc" in the paths of translated textures. No fonts are registered for
// the third language.
const ZephLanguage ENGLISH = ZephLanguage::english(), FRENCH{"French", "_fr", "Français"},
                   KLINGON{"Klingon", "_tlh", "tlhIngan"};

// Notes each path and version that is to be fetched in advance, and lets a test claim that the
// cache is full.
struct Cache : EmptyCache {
    std::string fetched;
    bool full = false;
    bool cacheFull() const override { return full; }
    void prefetch(Text path, Text version) override { fetched += path + " " + version + "\n"; }
};

class Languages : public AssetGateway {
protected:
    Languages() {
        write("Fonts/Serif.font.json", R"({"file": "DejaVuSerif.ttf"})");
        write("Fonts/Sans.font.json", R"({"file": "DejaVuSans.ttf"})");
        // The tests read the log through this logger, which lets only errors and exceptions pass.
        TavikDebug::setLogger(makePtr<TavikLogger>());
    }
    runtime::AssetReference serif{"Fonts/Serif"}, sans{"Fonts/Sans"}, none;
};

}

TEST_F(Languages, ALanguageLoadsItsFontsOnce) {
    LogCapture log;
    // English appears twice with tag 0. The later entry is logged and dropped, so Serif stays the
    // font for that tag.
    FontAssetSystem::registerSettings(
        "Label", {{"English", {{0, serif}, {1, sans}}}, {"French", {{0, sans}}}, {"English", {{0, sans}}}});
    EXPECT_EQ(log.count("Duplicate Font Settings detected for Text Component: Label - Language: English - "
                        "Tag: 0"),
              1);
    auto bold = makePtr<Font>();
    // Fills tag 1 by hand, so the request below has only tag 0 to load. A second font under the
    // same key is refused.
    FontAssetSystem::registerFont({std::string("Label"), "English", 1}, bold);  // the key owns its text
    EXPECT_THROW(FontAssetSystem::registerFont({"Label", "English", 1}, bold), ArgumentException);

    std::string told;
    auto listening = FontAssetSystem::onFontLoaded().register_(
        [&](const std::string& id, const Ptr<Font>& font, const ZephLanguage& language) {
            told += id + " " + font->name + " " + language.key + "\n";
        });
    auto fonts = ended(FontAssetSystem::requestFont(ENGLISH)).value();
    ASSERT_EQ(fonts.size(), 2u);
    EXPECT_EQ(fonts[0]->name, "Serif");
    EXPECT_EQ(fonts[1], bold);
    // The second request finds both fonts present, so the listener is not told again.
    ended(FontAssetSystem::requestFont(ENGLISH));
    EXPECT_EQ(told, "Fonts/Serif Serif English\n");
    EXPECT_EQ(AssetManager::getLoadedFont().get(FontKey{"Label", "English", 0}).value(), fonts[0]);
    EXPECT_TRUE(FontAssetSystem::requestFont(KLINGON).value().empty());
}

TEST_F(Languages, AChangeEndsWhateverIsMissing) {
    LogCapture log;
    // Two ways to lack a font: English names a file that does not exist, French has an empty
    // reference. The first change still succeeds, the second ends with an error. Neither may hang.
    FontAssetSystem::registerSettings(
        "Label", {{"English", {{0, runtime::AssetReference("Fonts/Missing")}}}, {"French", {{0, none}}}});
    EXPECT_EQ(ended(AssetManager::beginLanguageChangeAsync(FRENCH, ENGLISH)).value().key, "English");
    EXPECT_EQ(runtime::messageOf(ended(AssetManager::beginLanguageChangeAsync(ENGLISH, FRENCH)).exception()),
              "AssetReference is NULL");
    EXPECT_TRUE(log.has("AssetReference is NULL"));
}

TEST_F(Languages, TexturesWithTextsAreRenewed) {
    auto& textures = TextureAssetSystem::instance();
    auto picture = futures::success(makePtr<runtime::Texture>(runtime::Pixels(1, 1)));
    textures.textureDic.add("Title_loc.png", {picture});
    // The second field set to true keeps this texture through the change, although its name has
    // the "_loc" mark. Of the three entries only the title loses its loaded picture.
    textures.textureDic.add("Logo_loc.png", {picture, true});
    textures.textureDic.add("Tree.png", {picture});
    auto cache = makePtr<Cache>();
    textures.webCacheStorage = cache;
    textures.webTextureRoots = {"https://pictures"};
    textures.data = {{"a_loc/b_loc.png", "7"}, {"Tree.png", ""}};

    EXPECT_TRUE(ended(AssetManager::beginLanguageChangeAsync(ENGLISH, FRENCH)).isSuccess());
    EXPECT_FALSE(textures.textureDic.get("Title_loc.png").loadTextureFuture);
    EXPECT_TRUE(textures.textureDic.get("Logo_loc.png").loadTextureFuture);
    EXPECT_TRUE(textures.textureDic.get("Tree.png").loadTextureFuture);
    // Every "_loc" in a path is replaced, in folders too, and paths without it are fetched
    // unchanged. An empty version leaves the blank at the end of the line.
    EXPECT_EQ(cache->fetched, "https://pictures/a_fr/b_fr.png 7\nhttps://pictures/Tree.png \n");

    // A full cache stops the fetching, so the count stays at two lines, but the addresses still
    // change to the new language.
    cache->full = true;
    ended(AssetManager::beginLanguageChangeAsync(FRENCH, ENGLISH));
    EXPECT_EQ(textures.webTextureUrl("a_loc", 0), "https://pictures/a_en");
    EXPECT_EQ(std::ranges::count(cache->fetched, '\n'), 2);
}

// ---- what the game's start waits for

namespace {

class StartContent : public AssetGateway {
protected:
    StartContent() {
        registerPlatform();
        // Runs after the base constructor and points the loader at the game's assets instead of
        // the test's own folder.
        runtime::Assets::setRoot(gameAssets());
    }
};

}

TEST_F(StartContent, HasItsAtlasesInEveryQuality) {
    for (std::string name :
         {"ChapterIcon", "CharacterIcon", "CharacterIcon_square", "CommonIcon", "GearIcon", "GameItemBox",
          "PickUpIcon", "MissionUI", "ShopProductIcon", "SkillIcon", "TeamUI"})
        for (auto* quality : {"SD", "HD", "FHD", "UHD"}) {
            // Eleven atlases in four qualities make 44 loads. As a missing label has no fallback,
            // each file that is absent shows up as an empty value.
            auto atlas = loader.loadAssetAsync<SpriteAtlas>("Atlas/ATLAS_" + name, quality, Variants);
            EXPECT_TRUE(ended(atlas).value()) << name << quality;
        }
}

TEST_F(StartContent, HasFontsForEnglish) {
    auto texts = ended(loader.loadAssetAsync<TextFontSettings>("TextFontSettings")).value();
    FontAssetSystem::registerSettings("Label", texts->settings);
    // The empty language stands for a start at which none was chosen before.
    ended(AssetManager::beginLanguageChangeAsync({}, ENGLISH));
    auto& usual = AssetManager::getLoadedFont().get(FontKey{"Label", "English", 0}).value();
    // A glyph with a width shows that the font can really be used and is not just an entry in the
    // table.
    EXPECT_GT(usual->glyph("a", false).advance, 0);
}

TEST(TavikLogger, OnlyErrorsGetThrough) {
    LogCapture log;
    TavikLogger logger;
    logger.log("chatter");
    logger.warning("mutter");
    logger.error("crash");
    logger.exception(runtime::makeError(FormatException("broken")));
    // The message and the warning are swallowed, so only two of the four calls reach the log.
    EXPECT_EQ(log.count(), 2);
    EXPECT_TRUE(log.has("crash") && log.has("broken"));
}
