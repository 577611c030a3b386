#pragma once
// What both merge screens tell of a piece of gear and its next grade.
#include "gameui/icons/squareuiiconelement.h"
#include "screens/gear/mergeparam.h"

namespace Tavik {

// The main stat before and after, and the level of its skill that the step unlocks, if any. They are written
// into another element, whose view holds a UI/MainBase/Gear/Gains.
class GearMergeGains {
public:
    explicit GearMergeGains(UIElement& host) : _host(host) {}
    void show(const GearRecord& record, const GearInfo& gearInfo, const GearGradeInfo& step);

private:
    UIElement& _host;
    UIElement _skillInfo{_host, "skillInfo"};
    LabelElement _skillDescText{_skillInfo, "skillDescText", "text"};
    SpriteElement _gradeImage{_skillInfo, "gradeImage"};
};

// The piece as it will be at that grade.
void showUpgraded(SquareUIIconElement& icon, const GearRecord& record, int grade);
// The icon is hidden for an empty slot. An item takes the colour of the grade for which it stands in.
void showMaterial(SquareUIIconElement& icon, const GearMaterial& material, int fullGrade);

}
