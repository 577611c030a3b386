/*
 * Checks the battle's small spatial helpers at their edges: angles, division, matrices, a sampled
 * curve, target search, camera size and grid layout. The purely numeric helpers get hand-picked
 * values whose results can be worked out on paper. The search, camera and grid tests build scene
 * objects first, because those helpers act on live transforms and components. There is no shared
 * fixture, so each test creates whatever it needs.
 */
#include "battle/space/geometry.h"

#include <gtest/gtest.h>

#include "battle/space/gridtemplatespawner.h"
#include "battle/space/presampledcurve.h"
#include "battle/space/sceneutil.h"
#include "client/packages.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

namespace Tavik {

using runtime::Matrix, runtime::Ref, runtime::Transform;

TEST(Geometry, MeasuresAnglesAnticlockwise) {
    using namespace AngleExtension;
    EXPECT_EQ(clamp0360(-30), 330);
    EXPECT_EQ(clamp0360(400), 40);
    EXPECT_EQ(clamp0360(-400), -40);  // one turn, not as many as it takes

    // Only the direction counts, so {0, -2} gives 270 whatever its length, and the zero vector
    // gives 0.
    const std::pair<Vec2, float> cases[] = {{{0, 1}, 90}, {{0, -2}, 270}, {{-1, 0}, 180}, {{0, 0}, 0}};
    for (auto& [to, angle] : cases) EXPECT_FLOAT_EQ(angle0360(to, {1, 0}), angle);

    auto turned = Vector2Extension::rotate({2, 0}, 90);
    EXPECT_NEAR(turned.x, 0, 1e-6);
    EXPECT_NEAR(turned.y, 2, 1e-6);
}

TEST(Geometry, DividesWithoutInfinity) {
    // The scalar version takes a tiny divisor for zero, while the vector version below still
    // divides by it and refuses only a true 0.
    EXPECT_EQ(VoMath::safeDivide(3, 0.000001f), 0);
    EXPECT_EQ(VoMath::safeDivide(3, 2), 1.5f);
    EXPECT_EQ(Vector2Extension::safeDivide({1, 2}, 0), Vec2());
    EXPECT_FLOAT_EQ(Vector2Extension::safeDivide({1, 2}, 0.000001f).x, 1e6f);
    // Both helpers cut towards zero instead of rounding down: -2.75 keeps -0.75, and -1.7 becomes
    // -1.
    EXPECT_EQ(VoMath::frac(-2.75f), -0.75f);
    EXPECT_EQ(Vector2Extension::xyInt({-1.7f, 2.9f}), Vec2(-1, 2));
}

TEST(Geometry, MovesWhatIsSeenToTheFront) {
    auto at = [](float x) { return Matrix::of({x, 0}, {}, {1, 1, 1}); };
    std::vector<Matrix> all = {at(5), at(1), at(-3), at(0)};
    // The list is compacted in place: 1 and 0 are copied to the front, 5 is overwritten and the
    // old 0 remains at the end. Only the first 2 entries, the returned count, mean anything
    // afterwards.
    EXPECT_EQ(EngineMatrix4x4Extension::sortMatrixByBound(all, {0, 0}, {1, 0}), 2);
    std::vector<float> places;
    for (auto& matrix : all) places.push_back(matrix.position().x);
    EXPECT_EQ(places, (std::vector<float>{1, 0, -3, 0}));
}

TEST(PreSampledCurve, GoesStraightBetweenSamples) {
    PreSampledCurve curve;
    EXPECT_THROW(curve.evaluateLerp(0), InvalidOperationException);
    EXPECT_THROW(curve.allocSample(runtime::Curve::linear(), 1), ArgumentException);
    EXPECT_THROW(curve.allocSample({}, 2), ArgumentException);

    curve.allocSample({{1, 2}, {2, 4}, {3, 0}}, 3);  // values at 1, 2 and 3
    // Time runs from 0 to 1 over the whole curve and is held at its ends. 0.25 lies halfway
    // between the samples 2 and 4, hence 3.
    const std::pair<float, float> cases[] = {{-1, 2},    {0, 2}, {0.25f, 3}, {0.5f, 4},
                                             {0.75f, 2}, {1, 0}, {5, 0}};
    for (auto& [time, value] : cases) EXPECT_EQ(curve.evaluateLerp(time), value) << time;
}

TEST(FindClosest, SkipsWhatIsGoneOrExcluded) {
    std::vector<Ref<Transform>> all;
    for (float x : {5, 1, 2, 3}) {
        auto& object = runtime::createObject("unit");
        object.transform().setPosition({x, 0});
        all.push_back(object.transform());
    }
    auto closest = [&](int range, int exclude) {
        auto found = EngineCollectionExtension::findClosestFrom(all, {0, 0}, range, all[exclude]);
        return std::find(all.begin(), all.end(), found) - all.begin();
    };
    EXPECT_EQ(closest(-1, 0), 1);
    EXPECT_EQ(closest(-1, 1), 2);
    EXPECT_EQ(closest(1, 1), 0);
    runtime::destroy(all[1]->object());
    EXPECT_EQ(closest(9, 2), 3);
    // When no candidate remains the first element comes back, here even though it is the excluded
    // one; an empty list gives nothing.
    EXPECT_EQ(closest(2, 0), 0);  // nobody is left
    EXPECT_FALSE(EngineCollectionExtension::findClosestFrom<Transform>({}, {}, -1, {}));
}

TEST(CameraUtil, SetsWhatActiveCamerasSee) {
    auto &seeing = runtime::createObject("a").add<runtime::Camera>(),
         &off = runtime::createObject("b").add<runtime::Camera>();
    off.setEnabled(false);
    CameraUtil::setCameraSize(10);
    EXPECT_EQ(seeing.orthographicSize, 10);
    EXPECT_NE(off.orthographicSize, 10);
}

TEST(Geometry, TurnsMatricesByQuaternions) {
    using namespace EngineMatrix4x4Extension;
    // A quarter turn about z, as sqrt(0.5) is both the sine and the cosine of half of 90 degrees.
    const Quaternion quarter{0, 0, std::sqrt(0.5f), std::sqrt(0.5f)};
    Matrix matrix = Matrix::of({5, 0, 0}, {}, {2, 2, 2});
    rotate(matrix, quarter);
    EXPECT_LT(distance(matrix.point({1, 0, 0}).xy(), {5, 2}), 1e-5f);
    // Replaces the earlier turn and the scale of 2 instead of adding to them: {1, 0} now lands on
    // {0, 1}, plus the position {5, 3}.
    setRotationScaleOne(matrix, quarter);
    setYPosition(matrix, 3);
    EXPECT_LT(distance(matrix.point({1, 0, 0}).xy(), {5, 4}), 1e-5f);
}

TEST(Geometry, LaysCopiesOutOnAGrid) {
    registerGame();
    auto& spawner = runtime::createObject("grid").add<GridTemplateSpawner>();
    spawner.transform().setAt({10, 5});
    spawner.gridSize = {3, 2};
    EXPECT_FALSE(spawner.spawn());

    spawner.template_ = Assets::get<SceneObject>("VisualEffect/Puff");
    std::vector<Vec2> places;
    auto copies = spawner.spawn();
    for (auto& copy : *copies) places.push_back(copy->transform().at());
    // Columns are filled one after another. The corner lies half the size, in whole cells, below
    // the centre: 10 - 3/2 = 9 and 5 - 2/2 = 4.
    EXPECT_EQ(places, (std::vector<Vec2>{{9, 4}, {9, 5}, {10, 4}, {10, 5}, {11, 4}, {11, 5}}));
}

}
