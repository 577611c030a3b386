/*
 * Turns the properties set on a character card into grade images, a type colour and a level text.
 * A record sets grade and level directly, while a grade that arrives alone in the frame of a reset
 * waits in _lateGrade. setGrade() cancels whatever is waiting, so the newest grade wins. Parts
 * that the view does not have are passed over.
 */
#include "gameui/cards/characterdisplaybinder.h"

#include "core/names.h"
#include "core/time/live.h"
#include "data/config/gamestyle.h"
#include "data/records/characterrecord.h"
#include "data/roster/grades.h"
#include "runtime/time/time.h"

namespace Tavik {

void CharacterDisplayBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("characterBgState", characterBgState)("itemRareFrame", itemRareFrame)("gradePart", gradePart);
    f("typePart", typePart)("typeIconColor", typeIconColor)("subGradeParent", subGradeParent);
    f("subGradeText", subGradeText)("levelText", levelText);
}

// Each property comes after those that it overrules, since all of them are told now.
void CharacterDisplayBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor<bool>("resetView", [this](bool) { resetView(); });
    monitor("setCharacterRecord", &CharacterDisplayBinder::setRecord);
    monitor("setGrade", &CharacterDisplayBinder::setGradeAfterReset);
    monitor("setLevel", &CharacterDisplayBinder::setLevel);
}

void CharacterDisplayBinder::resetView() {
    // Stores this frame and stops if a reset already ran in it. The first reset in frame 120 swaps
    // -1 for 120 and goes on; a second one in that frame finds 120 and returns.
    if (std::exchange(_resetFrame, Time::frameCount()) == Time::frameCount()) return;
    showPart(gradePart, false);
    setLevel(0);
}

void CharacterDisplayBinder::setRecord(const CharacterRecord& record) {
    setGrade(record.grade);
    setLevel(record.level);
    if (!record.isSeen()) call("seenCallback");
}

// After a reset in frame 120, a grade told in frame 120 is put off through NextFrame, and one told
// in frame 121 is shown at once. A grade already waiting is cancelled first, so two of them cannot
// both run.
void CharacterDisplayBinder::setGradeAfterReset(int grade) {
    if (_resetFrame != Time::frameCount()) return setGrade(grade);
    _lateGrade.dispatch();
    _lateGrade = NextFrame::execute(ZephEngineBridge::live(this, [this, grade] { setGrade(grade); }), 1);
}

void CharacterDisplayBinder::setGrade(int grade) {
    // Without this, a grade that was put off earlier would later overwrite the one shown now.
    _lateGrade.dispatch();
    auto [mainGrade, subGrade] = GradeRules::getGradePair(grade, true);
    for (auto& part : {itemRareFrame, gradePart, typePart, characterBgState})
        if (part) part->changeState(Tavik::toText(mainGrade));
    showPart(itemRareFrame, true);
    showPart(gradePart, true);
    // The colour is chosen by the full grade, the images above by the main grade alone.
    if (typeIconColor) typeIconColor->changeColor(GameStyle::GradeColor::getCharacterColor32(grade));
    // A sub grade of 0 hides its parent object; the text is written all the same.
    showPart(subGradeParent, subGrade > 0);
    writePart(subGradeText, Tavik::toText(subGrade));
}

void CharacterDisplayBinder::setLevel(int level) {
    // Levels have at least two digits: 7 becomes "07" and 12 stays "12". Level 0, which a reset
    // sends, hides the text and empties it.
    showPart(levelText, level >= 1);
    if (levelText) levelText->setText(level >= 1 ? formatText("{0:00}", level) : "");
}

}
