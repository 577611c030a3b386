// The worked example of docs/runtime.md; keep the two alike.
#include "runtime/assets/fixture.h"
#include "runtime/time/time.h"

using namespace runtime;

namespace {

// Circles around its lamp, and vanishes with it.
struct Moth : SceneComponent {
    // A Ref tests false once its object is destroyed, which is how onFrame learns that the lamp is
    // gone.
    Ref<SceneObject> lamp;
    float speed = 90;  // degrees a second
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("lamp", lamp)("speed", speed);
    }

    void onFrame() override {
        // Has to come before the lamp is dereferenced below.
        if (!lamp) return destroy(object());
        _angle += speed * Time::deltaTime();
        transform().setAt(lamp->transform().at() + Vec2::fromAngle(_angle) * 2);
    }

private:
    float _angle = 0;
};

constexpr auto SPRITES = R"({"size": 64, "sprites": {"lamp": "🏮", "moth": "🦋"}})";
constexpr auto SCENE = R"({"kids": [
    {"name": "camera", "add": [{"Camera": {"isMain": true, "backgroundColor": "#182a1e"}}]},
    {"name": "lamp", "position": [0, 1], "add": [{"SpriteRenderer": {"sprite": "Garden[lamp]"}}]},
    {"name": "moth", "add": [{"SpriteRenderer": {"sprite": "Garden[moth]"}},
                             {"Moth": {"lamp": "@/lamp", "speed": 180}}]}
]})";

}

TEST_F(AssetFolder, MothsCircleTheirLamp) {
    ComponentTypes::add<Moth>();
    write("Garden.atlas.json", SPRITES);
    write("Scenes/Garden.scene.json", SCENE);
    auto garden = Assets::loadScene("Scenes/Garden", SceneMode::REPLACE);
    // The remaining 30 frames make a quarter turn: 90 degrees at the scene's 180 a second, not at
    // the default of 90. The lamp's (0, 1) plus 2 straight up gives the expected (0, 3).
    Runtime::steps(31);  // the first one opens it
    // The objects are indexed in the order of the scene's "kids": camera 0, lamp 1, moth 2.
    Ref<SceneObject> lamp = garden.result()->objects[1], moth = garden.result()->objects[2];
    EXPECT_NEAR(moth->transform().at().x, 0, 0.2f);
    EXPECT_NEAR(moth->transform().at().y, 3, 0.2f);
    destroy(lamp);
    Runtime::step();
    EXPECT_FALSE(moth);
}
