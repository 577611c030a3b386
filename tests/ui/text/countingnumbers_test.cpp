/*
 * Lets the numbers in a label count from an old text to a new one and checks what is drawn on the
 * way. The count lasts one second and the tests step quarter seconds, so two steps are half the
 * time, where 1 - (1/2)^3 = 7/8 of the way is due. drawn() reads the object that showLabel()
 * keeps, so a label must be shown first.
 */
#include "ui/text/effects/countingnumbers.h"

#include "support/germannumbers.h"
#include "ui/graphics/looks.h"

namespace Tavik::test {

struct Counting : Looks {
    void showLabel(const std::string& text) {
        set("text", text);
        label = show(R"("kids": [{"name": "label", "box": "fill", "Label": {"text": "{text}"},
                                  "ViewTextBinder": {}, "CountingNumbers": {"seconds": 1}}])")
                    .find("label");
        driver.step(3);
    }
    std::string drawn() const { return label->get<ZephSdfTextView>()->text(); }

    Ref<SceneObject> label;
};

TEST_F(Counting, NumbersKeepTheirFormOnTheWay) {
    struct Case {
        std::string from, to, halfway;  // half the time is seven eighths of the way
    };
    // Numbers are paired by place and take the form of the new text: 2 to 3 would be 2.875 and is
    // drawn as 3. Digits inside a tag are not counted but come from the new text at once, and
    // without a number on both sides the new text appears whole.
    const Case CASES[] = {
        {"0", "800", "700"},
        {"800", "0", "100"},
        {"Lv 1 / 20", "Lv 9 / 20", "Lv 8 / 20"},
        {"01", "09", "08"},
        {"+1.5%", "+9.5%", "+8.5%"},
        {"2000", "10K", "9000"},
        {"400K", "1.2M", "1.1M"},
        {"80K", "0", "10K"},
        {"<color=#102030>0</color>", "<color=#908070>8</color>", "<color=#908070>7</color>"},
        {"--", "12", "12"},
        {"2.1B", "∞", "∞"},
        {"1 < 2", "9 < 3", "8 < 3"}};
    showLabel("");
    for (auto& [from, to, halfway] : CASES) {
        set("text", from);
        // Five quarters outlast the one second count, so the next one starts from a settled text.
        driver.step(5, 0.25);
        set("text", to);
        driver.step(2, 0.25);
        EXPECT_EQ(drawn(), halfway);
        EXPECT_EQ(driver.text("View"), to);
        driver.step(2, 0.25);
        EXPECT_EQ(drawn(), to);
    }
}

TEST_F(Counting, NumbersKeepTheMarksOfTheLanguage) {
    numberMarks() = GERMAN_NUMBERS;
    showLabel("1,5\u00a0% 400K");
    set("text", "9,5\u00a0% 1,2M");
    driver.step(2, 0.25);
    EXPECT_EQ(drawn(), "8,5\u00a0% 1,1M");
}

TEST_F(Counting, ItGoesOnFromWhereItIsAndNeverCountsUnseen) {
    showLabel("500");
    EXPECT_EQ(drawn(), "500");

    set("text", "1300");
    driver.step(2, 0.25);
    set("text", "1300");
    // 500 + 7/8 of 800 is 1200, and setting the same target again must not restart the count.
    EXPECT_EQ(drawn(), "1200");
    set("text", "2000");
    EXPECT_EQ(drawn(), "1200");
    // The new count starts at the drawn 1200, not at the old target: 1200 + 7/8 of 800 is 1900.
    driver.step(2, 0.25);
    EXPECT_EQ(drawn(), "1900");

    label->setActive(false);
    EXPECT_EQ(drawn(), "2000");
    set("text", "7");
    EXPECT_EQ(drawn(), "7");
    // No frame passes between this and the next text, so that text must not count either.
    label->setActive(true);
    set("text", "90");  // as a popup is filled for somebody else
    EXPECT_EQ(drawn(), "90");
}

}
