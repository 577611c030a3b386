/*
 * Keeps the records of the team in step with the keys in the save. A change writes keys into the
 * team data; the events of that data come back to the update methods, which for characters set the
 * InTeam flags, fetch the records anew and only then tell the listeners. The changing methods
 * therefore leave the cached records alone. register_ has to run first, as it hooks up this round
 * trip and fills the cache.
 */
#include "mainbase/team/playerteamservice.h"

#include "core/extensions.h"
#include "data/config/gameconfig.h"
#include "data/roster/gearinfo.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"

namespace Tavik {

namespace {

TeamData& team() { return *playerSave().selectedTeam; }
DormitoryService& dormitory() { return MainBaseServices::dormitory(); }

bool isPosition(int position) { return position >= 0 && position <= TeamData::SUPPORT_SLOTS; }

std::string keyAt(int position) {
    auto key =
        position == 0 ? team().mainCharKeyProperty().value() : team().getSupportCharacterKey(position - 1);
    return key.value_or("");
}

// -1 for who is not in the team.
int positionOf(const std::string& key) {
    // Empty places read as "" too, so an empty key must end the search at once, or it would be
    // found at the first free place.
    for (int position = 0; isPosition(position) && !key.empty(); ++position)
        if (keyAt(position) == key) return position;
    return -1;
}

void place(int position, const std::string& key, bool fireEvent) {
    if (position == 0)
        team().setMainCharacterKey(key);
    else
        team().setSupportCharacter(position - 1, key, fireEvent);
}

// Marks who is in the team, and nobody else.
void updateInTeamFlags() {
    for (int i = 0; i < dormitory().getAllDormmates().size(); ++i) {
        auto character = dormitory().getDormmate(i);
        bool isMember = positionOf(character.key) >= 0;
        if (character.inTeam() == isMember) continue;
        character.setFlag(CharacterRecord::StatusFlag::InTeam, isMember);
        playerSave().dormitory->updateRecord(character);
    }
}

}

// --- following the save

void PlayerTeamService::register_(PlayerDataGateway&) {
    auto& listening = _serviceRegistrationGroup;
    listening.unregister();
    _mainCharacter.refValue() = {};
    _supportCharacters.clear();
    updateGears();

    listening += team().mainCharKeyProperty().register_([this](auto&) { updateMainCharacter(); });
    listening += team().supportCharKeyChangedEvent().register_([this](auto&) { updateSupportCharacter(); });
    listening += team().gears.replaceEvent()->register_([this](auto&) { updateGears(); });
    listening += playerSave().armoury->gears.replaceEvent()->register_([this](auto&) { updateGears(); });
    listening += dormitory().dormmateChangedEvent()->register_(
        [this](auto& change) { handleDormmateUpdated(change.newItem); });

    // Comes after the listeners are in place: changeMainCharacter only writes the key, and the
    // key's listener is what caches the record.
    if (!getMainCharacter().isValid()) changeMainCharacter(dormitory().getDormmate(0));
    updateSupportCharacter();
}

void PlayerTeamService::updateMainCharacter() {
    if (!dormitory().getDormmate(keyAt(0)).isValid()) return;
    updateInTeamFlags();
    // Fetched again after the flags were set, so the published record already carries InTeam.
    _mainCharacter.setValue(dormitory().getDormmate(keyAt(0)));
}

void PlayerTeamService::updateSupportCharacter() {
    if (team().supportCharacterKeys().empty()) return;
    updateInTeamFlags();
    // Keeps a record for each key, empty ones included, so index i goes on meaning position i + 1.
    _supportCharacters = ListExtension::map(
        team().supportCharacterKeys(), [](auto& key) { return dormitory().getDormmate(key.value_or("")); });
    _supportCharacterChangedEvent.fire(_supportCharacters);
}

void PlayerTeamService::updateGears() {
    _gears.clear();
    for (auto& key : team().gears) _gears.push_back(MainBaseServices::armoury().getGear(key));
    _gearsChangedEvent.fire(_gears);
}

// Only for members that are here already: a newcomer is told of once, when it has taken its place.
void PlayerTeamService::handleDormmateUpdated(const CharacterRecord& character) {
    int position = positionOf(character.key);
    if (position < 0 || getCharacter(position) != character) return;
    // The cached record has just compared equal to this one, so an ordinary setValue could take it
    // for no change and stay silent.
    if (position == 0) return _mainCharacter.setValueAndForceFire(character);
    _supportCharacters[position - 1] = character;
    _supportCharacterChangedEvent.fire(_supportCharacters);
}

// --- who is in it

CharacterRecord PlayerTeamService::getCharacter(int position) const {
    if (position == 0) return getMainCharacter();
    // Subtracting in 64 bits keeps even the lowest int from overflowing; a negative position ends
    // up as an invalid index and gives an empty record.
    bool isSupport = ArrayExtension::isValidIndex(_supportCharacters, position - std::int64_t{1});
    return isSupport ? _supportCharacters[position - 1] : CharacterRecord();
}

TeamSharedStat PlayerTeamService::getTeamHpAndAtk() const {
    return TeamStatCalculator::getTeamTotalMultipliedStat_Version4(getMainCharacter(), _supportCharacters,
                                                                   _gears);
}

UnitTeamStatInfo PlayerTeamService::getTeamSharedBaseStatInfo() const {
    return TeamStatCalculator::getTeamSharedStat_Version4(_gears);
}

int PlayerTeamService::getTeamSlotUnlockCount() const {
    return GameConfig::Player::TeamSlotUnlock::getUnlockCountFromChapterProgress(
        MainBaseServices::achievement().getRecordProgress("chapterClearCount"));
}

List<std::string> PlayerTeamService::getSupportPersonalIds() const {
    return ListExtension::map(_supportCharacters, [](auto& support) { return support.getPersonalId(); });
}

bool PlayerTeamService::checkSupportPersonalId(const std::string& personalId) const {
    return checkOtherTeamMemberIsPersonalId(0, personalId);
}

bool PlayerTeamService::checkOtherTeamMemberIsPersonalId(int position, const std::string& personalId) const {
    // Runs to the size inclusive because position 0 is the main character: with 2 supports it
    // looks at 0, 1 and 2. The given position is skipped, as its holder is the one to be replaced.
    for (int other = 0; other <= std::ssize(_supportCharacters) && !personalId.empty(); ++other)
        if (other != position && getCharacter(other).getPersonalId() == personalId) return true;
    return false;
}

bool PlayerTeamService::checkGearIsEquipped(const GearRecord& gear) const {
    // A kind that is taken off leaves an empty key in the list, which a record without a key would
    // match.
    return !gear.key.empty() && team().gears.contains(gear.key);
}

// --- changes

bool PlayerTeamService::changeCharacter(int position, CharacterRecord character) {
    // Only this way in asks for unlocked places; with a count of 2, positions 0 and 1 pass.
    if (position < 0 || !isTeamSlotUnlocked(position)) return false;
    OneWrite write;
    if (!character.isSeen()) dormitory().setDormmateSeen(character.key, true);
    return position == 0 ? changeMainCharacter(character) : changeSupportCharacter(position - 1, character);
}

bool PlayerTeamService::changeMainCharacter(const CharacterRecord& character) {
    auto newcomer = dormitory().getDormmate(character.key);
    int from = positionOf(newcomer.key);
    if (!newcomer.isValid() || from == 0) return false;
    if (from > 0) {
        swapTeamMember(0, from);
        return true;
    }
    // Only the supports matter, since the old main character leaves; another record of the same
    // person may thus take over.
    if (checkSupportPersonalId(newcomer.getPersonalId())) return false;
    team().setMainCharacterKey(newcomer.key);
    saveTeamData();
    return true;
}

bool PlayerTeamService::changeSupportCharacter(int supIdx, const CharacterRecord& character) {
    if (supIdx < 0 || supIdx >= TeamData::SUPPORT_SLOTS) return false;
    auto newcomer = dormitory().getDormmate(character.key);
    int to = supIdx + 1, from = positionOf(character.key);
    if (from == to || !character.isValid()) {
        setAndSaveSupportCard(supIdx, "");
    } else if (!newcomer.isValid() || (from == 0 && !getCharacter(to).isValid())) {
        // Either the dormitory does not know the character, or the main character would move to an
        // empty place and leave position 0 with nobody.
        return false;
    } else if (from >= 0) {
        swapTeamMember(to, from);
    } else if (checkOtherTeamMemberIsPersonalId(to, newcomer.getPersonalId())) {
        return false;
    } else {
        setAndSaveSupportCard(supIdx, newcomer.key);
    }
    return true;
}

void PlayerTeamService::swapTeamMember(int first, int second) {
    if (first == second || !isPosition(first) || !isPosition(second)) return;
    auto firstKey = keyAt(first), secondKey = keyAt(second);
    bool movesMain = first == 0 || second == 0;
    if (movesMain && !dormitory().getDormmate(first == 0 ? secondKey : firstKey).isValid()) return;
    // Two supports need one event, after both keys are written, so the first write is silent. In a
    // swap of 2 with 0 the second write goes to the main character, so this one must fire for the
    // supports. In a swap of 0 with 2 the flag has no effect here.
    place(first, secondKey, /*fireEvent=*/second == 0);
    place(second, firstKey, /*fireEvent=*/true);
    saveTeamData();
}

void PlayerTeamService::setAndSaveSupportCard(int supIdx, const std::string& key) {
    team().setSupportCharacter(supIdx, key, /*fireEvent=*/true);
    saveTeamData();
}

void PlayerTeamService::equipGear(const GearRecord& gear) {
    auto& armoury = MainBaseServices::armoury();
    auto piece = armoury.getGear(gear.key);
    auto info = piece.isValid() ? GearInfo::manager().get(piece.gearId) : nullptr;
    if (!info) return;

    OneWrite write;
    std::string worn = team().gears[int(info->type)];
    // Gear "b" over a worn "a" marks a off and b on; gear "a" itself gives false, is marked off
    // and empties the slot.
    bool isPutOn = worn != piece.key;
    if (isPutOn) armoury.setGearEquipped(worn, false);
    armoury.setGearEquipped(piece, isPutOn);
    // Comes last, so that updateGears, set off by the new key, reads armoury records with their
    // marks already changed.
    team().setGear(int(info->type), isPutOn ? piece.key : "");
}

}
