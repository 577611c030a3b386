/*
 * Keeps the characters in a list where indexOfDormitory is the position of each. Reading, adding,
 * updating and removing all set it anew, so a caller's copy may hold an old place after a removal.
 */
#include "mainbase/save/parts/dormitorydata.h"

#include "core/datetimeutil.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

static CharacterRecord defaultCharacter() {
    CharacterRecord character("default_character_card", "character_1",
                              DateTimeUtil::nowDateTime().unixSeconds(),
                              /*level=*/1, /*grade=*/10);
    character.status = CharacterRecord::StatusFlag::Seen;
    return character;
}

DormitoryData::DormitoryData(const SerializationInfo& info) {
    for (auto& character : SavedEntries::readRows<CharacterRecord>(info, "characters")) {
        // The size before adding is the new place; whatever index the row came with is
        // overwritten.
        character.indexOfDormitory = _characters.size();
        _characters.add(character);
    }
    if (_characters.size() == 0) _characters.add(defaultCharacter());
}

void DormitoryData::GetObjectData(SerializationWriter& w) const { w("characters", _characters); }

void DormitoryData::getCharacter(const std::string& characterKey, CharacterRecord& record) const {
    tryGetRow(_characters, &CharacterRecord::key, characterKey, record);
}

bool DormitoryData::tryGetCharacter(const std::string& characterKey, CharacterRecord& record) const {
    if (characterKey.empty())
        record = {};
    else
        getCharacter(characterKey, record);
    // getCharacter returns nothing, so the card id tells whether somebody was found.
    return !record.cardId.empty();
}

void DormitoryData::addRecord(CharacterRecord& characterRecord) {
    // Leaves before a place is set, so the caller's record is unchanged.
    if (_characters.contains(characterRecord)) return LogUtil::logError("CharacterRecord already exist");
    characterRecord.indexOfDormitory = _characters.size();
    _characters.add(characterRecord);
}

bool DormitoryData::updateRecord(const CharacterRecord& character) {
    return unsafeUpdateRecord(_characters.indexOf(character), character);
}

// Taken by value: the corrected index goes into the list and not back to the caller.
bool DormitoryData::unsafeUpdateRecord(int index, CharacterRecord character) {
    if (index < 0) {
        LogUtil::logError("CharacterRecord not exist");
        return false;
    }
    // The index passed in wins; a record that disagrees is still stored.
    if (character.indexOfDormitory != index) LogUtil::logWarning("CharacterRecord index not match");
    character.indexOfDormitory = index;
    _characters.set(index, std::move(character));
    return true;
}

bool DormitoryData::removeRecord(const CharacterRecord& character) {
    int index = _characters.indexOf(character);
    if (index < 0) return false;
    _characters.removeAt(index);
    // index now points at the first row that moved up. With place 1 of four removed, the former 2
    // and 3 become 1 and 2.
    for (; index < _characters.size(); ++index) {
        auto moved = _characters[index];
        moved.indexOfDormitory = index;
        _characters.set(index, std::move(moved));
    }
    return true;
}

}
