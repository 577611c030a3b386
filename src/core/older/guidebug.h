#pragma once
// The latest lines of a log in the upper left of the screen, for whoever looks for a mistake:
//
//   GUIDebug::Log("wave", number, seconds);
//
// DebugDraw marks places in the world.
#include "core/text/stringextension.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

class GUIDebug final : public SceneComponent {
public:
    // Adds a line; the texts of several values stand with commas between them.
    static void LogString(std::string text);
    template <class... A> static void Log(const A&... objects) {
        LogString(ZephEngine::StringExtensionMethods::join(List<std::string>{toText(objects)...}, ", "));
    }
    static void Clear();

    static const List<std::string>& lines();  // the oldest first

    static void DrawBounds(const Rect& bounds);  // its edges in the world, for this frame

    void onLateFrame() override;
};

}
