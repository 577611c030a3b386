/*
 * Draws a square icon from the properties that its element publishes. The binder registers a
 * handler for each property, and the handlers pass the values to three groups of parts, for gear,
 * items and the tags over them, while the binder colours the two backgrounds itself. Several
 * properties touch the same part, such as the background or the blocking object, so the order of
 * registration decides which value stays. A small canvas part beside the binder answers the layout
 * with the sizes of the binder.
 */
#include "gameui/icons/squareuiiconbinder.h"

#include "data/roster/gearinfo.h"
#include "data/roster/grades.h"
#include "gameui/icons/squareuiiconelement.h"

namespace Tavik {

// ---- the parts

void SquareGearIconComponent::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("gearPart", gearPart)("gradeStatefulUIGroup", gradeStatefulUIGroup)("gearLvText", gearLvText);
    f("gearRarityText", gearRarityText)("gearTypeStatefulUIImage", gearTypeStatefulUIImage);
}

void SquareGearIconComponent::setGearInfo(const GearInfo& gear) {
    // Gear info also turns the gear part on; resetGear turns it off again.
    showPart(gearPart, true);
    writePart(gearRarityText, ItemUtil::getGearRarityName(int(gear.rarity)));
    changePart(gearTypeStatefulUIImage, stateText(gear.type));
}

void SquareGearIconComponent::setGearLv(int level) {
    // Level 0 is still shown. A level of -1 hides the label and leaves its old text in place.
    if (level >= 0) writePart(gearLvText, Tavik::toText(level));
    showPart(gearLvText, level >= 0);
}

void SquareItemIconComponent::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("itemPart", itemPart);
}

void SquareOverlayComponent::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("blockingObj", blockingObj)("tickObj", tickObj)("bannerTagObj", bannerTagObj);
    f("attentionTagObj", attentionTagObj)("newTag", newTag)("upgradeTag", upgradeTag);
    f("subGradeLevelTag", subGradeLevelTag)("lockTagObj", lockTagObj)("bannerText", bannerText);
    f("countText", countText)("itemNameText", itemNameText)("subGradeLevelText", subGradeLevelText);
}

// The sub grade tag is left alone here, as setSubGrade shows and hides it. The call to setTick
// lifts the blocking as well.
void SquareOverlayComponent::resetView() {
    writePart(countText, "");
    writePart(itemNameText, "");
    setTick(false);
    setBanner("");
    for (auto& tag : {attentionTagObj, upgradeTag, newTag}) showPart(tag, false);
    showPart(lockTagObj, false);
}

// A tick brings the blocking with it, and taking it off lifts the blocking. The property
// setBlockingEnable can still move the blocking alone afterwards.
void SquareOverlayComponent::setTick(bool isTicked) {
    showPart(blockingObj, isTicked);
    showPart(tickObj, isTicked);
}

void SquareOverlayComponent::setBanner(const std::string& text) {
    showPart(bannerTagObj, !text.empty());
    writePart(bannerText, text);
}

void SquareOverlayComponent::setSubGrade(int subGrade) {
    // 0 and negative numbers hide the tag, so the -1 that the element sends for no sub grade ends
    // here as hidden, while 2 shows "2".
    showPart(subGradeLevelTag, subGrade > 0);
    writePart(subGradeLevelText, Tavik::toText(subGrade));
}

// ---- the binder

// Layouts ask only parts of the canvas, so this one answers for the binder beside it.
struct SquareUIIconBinder::Wishes : runtime::CanvasPart {
    Ref<SquareUIIconBinder> icon;

    runtime::LayoutSize layoutSize(runtime::Axis axis) const override {
        if (!icon) return {};
        // The order is minimum, preferred, flexible. The preferred size is the present size of the
        // rectangle; the other two are fields of the binder.
        if (axis == runtime::Axis::Horizontal)
            return {icon->minWidth, icon->preferredWidth(), icon->flexibleWidth};
        return {icon->minHeight, icon->preferredHeight(), icon->flexibleHeight};
    }
    int layoutPriority() const override { return icon ? icon->layoutPriority : 0; }
};

void SquareUIIconBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("gearIconComponent", gearIconComponent)("itemIconComponent", itemIconComponent)("sharePart", sharePart);
    f("background", background)("subGradeBackground", subGradeBackground);
    f("minWidth", minWidth)("flexibleWidth", flexibleWidth)("minHeight", minHeight);
    f("flexibleHeight", flexibleHeight)("layoutPriority", layoutPriority);
}

