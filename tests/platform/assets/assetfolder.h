#pragma once
// A folder of assets that a test writes itself, in place of the game's. The gateway is ready to load from it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "platform/assets/assetmanager.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"

class AssetFolder : public testing::Test {
protected:
    AssetFolder() {
        std::filesystem::create_directories(folder);
        runtime::Assets::setRoot(folder);
        runtime::registerRuntime();
        Tavik::AssetManager::initialize();
    }
    ~AssetFolder() override {
        Tavik::AssetManager::dispose();
        std::filesystem::remove_all(folder);
    }

    void write(const std::string& file, std::string_view text) const {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << text;
    }

    // Runs frames until the future has ended.
    template <class T> static const Tavik::Future<T>& ended(const Tavik::Future<T>& future) {
        for (int frame = 0; frame < 5000 && !future.isCompleted(); ++frame) {
            runtime::Runtime::step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(future.isCompleted());
        return future;
    }

    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("assets" + std::to_string(getpid()));
};
