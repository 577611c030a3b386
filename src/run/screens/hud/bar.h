#pragma once
// A bar at the top of the battle: the lead's experience with his level, or the health of a boss.
#include "ui/element/displays.h"
#include "ui/element/states.h"

namespace Tavik {

NAMED_ENUM(DungeonBarType, std::int32_t, exp, boss);

class DungeonUIBarElement : public StateControlElement<DungeonBarType> {
public:
    using BarType = DungeonBarType;
    using StateControlElement::StateControlElement;

    static constexpr auto LvDisplayFormat = "<size={1}>LV</size>{0}", LvTextLabel = "lv";
    static constexpr int LARGE_LETTERS = 25, SMALL_LETTERS = 10;
    static std::string levelLabel(int lv, int size) { return formatText(LvDisplayFormat, lv, size); }

    SpriteElement bar{*this, "bar"};

    void setLevel(int lv, int size) { setProperty(LvTextLabel, levelLabel(lv, size)); }
    void setBarFillAmount(float fillAmount) { bar.setFill(fillAmount); }
};

}
