/*
 * Lets the battle's camera ride on the lead, holds its view inside a chunk's walls, and runs the
 * zoom and the ground picture. initializeCamera comes first: it attaches the camera to the lead
 * and starts loading the ground. updateCamera then steps the zoom before measuring the view,
 * because the limits between walls depend on the size. unloadCamera detaches everything again.
 * Loading and zooming both end in the same fitting step, which hands the size to the child cameras
 * and rescales the ground.
 */
#include "run/dungeoncameracontroller.h"

#include "battle/space/fieldofview.h"
#include "battle/team/characterunit.h"
#include "data/battle/stages/dungeoninfo.h"
#include "platform/assets/assetmanager.h"
#include "run/dungeoncontext.h"
#include "run/dungeonscenemanager.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/scene.h"
#include "runtime/time/time.h"

namespace Tavik {

static const Vec3 ABOVE_THE_FIELD{0, 0, -10}, BEHIND_THE_FIELD{0, 0, 89.674f};

Ref<Camera> DungeonCameraController::cameraObject() const { return object().get<Camera>(); }

float DungeonCameraController::orthographicSize() const {
    auto camera = cameraObject();
    return camera ? camera->orthographicSize : 0;
}

Vec3 DungeonCameraController::viewportToWorldPoint(Vec3 point) const {
    return cameraObject()->viewportToWorldPoint(point);
}

void DungeonCameraController::onCreated() {
    if (!cameraObject()) return;
    for (SceneObject* child : object().children())
        if (auto camera = child->get<Camera>(); camera && !child->name.starts_with("UI"))
            _cameraList.push_back(camera);
}

void DungeonCameraController::initializeCamera(IDungeonContext& dungeonContext) {
    _dungeonContext = dungeonContext;
    object().setParent(&dungeonContext.characterUnit()->object());
    transform().setLocalPosition(ABOVE_THE_FIELD);
    if (!_background) loadBackground(dungeonContext.worldInstance()->dungeonId);
}

void DungeonCameraController::unloadCamera() {
    auto home = DungeonSceneManager::instance();
    object().setParent(home ? &home->object() : nullptr);
    transform().setPosition(ABOVE_THE_FIELD);
    _backgroundLoad.clear();
    // Leaves the field empty, which is what lets the next initializeCamera load the ground of its
    // own dungeon.
    runtime::destroy(std::exchange(_background, nullptr));
    _dungeonContext = nullptr;
    playerChunkEntity = nullptr;
    cameraState = CameraState::Normal;  // or the next battle would end this one's zoom
}

// ---- following

void DungeonCameraController::updateCamera(ChunkPosition tempPlayerChunkPosition) {
    auto map = _dungeonContext ? _dungeonContext->worldInstance() : nullptr;
    if (!map) return;
    updateZooming();
    viewSize = {seenField(*cameraObject()).size(), 1};
    // Others set the size too, and the window may change its shape.
    if (cameraObject()->view().size() != _fittedView) changeCurrentBackgroundSizeToFitCamera();

    if (!map->tryGetChunk(tempPlayerChunkPosition, playerChunkEntity)) return;
    if (playerChunkEntity->chunkType != ChunkType::Omnidirectional && playerChunkEntity->isShowed())
        keepViewInside(*playerChunkEntity);
}

// Along one axis: the place that is nearest to the lead and shows nothing beyond the walls. From there so
// much is seen below and above.
static float placeBetween(float low, float high, float lead, float below, float above) {
    // With walls at 0 and 20 and 5 seen either way, the camera may stand from 5 to 15: a lead at 2
    // gives 5, one at 9 gives 9. With walls at 0 and 8 the limits cross (5 and 3), so it takes the
    // middle, 4; std::clamp must not be given crossed limits.
    low += below;
    high -= above;
    return low >= high ? (low + high) / 2 : std::clamp(lead, low, high);
}

void DungeonCameraController::keepViewInside(const DungeonChunkEntity& chunk) {
    Vec2 low = chunk.chunkWorldPos() + chunk.safeRect.min(), high = low + chunk.safeRect.size();
    // Starts from the lead on both axes; an axis without walls keeps this value.
    Vec2 at = _dungeonContext->characterUnit()->position().xy();
    Rect seen = seenField(*cameraObject());
    // Taken before the camera moves, while its place and the seen field still belong together. The
    // two sides are measured separately, so the view need not be centred on the camera.
    Vec2 below = transform().at() - seen.min(), above = seen.max() - transform().at();
    if (hasWallsLeftAndRight(chunk.chunkType)) at.x = placeBetween(low.x, high.x, at.x, below.x, above.x);
    if (hasWallsAboveAndBelow(chunk.chunkType)) at.y = placeBetween(low.y, high.y, at.y, below.y, above.y);
    transform().setAt(at);
    transform().setRotation({});
}

// ---- zooming

void DungeonCameraController::tweenCameraSize(float result, float d) {
    _originZoomSize = orthographicSize();
    if (cameraState == CameraState::Zooming) return;
    // The goal is relative: size 5 and a result of 2 lead to 7, and a negative result zooms in. A
    // later request replaces one that is still waiting.
    _targetZoomSize = _originZoomSize + result;
    _zoomDuration = d;
    cameraState = CameraState::WaitToZoom;
}

void DungeonCameraController::updateZooming() {
    if (cameraState == CameraState::WaitToZoom) {
        // The clock starts at this update, not at the request; the size first moves on the next
        // one.
        _startZoomTime = Time::time();
        cameraState = CameraState::Zooming;
    } else if (cameraState == CameraState::Zooming) {
        auto passed = float(Time::time() - _startZoomTime);
        bool isOver = passed >= _zoomDuration;
        if (isOver) cameraState = CameraState::Normal;
        // From 5 to 7 over 2 seconds, 0.5 seconds passed give 5.5. Once over, the fraction is
        // exactly 1, so the goal is never overshot and a duration of 0 is not divided by.
        cameraObject()->orthographicSize =
            std::lerp(_originZoomSize, _targetZoomSize, isOver ? 1 : passed / _zoomDuration);
        changeCurrentBackgroundSizeToFitCamera();
    }
}

// ---- the ground

void DungeonCameraController::loadBackground(const std::string& dungeonId) {
    Info<DungeonInfo> dungeon;
    // An unknown dungeon just leaves the battle without a ground.
    if (!DungeonInfo::manager().tryGetValue(dungeonId, dungeon)) return;
    _backgroundLoad.setFuture(AssetManager::loadTemplateAsync(dungeon->terrainBackGround),
                              [this](const Ptr<SceneObject>& ground) {
                                  if (!ground) return;
                                  _background = runtime::instantiate(*ground, &object());
                                  _background->transform().setLocalPosition(BEHIND_THE_FIELD);
                                  // The ground arrives later, perhaps when the view no longer
                                  // changes, and updateCamera refits only on a change.
                                  changeCurrentBackgroundSizeToFitCamera();
                              });
}

void DungeonCameraController::changeCurrentBackgroundSizeToFitCamera() {
    for (auto& camera : _cameraList)
        if (camera) camera->orthographicSize = orthographicSize();
    // Read after the sizes are set, and noted before the returns below; otherwise a missing
    // picture would make updateCamera refit in every frame.
    _fittedView = cameraObject()->view().size();
    auto picture = _background ? _background->get<SpriteRenderer>() : nullptr;
    if (!picture || !picture->sprite) return;
    Vec2 size = picture->sprite->size();
    // Each axis is stretched on its own: a view of 20 by 10 over a picture of 5 by 5 gives scales
    // 4 and 2.
    _background->transform().setLocalScale({_fittedView.x / size.x, _fittedView.y / size.y, 0});
}

}
