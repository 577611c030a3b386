/*
 * Plays named motions on the numbered tracks of an `Actor`, without any unit or controller around
 * it. The tests step the actor or the blend space by hand, so the times below are exact inputs and
 * not frames of the runtime.
 */
#include "battle/presentation/animationtemplates.h"
#include "emptyfield.h"

using namespace Tavik;
using namespace SkeletonAnimationExtension;

namespace {

struct AnimationRequests : EmptyField {
    AnimationRequests() { actor.setFigure(Assets::get<runtime::Figure>("Figures/Wren")); }
    Actor actor;
};

}

TEST_F(AnimationRequests, AOneShotLeavesItsTrackWhenItIsDone) {
    SkeletonAnimationRequest request{
        .animationName = "attack", .trackIndex = 2, .loop = true, .timeScale = 2};
    int done = 0;
    auto playing = playOnce(request, &actor, [&] { ++done; });
    // The request is changed by the call: track 2 becomes 9 and the loop is dropped, or the motion
    // would not end.
    EXPECT_EQ(request.trackIndex, 9);
    EXPECT_FALSE(request.loop);
    // At double speed 0.15 s covers 0.3 s of the motion, and 0.25 s covers 0.5 s, which is past
    // its end.
    actor.step(0.15f);
    EXPECT_EQ(actor.playing(9), playing);
    actor.step(0.1f);
    EXPECT_FALSE(actor.playing(9));
    actor.step(1);
    EXPECT_EQ(done, 1);

    EXPECT_FALSE(playOnce(request, nullptr));
    auto unknown = createRuntimeAnimation({"juggle"}, &actor);
    EXPECT_FALSE(unknown.isValid());
    EXPECT_FALSE(setAnimation(actor, unknown));
}

TEST_F(AnimationRequests, AKeptPlayingIsNotUsedAgain) {
    auto kept = actor.play(0, "walk");
    for (int i = 0; i < 4; ++i) actor.play(0, "stand");
    EXPECT_EQ(kept->motion->name, "walk");
}

TEST_F(AnimationRequests, ABlendSpaceFadesTheWalkInOverTheStand) {
    auto record = Assets::get<CharacterUnitAnimationTemplateSO>("Figures/Hero");
    record->locomotionLowerBlendSpace.layerIndex = 1;
    auto space = createRuntimeBlendSpace(record->locomotionLowerBlendSpace, &actor);
    space.enter();
    // The record is shared by its users, so entering the space must leave it without runtime
    // animations.
    EXPECT_FALSE(record->locomotionLowerBlendSpace.animations[0].isValid());

    struct Step {
        float target, dampTime, walk;
    };
    // A step moves the weight by 0.02 / 0.05 = 0.4 towards the target: 0.4, 0.8, then 1 instead of
    // 1.2, and back to 0.6. With a damp time of 0 it stays where it is.
    for (auto [target, dampTime, walk] :
         {Step{1, 0, 0}, {1, 0.05f, 0.4f}, {1, 0.05f, 0.8f}, {1, 0.05f, 1}, {0, 0.05f, 0.6f}}) {
        space.setParameter(target, dampTime, 0.02f);
        space.update();
        EXPECT_EQ(actor.playing(4)->weight, 1);
        EXPECT_NEAR(actor.playing(5)->weight, walk, 1e-5f);
    }
}
