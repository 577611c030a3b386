/*
 * Reads and changes the characters held in the player's save. The lookups by index or key hand out
 * copies, so a change takes hold only when the altered record goes back through updateRecord.
 * Adding a character also feeds two achievements and an analytics event, while updating and
 * removing touch just the dormitory and leave the write to the caller.
 */
#include "mainbase/roster/dormitoryservice.h"

#include "core/datetimeutil.h"
#include "core/extensions.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/save/newkeys.h"
#include "platform/services/analytics.h"

namespace Tavik {

static DormitoryData& savedDormitory() { return *playerSave().dormitory; }

CharacterRecord DormitoryService::getDormmate(int index) const {
    return ArrayExtension::isValidIndex(getAllDormmates(), index) ? getAllDormmates()[index]
                                                                  : CharacterRecord();
}

CharacterRecord DormitoryService::getDormmate(const std::string& key) const {
    CharacterRecord character;
    savedDormitory().tryGetCharacter(key, character);
    return character;
}

void DormitoryService::addNewCharacter(const std::string& characterId, int grade, bool skipSave) {
    CharacterRecord character(randomString(20), characterId, DateTimeUtil::nowDateTime().unixSeconds(),
                              /*level=*/1, grade);
    // Opened before the record is added, so that the character and both achievement values belong
    // to one write.
    OneWrite write(!skipSave);
    savedDormitory().addRecord(character);
    auto& achievement = MainBaseServices::achievement();
    achievement.increment("characterReceiveCount", 1);
    achievement.raiseTo("characterGrade", grade);
    // Read back after the increment, so the total includes this character: if the count stood at
    // 4, the event reports 5.
    sendCharacterObtainEvent(int(achievement.getRecordProgress("characterReceiveCount")));
}

void DormitoryService::updateCharacterRec(const CharacterRecord& character, bool notify) {
    if (!MainBaseServices::areRegistered()) return;
    // Where updateRecord returns false, the listeners of the whole dormitory hear nothing,
    // whatever notify says.
    if (savedDormitory().updateRecord(character) && notify) playerSave().dormitory.notifyChanged();
}

void DormitoryService::removeCharacters(List<CharacterRecord> characters) {
    for (auto& character : characters) savedDormitory().removeRecord(character);
}

void DormitoryService::setDormmateSeen(const std::string& key, bool value, bool save) {
    auto character = getDormmate(key);
    // A key that matches nobody gives an empty record, which must not reach updateRecord.
    if (!character.isValid()) return;
    character.setFlag(CharacterRecord::StatusFlag::Seen, value);
    savedDormitory().updateRecord(character);
    savePlayerDataIf(save);
}

void DormitoryService::sendCharacterObtainEvent(int totalReceived) {
    auto& account = MainBaseServices::playerProgress();
    TavikAnalytics::sendCharacterObtainEvent(
        {totalReceived, account.playerLevel(), account.getTotalDaysSinceAccountCreated()});
}

std::string DormitoryService::randomString(int length) { return NewKeys::lettersAndDigits(length); }

}
