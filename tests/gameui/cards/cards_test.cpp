// The portrait card and the small figure of a character.
#include "gameui/cards/characterdisplay.h"
#include "gameui/cards/chibicard.h"
#include "gameui/sharedscreens.h"
#include "runtime/canvas/canvas.h"
#include "runtime/figures/figurerenderer.h"
#include "ui/element/sequence.h"
#include "ui/view/scope.h"

namespace Tavik::test {

struct Cards : SharedScreens {
    static const CharacterCardInfo& row(const std::string& id) {
        // The result is dereferenced at once, so the id must be in the table.
        return *CharacterCardInfo::manager().get(id);
    }
    static CharacterRecord wren(int level, int grade) { return {"key", "character_22", 0, level, grade}; }
    CharacterDisplayUIElement card;
};

TEST_F(Cards, ACardAppearsWithItsPortraitAndShowsGradeAndLevel) {
    showPart("CharacterCard", card, R"(, "box": ["middle", 0, 0, 128, 158])");
    // The view stays transparent until there is a portrait to show.
    EXPECT_EQ(game.get<runtime::GroupAlpha>("View").alpha, 0);
    EXPECT_EQ(card.getProperty<std::string>("name"), "LOADING...");

    int sightings = 0;
    card.setCallback("seenCallback", [&] { ++sightings; });
    card.setRecord(wren(7, 23));
    card.setCharacterCardInfo(row("character_22"));
    game.waitUntilShown("View", "characterIcon");
    EXPECT_EQ(sightings, 1);
    // Level 7 is padded to two digits. Grade 23 splits into its tens, which pick the green frame,
    // and a rest of 3, which is written as the step.
    EXPECT_EQ(game.text("View", "level"), "07 Lv");
    EXPECT_EQ(game.text("View", "step"), "3 +");
    EXPECT_EQ(game.sprite("View", "frame"), "frame_Green");
    EXPECT_EQ(game.sprite("View", "typeIcon"), "TeamUI-kind-Ranged");

    // Grade 30 leaves a rest of 0, so the step is hidden, and level 0 hides the level.
    card.setGrade(30);
    card.setLevel(0);
    EXPECT_EQ(game.sprite("View", "grade"), "star 3");
    EXPECT_FALSE(game.isShown("View", "step") || game.isShown("View", "level"));
}

TEST_F(Cards, AGradeWaitsAFrameAfterAResetAndNeverOverrulesALaterRecord) {
    showPart("CharacterCard", card);
    card.resetView();
    card.setIcon("Common-icon-gem");
    card.setGrade(40);
    // The grade set after the reset is still pending here, so the frame is gray for one more frame
    // before grade 40 makes it purple.
    EXPECT_EQ(game.sprite("View", "frame"), "frame_Gray");
    game.step();
    EXPECT_EQ(game.sprite("View", "frame"), "frame_Purple");

    // This level is still waiting when the record arrives. The record must win with level 123 and
    // grade 20, also after the view has let go of the property map and taken it up again.
    card.setLevel(50);
    card.setRecord(wren(123, 20));
    game.get<ZephScope>("View").unsetProperty();
    game.get<ZephScope>("View").setPropertyMap(card.map());
    game.step(2);
    EXPECT_EQ(game.sprite("View", "frame"), "frame_Green");
    EXPECT_EQ(game.text("View", "level"), "123 Lv");
}

TEST_F(Cards, APortraitThatFailsIsLoggedAndOneThatComesAfterAResetIsDropped) {
    card.setCharacterCardInfo(row("character_24"));
    // The reset comes before the portrait has loaded. Ten frames give the load time to finish, and
    // its late result must not switch the icon on.
    card.resetView();
    game.step(10);
    EXPECT_FALSE(card.characterIcon.enabled());

    game.log.expect("CharacterConfigPath.isNullOrEmpty");
    CharacterCardInfo faceless;
    // With no path there is nothing to load, so the icon turns magenta and alpha still goes to 1.
    // Otherwise the card would stay invisible.
    card.setCharacterCardInfo(faceless);
    EXPECT_EQ(card.characterIcon.getProperty<Color>("color"), (Color{1, 0, 1, 1}));
    EXPECT_EQ(card.getProperty<float>("alpha"), 1);
}

TEST_F(Cards, TheFigureThatWasAskedForLastStandsThereUntilTheReset) {
    ChibiCardElement figure;
    showPart("Figure", figure);
    auto& image = game.get<runtime::FigureImage>("View");
    figure.setSkeletonByInfo(row("character_24"));
    game.step(10);
    // Kept so that the last check can compare the very same figure object, not just an equal one.
    auto ember = image.actor.figure;
    ASSERT_TRUE(ember && image.enabled() && image.actor.playing(0));

    // Two requests in a row: character_22 is overtaken by character_24 and must not appear, even
    // if its load ends last. The asset that does not exist then leaves the standing figure in
    // place.
    figure.setSkeletonByInfo(row("character_22"));
    figure.setSkeletonByInfo(row("character_24"));
    game.log.allow("Character/Nobody");
    game.step(10);
    figure.setSkeletonAsset("Character/Nobody");
    game.step(10);
    EXPECT_EQ(image.actor.figure.get(), ember.get());
    figure.resetView();
    EXPECT_FALSE(image.enabled());
}

}
