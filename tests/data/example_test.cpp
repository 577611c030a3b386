// The worked case of docs/ground.md.
#include "core/futures/control.h"
#include "data/roster/gearinfo.h"
#include "data/table/loadtable.h"
#include "platform/assets/assetmanager.h"
#include "reactive/property.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "support/gameassets.h"

using namespace Tavik;

namespace {

// Shows the picture of the gear that is chosen.
struct GearIcon : SceneComponent {
    void follow(IReadOnlyReactiveProperty<std::string>& chosen) {
        // The registration is kept in a member of the base class, not in a local, so it lasts
        // beyond this call.
        listening += chosen.register_([this](const std::string& gearId) { show(gearId); });
    }

private:
    // Looks up the gear, asks for its picture and hands the pending result to _picture, which sets
    // the sprite once it is there. Boots, for example, ask for Atlas/ATLAS_GearIcon[Shoes2].
    void show(const std::string& gearId) {
        Info<GearInfo> gear = GearInfo::manager().get(gearId);
        auto picture =
            AssetManager::getSpriteAsync("Atlas/ATLAS_GearIcon[" + gear->iconPath.value() + "]", "");
        _picture.setFuture(
            picture, [this](const Ptr<Sprite>& sprite) { object().get<SpriteRenderer>()->sprite = sprite; });
    }

    // One control serves all choices, so the picture of an earlier gear must not replace that of a
    // later one.
    FutureControl<Ptr<Sprite>> _picture{this};
};

}

TEST(Example, AnIconFollowsTheChosenGear) {
    runtime::LogCapture log;
    runtime::registerRuntime();
    Assets::setRoot(gameAssets());
    AssetManager::initialize();
    loadTable<GearInfo>(
        R"([{"gearId": "boots", "iconPath": "Shoes2"}, {"gearId": "heart", "iconPath": "Core2"}])");

    ReactiveProperty<std::string> chosen{"boots"};
    auto& icon = runtime::createObject("icon");
    auto& renderer = icon.add<SpriteRenderer>();
    icon.add<GearIcon>().follow(chosen);
    chosen.setValue("heart");
    Assets::get<SpriteAtlas>("Atlas/ATLAS_GearIcon");  // waits for the worker
    // The picture arrives later than the choice, and the steps let it reach the component.
    runtime::Runtime::steps(3);
    EXPECT_EQ(renderer.sprite->name(), "Core2");

    chosen.setValue("boots");
    // The icon goes just after a new choice, perhaps with its picture still on the way. Neither
    // that nor the next choice may log anything.
    runtime::destroy(icon);
    chosen.setValue("heart");
    runtime::Runtime::steps(3);
    EXPECT_EQ(log.count(), 0);
}
