#pragma once
// The team that goes into battle: a main character at position 0, supports from 1 on, and a piece of gear of
// each kind. The save holds their keys; this keeps their records at hand and marks them as in use.
// No two members show the same person, and there is always a main character.
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/team/teamstats.h"

namespace Tavik {

class PlayerTeamService : public IMainBaseService {
public:
    using Characters = List<CharacterRecord>;

    void register_(PlayerDataGateway& playerDataGateway) override;
    void unregister() override { _serviceRegistrationGroup.unregister(); }

    // --- who is in it. Empty records stand for empty places.

    CharacterRecord getMainCharacter() const { return _mainCharacter.value(); }
    const Characters& getSupportCharacters() const { return _supportCharacters; }
    CharacterRecord getCharacter(int position) const;
    const List<GearRecord>& teamGears() const { return _gears; }  // by GearType

    // They also tell of a member that has changed itself, as by a level.
    IReadOnlyReactiveProperty<CharacterRecord>& mainCharacterChangedObservable() { return _mainCharacter; }
    IVoEvent<Characters>& supportCharacterChangedEvent() { return _supportCharacterChangedEvent; }
    IVoEvent<List<GearRecord>>& gearsChangedEvent() { return _gearsChangedEvent; }

    TeamSharedStat getTeamHpAndAtk() const;
    UnitTeamStatInfo getTeamSharedBaseStatInfo() const;

    int getTeamSlotUnlockCount() const;  // cleared chapters open more
    bool isTeamSlotUnlocked(int position) const { return position < getTeamSlotUnlockCount(); }

    List<std::string> getSupportPersonalIds() const;
    bool checkSupportPersonalId(const std::string& personalId) const;
    bool checkOtherTeamMemberIsPersonalId(int position, const std::string& personalId) const;
    bool checkGearIsEquipped(const GearRecord& gear) const;

    // --- changes. Each saves; one that is refused answers false.

    // A member of the team swaps places with whoever is there; a support that is put on its own place leaves.
    bool changeCharacter(int position, CharacterRecord character);
    bool changeMainCharacter(const CharacterRecord& character);
    bool changeSupportCharacter(int supIdx, const CharacterRecord& character);
    void swapTeamMember(int first, int second);
    void setAndSaveSupportCard(int supIdx, const std::string& key);  // asks nothing
    void equipGear(const GearRecord& gear);                          // or takes it off, when it is worn
    void saveTeamData() { savePlayerData(); }

private:
    void updateMainCharacter();
    void updateSupportCharacter();
    void updateGears();
    void handleDormmateUpdated(const CharacterRecord& character);

    ReactiveProperty<CharacterRecord> _mainCharacter;
    Characters _supportCharacters;
    List<GearRecord> _gears;
    VoEvent<Characters> _supportCharacterChangedEvent;
    VoEvent<List<GearRecord>> _gearsChangedEvent;
    RegistrationGroup _serviceRegistrationGroup;
};

}
