#pragma once
// One control in the middle of the screen, and a record of all that it calls.
#include <gtest/gtest.h>

#include "driver/driver.h"
#include "ui/element/element.h"

struct OneControl : testing::Test {
    Tavik::Driver driver;
    Tavik::UIElement element;

    runtime::SceneObject& show(const std::string& parts) {
        return driver.show(R"({"box": ["middle", 0, 0, 400, 400], "ZephScope": {}, )" + parts + "}", element);
    }
    // Notes the calls under these names, without the ending "Callback" and with their value.
    template <class... A> void hear(std::initializer_list<std::string> names) {
        for (auto& name : names)
            element.setCallback<A...>(
                name, [this, word = name.substr(0, name.find("Callback"))](const A&... value) {
                    _heard.push_back((word + ... + ("=" + describe(value))));
                });
    }
    std::string heard() { return runtime::joinText(std::exchange(_heard, {}), " "); }  // since the last time

private:
    static std::string describe(bool value) { return value ? "on" : "off"; }
    static std::string describe(const auto& value) { return runtime::toText(value); }
    std::vector<std::string> _heard;
};
