#pragma once
// The view of a SquareUIIconElement. Its parts are grouped by what they serve: gear, items, and the tags over
// both. A file may leave out any of them.
#include "gameui/icons/iconparts.h"

namespace Tavik {

struct GearInfo;
struct GearRecord;

struct SquareGearIconComponent : SceneComponent {
    Ref<SceneObject> gearPart;
    Ref<VoStatefulGroup> gradeStatefulUIGroup;  // all that has the colour of the grade
    Ref<runtime::Label> gearLvText, gearRarityText;
    Ref<VoStatefulUIImage> gearTypeStatefulUIImage;
    void fields(FieldList& f);

    void setGearInfo(const GearInfo& gear);
    void setGearLv(int level);  // below 0: none
};

struct SquareItemIconComponent : SceneComponent {
    Ref<SceneObject> itemPart;
    void fields(FieldList& f);
};

struct SquareOverlayComponent : SceneComponent {
    Ref<SceneObject> blockingObj, tickObj, bannerTagObj, attentionTagObj, newTag, upgradeTag,
        subGradeLevelTag;
    Ref<VoStatefulUIImage> lockTagObj;
    Ref<runtime::Label> bannerText, countText, itemNameText, subGradeLevelText;
    void fields(FieldList& f);

    void resetView();
    void setTick(bool isTicked);
    void setBanner(const std::string& text);
    void setSubGrade(int subGrade);
};

// In a row or column that sizes its children, it wishes for the size that it has.
class SquareUIIconBinder : public ViewBinder {
public:
    Ref<SquareGearIconComponent> gearIconComponent;
    Ref<SquareItemIconComponent> itemIconComponent;
    Ref<SquareOverlayComponent> sharePart;
    Ref<VoStatefulUIImage> background, subGradeBackground;
    float minWidth = -1, flexibleWidth = -1, minHeight = -1, flexibleHeight = -1;
    int layoutPriority = 1;
    void fields(FieldList& f);

    float preferredWidth() const { return rectTransform().size().x; }
    float preferredHeight() const { return rectTransform().size().y; }

    void onCreated() override;
    void monitorProperties() override;

    void resetView();
    void resetGear();
    void resetItem() { showPart(itemIconComponent, false); }

private:
    struct Wishes;
    void monitorGear();
    void monitorOverlay();
    void monitorSwitch(std::string_view name, const Ref<SceneObject>& part);
    void showGear(const GearRecord& record, const GearInfo& gear);
    void setMainGrade(int grade);
    void setBackground(const std::string& state);
};

}
