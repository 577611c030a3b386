#pragma once
// A folder of assets that a test writes itself, in place of the game's. The gateway is ready to load from it.
#include "platform/assets/assetmanager.h"
#include "platform/fixture.h"
#include "runtime/packages.h"

class AssetFolder : public testing::Test {
protected:
    AssetFolder() {
        runtime::registerRuntime();
        Tavik::AssetManager::initialize();
    }
    ~AssetFolder() override { Tavik::AssetManager::dispose(); }

    void write(const std::string& file, std::string_view text) const { folder.write(file, text); }

    const TestAssets folder;
};
