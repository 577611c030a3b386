/*
 * Checks how clips change objects over time, and how a ClipPlayer or an Animator chooses and runs
 * them. Each test writes its assets as JSON, makes an object from them and then either samples a
 * clip directly or steps the runtime by tenths of a second. The results are read from the object's
 * transform and components. The expected numbers follow from the clips, whose moving tracks last
 * one second.
 */
#include "runtime/animation/animator.h"
#include "runtime/animation/clipplayer.h"
#include "runtime/assets/fixture.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/time/time.h"

namespace runtime {

class Animation : public AssetFolder {
protected:
    SceneObject& make(std::string_view tree) {
        // A key begins with its time and its value, so spin turns from 0 to 360 in one second. The
        // single key of giant holds the scale at 5. This is written before the tree, which refers
        // to clips as Moves[name].
        write("Moves.motions.json", R"({
            "grow": {"tracks": {"scale": [[0, 0, 1, 1], [1, 1, 1, 1]]}},
            "sway": {"wrapMode": "PingPong", "tracks": {"x": [[0, 0, 1, 1], [1, 1, 1, 1]]}},
            "spin": {"wrapMode": "Loop", "tracks": {"turn": [[0, 0, 360, 360], [1, 360, 360, 360]]}},
            "giant": {"tracks": {"scale": [[0, 5]]}}})");
        write("Thing.tree.json", tree);
        return instantiate(*Assets::get<SceneObject>("Thing"));
    }
    static void pass(int tenths) { Runtime::steps(tenths, 0.1); }
};

TEST_F(Animation, TracksReachObjectsBelowAndFieldsOfComponents) {
    LogCapture log;
    // The object is inactive, so only the sample call below moves it. A track names a child, then
    // after the colon a field, or a component and its field.
    auto& thing = make(R"({"active": false, "kids": [{"name": "wing", "SpriteRenderer": {}, "Shield": {}}],
        "ClipPlayer": {"clip": {"tracks": {"wing:y": [[0, 3]], "wing:color.a": [[0, 0.25]], "tail:x": [[0, 1]],
            "wing:Shield.strength": [[0, 6.8]], "wing:flipX": [[0, 1]], "wing:Shield.enabled": [[0, 0]]}}}})");
    thing.get<ClipPlayer>()->clip->sample(thing, 0);

    auto& wing = *thing.find("wing");
    EXPECT_EQ(wing.transform().localPosition().y, 3);
    EXPECT_EQ(wing.get<SpriteRenderer>()->color.a, 0.25f);
    EXPECT_TRUE(wing.get<SpriteRenderer>()->flipX);
    // A whole number field gets the nearest value, so 6.8 becomes 7 and is not cut to 6.
    EXPECT_EQ(wing.get<Shield>()->strength, 7);
    EXPECT_FALSE(wing.get<Shield>()->enabled());
    // A track without a target is reported, and the others still work.
    EXPECT_EQ(log.count("\"tail:x\" leads nowhere"), 1);
}

TEST_F(Animation, APlayerEndsOnTheLastPoseAlsoWhileTheGameStandsStill) {
    auto& thing = make(R"({"ClipPlayer": {"clip": "Moves[grow]"}})");
    auto& player = *thing.get<ClipPlayer>();
    EXPECT_TRUE(player.isPlaying("grow"));
    // The first pose is there at once, before any step.
    EXPECT_EQ(thing.transform().localScale().x, 0);
    // The player must go on though the game's time stands still: five tenths give 0.5, and six
    // more pass the end at 1.
    Time::setTimeScale(0);
    pass(5);
    EXPECT_NEAR(thing.transform().localScale().x, 0.5f, 0.01f);
    pass(6);
    EXPECT_FALSE(player.isPlaying());
    EXPECT_EQ(thing.transform().localScale().x, 1);

    // On an inactive object play does not start anything.
    thing.setActive(false);
    player.play();
    EXPECT_FALSE(player.isPlaying());
}

TEST_F(Animation, ClipsWrapAndFadeFromWhereTheObjectIs) {
    auto& thing = make(R"({"ClipPlayer": {"clips": ["Moves[sway]", "Moves[spin]", "Moves[giant]"]}})");
    auto& player = *thing.get<ClipPlayer>();
    player.play("sway");
    pass(13);
    // After 1.3 seconds PingPong is 0.3 into the way back, so x is 1 - 0.3 = 0.7.
    EXPECT_NEAR(thing.transform().localPosition().x, 0.7f, 0.01f);
    player.play("spin");
    pass(13);
    // Loop begins again after one second, and 0.3 * 360 = 108.
    EXPECT_NEAR(thing.transform().localRotation().z, 108, 1);
    player.crossFade("giant", 0.4f);
    pass(2);
    // Half of the fade from the present scale 1 to 5 gives 1 + 4 * 0.5 = 3.
    EXPECT_NEAR(thing.transform().localScale().x, 3, 0.01f);
    pass(3);
    EXPECT_EQ(thing.transform().localScale().x, 5);
    EXPECT_FALSE(player.isPlaying());
}

TEST_F(Animation, AnAnimatorFollowsTriggersParametersAndEnds) {
    // The outer "on" holds in any state, the inner ones only in their own. At speed 2 the
    // one-second clip of flinch takes half a second, then "next" leads on.
    write("Bat.animator.json", R"({"start": "idle", "on": {"hurt": "flinch"}, "states": {
        "idle": {"on": {"speed > 0.5": "fly"}},
        "fly": {"clip": "Moves[sway]", "on": {"!awake": "idle"}},
        "flinch": {"clip": "Moves[grow]", "speed": 2, "next": "idle"}}})");
    auto& animator = *make(R"({"Animator": {"controller": "Bat"}})").get<Animator>();
    pass(3);
    EXPECT_EQ(animator.currentState(), "idle");
    animator.setTrigger("hurt");
    // Four tenths are still within that half second, and the six after them are past it.
    pass(4);
    EXPECT_EQ(animator.currentState(), "flinch");
    pass(6);
    EXPECT_EQ(animator.currentState(), "idle");  // and the trigger is used up
    // Without awake, fly would lead back to idle at once. The speed is set through the hash of its
    // name and must reach the same parameter.
    animator.setBool("awake", true);
    animator.setFloat(Animator::stringToHash("speed"), 1);
    pass(30);
    EXPECT_EQ(animator.currentState(), "fly");
}

TEST_F(Animation, AStateWithoutAClipIsSeenOnceAndThenLeft) {
    struct Watcher : SceneComponent {
        std::vector<std::string> seen;
        void onFrame() override {
            auto& animator = *object().get<Animator>();
            seen.push_back(animator.currentState());
            // Asked for in the first frame only. The state is seen in the second, and having no
            // clip to wait for, it is gone in the third.
            if (seen.size() == 1) animator.play("unknown");
        }
    };
    auto& watcher = make(R"({"Animator": {}})").add<Watcher>();
    pass(3);
    EXPECT_EQ(watcher.seen, (std::vector<std::string>{"", "unknown", ""}));
}

}
