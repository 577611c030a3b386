#pragma once
// The battle's camera. It rides on the lead; between walls it keeps the view inside them. It also zooms, and
// carries the ground, which thus never shows an edge.
#include "battle/map/chunkposition.h"
#include "core/futures/control.h"
#include "core/names.h"
#include "runtime/component.h"

namespace Tavik {

class DungeonChunkEntity;
class IDungeonContext;

NAMED_ENUM(CameraState, std::int32_t, Normal, WaitToZoom, Zooming);

class DungeonCameraController final : public SceneComponent {
public:
    void onCreated() override;

    void initializeCamera(IDungeonContext& dungeonContext);
    // Late in each frame, with the chunk in which the lead stands.
    void updateCamera(ChunkPosition tempPlayerChunkPosition);
    // Back to its place in the scene, without the ground.
    void unloadCamera();

    // Shows `result` more of the world's height on either side, `d` seconds from the next update. While a
    // zoom is under way, that one keeps its goal.
    void tweenCameraSize(float result, float d);
    void updateZooming();
    // The cameras below this one get its size as well, but for those whose names start with "UI".
    void changeCurrentBackgroundSizeToFitCamera();

    Transform& camTransform() const { return transform(); }
    Ref<Camera> cameraObject() const;
    float orthographicSize() const;  // 0 without a camera
    Vec3 viewportToWorldPoint(Vec3 point) const;

    CameraState cameraState = CameraState::Normal;
    // As of the last update.
    Vec3 viewSize;  // width, height and 1
    Ptr<DungeonChunkEntity> playerChunkEntity;

private:
    void loadBackground(const std::string& dungeonId);
    void keepViewInside(const DungeonChunkEntity& chunk);

    Ref<IDungeonContext> _dungeonContext;
    List<Ref<Camera>> _cameraList;
    Ref<SceneObject> _background;
    FutureControl<Ptr<SceneObject>> _backgroundLoad{this};
    Vec2 _fittedView;
    double _startZoomTime = 0;
    float _zoomDuration = 0, _originZoomSize = 0, _targetZoomSize = 0;
};

}
