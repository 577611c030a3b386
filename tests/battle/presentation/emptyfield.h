#pragma once
// The game's files, a camera and a running battle clock, with nobody on the field.
#include <gtest/gtest.h>

#include "battle/clock/dungeontime.h"
#include "client/packages.h"
#include "platform/assets/assetmanager.h"
#include "runtime/draw/camera.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "support/gameassets.h"

namespace Tavik {

struct EmptyField : testing::Test {
    static constexpr float FRAME = 1.0f / 64;  // exact as a float, so that sums of frames are too

    EmptyField() {
        registerGame();
        Assets::setRoot(gameAssets());
        AssetManager::initialize();
        camera = runtime::createObject("camera").add<Camera>();
        DungeonTime::enable();
    }
    ~EmptyField() override {
        EXPECT_EQ(log.count(), 0) << log.lines().front().text;
        runtime::Scene::get().destroyAll(true);
        runtime::Runtime::step(0);
    }

    static void frames(int count = 1) {
        for (int i = 0; i < count; ++i) runtime::Runtime::step(FRAME);
    }
    static void pass(float seconds) { frames(int(std::lround(seconds / FRAME))); }
    template <class T> static std::vector<Ref<T>> all() { return runtime::Scene::get().findAllActive<T>(); }

    runtime::LogCapture log;
    Ref<Camera> camera;
};

}
