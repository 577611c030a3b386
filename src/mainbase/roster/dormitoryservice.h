#pragma once
// Keeps the player's characters, the dormmates. Who changes or removes one saves.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class DormitoryService : public IMainBaseService {
public:
    IVoEvent<Ptr<DormitoryData>>& dormitoryChangedObservable() { return playerSave().dormitory; }
    auto dormmateChangedEvent() { return playerSave().dormitory->charactersChangedEvent(); }

    IReadOnlyReactiveCollection<CharacterRecord>& getAllDormmates() const {
        return playerSave().dormitory->characters();
    }
    // An empty record when there is no such character.
    CharacterRecord getDormmate(int index) const;
    CharacterRecord getDormmate(const std::string& key) const;
    void getDormmate(const std::string& key, CharacterRecord& record) const { record = getDormmate(key); }
    int getDormmateIndex(const CharacterRecord& character) const {
        return getAllDormmates().indexOf(character);
    }
    bool checkIfNotExist(const CharacterRecord& character) const { return getDormmateIndex(character) < 0; }

    void addNewCharacter(const std::string& characterId, int grade, bool skipSave = false);  // at level 1
    // With `notify` the listeners of the whole dormitory hear of it too. Does nothing during a battle.
    void updateCharacterRec(const CharacterRecord& character, bool notify);
    void removeCharacters(List<CharacterRecord> characters);
    void setDormmateSeen(const std::string& key, bool value, bool save = true);

    static void sendCharacterObtainEvent(int totalReceived);
    static std::string randomString(int length);
};

}
