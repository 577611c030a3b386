/*
 * Shows the marks that warn of an attack and checks their place, their filling and their end. A
 * parameter object describes either an area around a centre or a band from a start to a target,
 * and quickShow takes a mark from the pool and fits it to that. The mark goes back when its time
 * is over, when its owner dies or when all are recycled.
 */
#include "battle/effects/areaindicator.h"

#include "battle/units/trainingground.h"

using namespace Tavik;

namespace {

struct Warnings : TrainingGround {
    static Ref<AreaIndicator> showBand(Ref<DamageableUnit> owner, float duration = 1) {
        AreaIndicatorParam band;
        band.setForward(duration, {1, 1}, {4, 5}, 1, true);
        return AreaIndicator::quickShow(band, owner).value();
    }
};

}

TEST_F(Warnings, AnAreaFillsUpUntilItsTimeIsOver) {
    AreaIndicatorParam area;
    area.setCenter(1, {2, 3}, {}, {4, 4}, false);
    auto mark =
        AreaIndicator::quickShow("Monster/TargetEffect/PF_CircleAttackIndicator", area, nullptr).value();
    auto sprite = mark->object().get<SpriteRenderer>();
    // Centred at {2, 3} with a size of 4 by 4, so the lower left corner is at {0, 1}.
    EXPECT_EQ(sprite->bounds(), Rect(0, 1, 4, 4));
    for (float fill : {0.0f, 0.25f, 0.5f, 0.75f}) {
        // The fill shown is the one from before the step: 0 after the first quarter, 0.75 after
        // the fourth, which ends the mark.
        EXPECT_EQ(mark->update(0.25f), fill < 0.75f);
        EXPECT_EQ(sprite->number(runtime::FILL_AMOUNT, -1), fill);
    }
    AreaIndicator::recycleAll();
    EXPECT_TRUE(mark->inPool());
}

TEST_F(Warnings, ABandRunsFromItsStartToItsTargetWhateverItsPivot) {
    for (auto* path : {AreaIndicator::DefaultPath, "Monster/TargetEffect/PF_CircleAttackIndicator"}) {
        AreaIndicatorParam band;
        band.setForward(1, {1, 1}, {4, 5}, 1, false);
        // From {1, 1} to {4, 5} is 3 across and 4 up, so 5 long and 36.87 degrees clockwise from
        // straight up, which is 323.13.
        EXPECT_NEAR(band.getAngle(), 323.13f, 0.01f);
        auto sprite = AreaIndicator::quickShow(path, band, nullptr).value()->object().get<SpriteRenderer>();
        Rect box = sprite->localBounds();
        EXPECT_LT(distance(box.size(), {1, 5}), 1e-4f);
        EXPECT_LT(distance(sprite->transform().toWorld({0, box.y}).xy(), {1, 1}), 1e-4f) << path;
        EXPECT_LT(distance(sprite->transform().toWorld({0, box.max().y}).xy(), {4, 5}), 1e-4f) << path;
    }
}

TEST_F(Warnings, AMarkEndsWithItsPresentOwnerOnly) {
    Dummy &first = addMonster({}), &second = addMonster({});
    auto mark = showBand(first, 0.25f);
    pass(0.25f);
    // The pool hands out the same object again. The death of its former owner must no longer reach
    // it.
    ASSERT_EQ(showBand(second), mark);
    first.startDie(nullptr, false);
    EXPECT_FALSE(mark->inPool());
    second.startDie(nullptr, false);
    EXPECT_TRUE(mark->inPool());
}
