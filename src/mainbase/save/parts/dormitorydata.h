#pragma once
// The characters that the player owns. Each knows its place in the list, and no two have the same key.
#include "data/records/characterrecord.h"
#include "mainbase/save/parts/rows.h"

namespace Tavik {

class DormitoryData {
public:
    DormitoryData() = default;
    // A save without characters gets one, so that there is somebody to play with.
    explicit DormitoryData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    IReadOnlyReactiveCollection<CharacterRecord>& characters() const { return _characters; }
    auto characterRemovedEvent() { return _characters.removeEvent(); }
    auto charactersChangedEvent() { return _characters.replaceEvent(); }

    // Both give an empty record when there is none with that key.
    void getCharacter(const std::string& characterKey, CharacterRecord& record) const;
    bool tryGetCharacter(const std::string& characterKey, CharacterRecord& record) const;
    bool checkIfNotExist(const CharacterRecord& character) const { return !_characters.contains(character); }

    // Tells the record its place. One whose key is there already is logged and left out.
    void addRecord(CharacterRecord& characterRecord);
    // These are false when there is no such character.
    bool updateRecord(const CharacterRecord& character);
    bool unsafeUpdateRecord(int index, CharacterRecord character);  // whoever is at that place
    bool removeRecord(const CharacterRecord& character);

private:
    ReactiveCollection<CharacterRecord> _characters;
};

}
