#pragma once
// Keeps its box within the safe part of the screen, and within a band of shapes: a wide window shows the game
// upright in its middle. It lies below a CanvasScaler, whose `match` it decides.
//
// As long as one is active, the safe frame is shown: a panel that covers the world around the box.
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/watcher.h"
#include "runtime/names.h"

namespace Tavik {

class UIPanelElement;

class ScreenAspectFitter : public SceneComponent, public runtime::BoxWatcher {
public:
    void fields(FieldList& f);
    float minRatio = 1.0f / 3, maxRatio = 0.75f;  // width by height
    bool allowSafeFrame = true;
    // On a screen that is too narrow it gives up height; else it reaches down to `safeBottomHeight`, in
    // pixels.
    bool isControlHeight = true;
    float safeBottomHeight = 0;

    static void setSafeFrame(UIPanelElement* panel) { _safeFrame = panel; }
    // Each show needs its hide.
    static void showSafeFrame();
    static void hideSafeFrame();
    // What the frame leaves free of the screen, in pixels; all of it while there is none.
    static Rect freeScreen();

    void initialize();  // without a scaler above, it never fits
    void fitScreen();

    void onCreated() override { initialize(); }
    void onParentChanged() override { initialize(); }
    void onActivated() override;
    void onDeactivated() override;

private:
    void fitOrOwe();

    static inline UIPanelElement* _safeFrame = nullptr;
    static inline int _showCount = 0;

    Ref<runtime::CanvasScaler> _canvasScaler;
    bool _dirty = false;  // the screen has changed while it was inactive
    Registration _resolutionChanges;
};

}