void SquareUIIconBinder::onCreated() {
    // An object that already holds a Wishes, as a copy may, gets that one pointed at this binder
    // instead of a second one.
    auto copied = object().get<Wishes>();
    (copied ? *copied : object().add<Wishes>()).icon = this;
}

// Each property comes after those that it overrules, since all of them are told now.
void SquareUIIconBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    // The value does not matter here; that the property is told is the signal.
    monitorProperty("resetView", [this](const IUIProperty&) { resetView(); });
    // The groups are tested here because the handlers registered inside use them without a test.
    if (gearIconComponent) monitorGear();
    if (sharePart) monitorOverlay();
    if (itemIconComponent) monitorSwitch("setItemPartEnable", itemIconComponent->itemPart);
    // After setMainGrade, which colours the background too. An icon with main grade 0 and a colour
    // of its own must end with that colour.
    monitor("state", &SquareUIIconBinder::setBackground);
    monitor<bool>("showSubGradeBackground", [this](bool isShown) { showPart(subGradeBackground, isShown); });
}

void SquareUIIconBinder::monitorGear() {
    monitorSwitch("setGearPartEnable", gearIconComponent->gearPart);
    // An empty ShownGear is skipped, so clearing the property changes nothing on screen. The
    // record goes before setGearInfo and setLvText because it sets type and level as well, and
    // those two may then correct it.
    monitor<ShownGear>("setGearRecord", [this](const ShownGear& shown) {
        if (auto& [record, gear] = shown; gear) showGear(record, *gear);
    });
    monitor<Info<GearInfo>>("setGearInfo", [this](const Info<GearInfo>& gear) {
        if (gear) gearIconComponent->setGearInfo(*gear);
    });
    monitor<int>("setLvText", [this](int level) { gearIconComponent->setGearLv(level); });
}

void SquareUIIconBinder::monitorOverlay() {
    // Before setBlockingEnable, because setTick moves the blocking object too: a stored tick of
    // false would otherwise undo a stored blocking of true.
    monitor<bool>("setTickEnable", [this](bool isTicked) { sharePart->setTick(isTicked); });
    monitorSwitch("setBlockingEnable", sharePart->blockingObj);
    monitorSwitch("setAttentionTagEnable", sharePart->attentionTagObj);
    // Written out because monitorSwitch takes a SceneObject, and the lock is a stateful image.
    monitor<bool>("setLockEnable", [this](bool isLocked) { showPart(sharePart->lockTagObj, isLocked); });
    monitor<std::string>("setBanner", [this](const std::string& text) { sharePart->setBanner(text); });
    monitor<std::string>("setCount",
                         [this](const std::string& text) { writePart(sharePart->countText, text); });
    monitor("setMainGrade", &SquareUIIconBinder::setMainGrade);
    monitor<int>("setSubGrade", [this](int subGrade) { sharePart->setSubGrade(subGrade); });
}

void SquareUIIconBinder::monitorSwitch(std::string_view name, const Ref<SceneObject>& part) {
    // The reference is captured by value, so the handler has its own copy. The part must be bound
    // before this runs.
    monitor<bool>(name, [part](bool isShown) { showPart(part, isShown); });
}

void SquareUIIconBinder::showGear(const GearRecord& record, const GearInfo& gear) {
    setMainGrade(record.grade);
    gearIconComponent->setGearLv(record.level);
    gearIconComponent->setGearInfo(gear);
    // The overlay may be missing, so it is tested. The gear component is not, since monitorGear
    // runs only when there is one.
    if (sharePart) showPart(sharePart->lockTagObj, record.isLocked());
}

void SquareUIIconBinder::setMainGrade(int grade) {
    // The full grade is cut to its single main digit, and that one text is the state of the
    // backgrounds, the lock and the graded parts of gear, so they agree in colour.
    std::string state = Tavik::toText(GradeRules::getMainGrade_SingleDigit(grade));
    setBackground(state);
    if (sharePart) changePart(sharePart->lockTagObj, state);
    if (gearIconComponent) changePart(gearIconComponent->gradeStatefulUIGroup, state);
}

void SquareUIIconBinder::setBackground(const std::string& state) {
    // Both take the state, even while the sub grade background is hidden, so it has the right
    // colour when it is shown.
    changePart(background, state);
    changePart(subGradeBackground, state);
}

void SquareUIIconBinder::resetView() {
    if (sharePart) sharePart->resetView();
    if (itemIconComponent) showPart(itemIconComponent->itemPart, false);
    resetGear();
}

void SquareUIIconBinder::resetGear() {
    // Hides the gear part as a whole; the texts in it keep their values until other gear is set.
    if (gearIconComponent) showPart(gearIconComponent->gearPart, false);
}

}
