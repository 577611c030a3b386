/*
 * Keeps the latest log lines in one static list and draws them each late frame. LogString fills
 * the list and makes the scene object whose onLateFrame does the drawing, so nothing is drawn
 * before the first line is logged.
 */
#include "core/older/guidebug.h"

#include "core/time/schedulerfactory.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/debugdraw.h"
#include "runtime/names.h"
#include "runtime/runtime.h"

namespace ZephEngineBridge {

static List<std::string>& log() {
    static auto& lines = *new List<std::string>;
    return lines;
}
const List<std::string>& GUIDebug::lines() { return log(); }

void GUIDebug::LogString(std::string text) {
    constexpr std::size_t MOST_LINES = 21;
    if (runtime::Runtime::isQuitting()) return;
    if (log().size() == MOST_LINES) log().erase(log().begin());
    log().push_back(std::move(text));

    static Ref<GUIDebug> instance;
    if (!instance) instance = makeServiceObject("_GUIDebug").add<GUIDebug>();
}

void GUIDebug::Clear() { log().clear(); }

void GUIDebug::DrawBounds(const Rect& bounds) { runtime::DebugDraw::box(bounds); }

void GUIDebug::onLateFrame() {
    constexpr float LINE_HEIGHT = 20, MARGIN = 10;  // in pixels
    auto camera = Camera::main();
    if (!camera) return;
    Vec2 at{MARGIN, camera->pixelSize().y - MARGIN};
    for (auto& line : log()) {
        // Screen y grows upwards: on a screen 1080 pixels high the first label stands at 1050, the
        // next at 1030.
        at.y -= LINE_HEIGHT;
        runtime::DebugDraw::label(camera->screenToWorldPoint(at).xy(), line);
    }
}

}
