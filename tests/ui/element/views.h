#pragma once
// Views for the tests of elements, scopes, panels and lists: they have no pictures, only binders that note
// what they are told.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ui/element/element.h"
#include "ui/view/binder.h"

namespace Tavik::test {

// Keeps the last "text", and answers "heardCallback" at once, as a control does that reports its new value.
struct Probe : ViewBinder {
    void monitorProperties() override {
        ViewBinder::monitorProperties();
        monitor("text", &Probe::hear);
    }
    void hear(const std::string& value) {
        text = value;
        ++hearings;
        call("heardCallback", value);
    }
    using ViewBinder::call;

    std::string text;
    int hearings = 0;
};

const IUIProperty* entryOf(const UIElement& element, std::string_view name);

// Call what an element offers under a name, as a binder would. False where it offers nothing.
bool click(const UIElement& element);
template <class... A> bool act(const UIElement& element, std::string_view name, const A&... values) {
    auto callback = UICommand<A...>::of(entryOf(element, name));
    if (callback) callback(Sender(), values...);
    return bool(callback);
}

// Notes every change of an element's map as "path.name=value".
class MapLog {
public:
    explicit MapLog(const UIElement& element);
    std::string take() { return std::exchange(_lines, {}); }

private:
    std::string _lines;
    Registration _changes;
};

// A running engine with a canvas. Errors in the log that a test does not clear make it fail.
class WithViews : public testing::Test {
protected:
    WithViews();
    ~WithViews() override;

    // A copy of the tree, bound to the element and started.
    SceneObject& show(const UIElement& element, const std::string& tree);
    static Probe& probe(const SceneObject& view, std::string_view path = {});
    static void steps(int frames);

    runtime::LogCapture log;
    Ref<SceneObject> canvas;
};

}
