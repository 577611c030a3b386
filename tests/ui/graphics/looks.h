#pragma once
// A running game with its real files and one element, for tests of what binders make of its properties.
#include <gtest/gtest.h>

#include "driver/driver.h"
#include "platform/assets/assetmanager.h"
#include "platform/packages.h"
#include "support/gameassets.h"
#include "ui/element/element.h"

namespace Tavik::test {

class Looks : public testing::Test {
protected:
    Looks() {
        registerPlatform();
        Assets::setRoot(gameAssets());
        AssetManager::initialize();
    }

    // Shows the element by a view of one object with these entries.
    SceneObject& show(const std::string& entries) {
        return driver.show(R"({"box": [0, 0, 600, 200], "ZephScope": {}, )" + entries + "}", element);
    }
    template <class T> void set(std::string_view name, const T& value) { element.setProperty(name, value); }

    // Notes each call in `calls`: its text, or else the callback's name.
    template <class... Text> void listen(std::string name) {
        element.setCallback<Text...>(name, [this, name](const Text&... text) {
            calls.push_back(sizeof...(text) ? (std::string() + ... + text) : name);
        });
    }
    using Calls = std::vector<std::string>;

    Driver driver;
    UIElement element;
    Calls calls;
};

}
