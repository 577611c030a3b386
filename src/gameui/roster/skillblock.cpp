/*
 * Fills both lists at once in setInfo and lets the segment decide which of them is seen. The
 * segment is listened to only between onEnable and onDisable, so the two must be called in pairs.
 */
#include "gameui/roster/skillblock.h"

#include "data/roster/characters/charactercardutil.h"

namespace Tavik {
namespace {

constexpr int SKILLS = 0, ULTIMATE = 1;

}

SkillInfoListUIElement::SkillInfoListUIElement(Parent parent, std::string_view path)
    : UIElement(parent, path) {
    // No listener exists yet, so the first choice is made by hand.
    handleSkillTypeChanged(SKILLS);
}

void SkillInfoListUIElement::onEnable() {
    // Registered before the value is set, so that a return from the ultimate to the skills reaches
    // the handler.
    _utilDisableRegs +=
        skillTypeSegment.valueChangedEvent().register_([this](int value) { handleSkillTypeChanged(value); });
    skillTypeSegment.setValue(SKILLS);
}

void SkillInfoListUIElement::handleSkillTypeChanged(int value) {
    skillInfoList.setEnabled(value == SKILLS);
    ultimateSkillInfoList.setEnabled(value == ULTIMATE);
}

void SkillInfoListUIElement::setInfo(const CharacterCardInfo& info, int skillUnlockGrade) {
    UIE_UltimateTypeTag.setCurrentState(info.ultimateType);
    UIE_UltimateTypeTag.setProperty("ultName",
                                    CharacterCardUtil::getLocalizedUltimateName(info.ultimateSkillId));
    skillInfoList.setCharacterSkillSet(info.cardId, skillUnlockGrade);
    ultimateSkillInfoList.setCharacterUltimateSkill(info.cardId);
}

}
