/*
 * Loads, stores and changes a team's main character, supports and gear, all held as keys. The two
 * character setters return early when the slot already holds the key, so setting it again notifies
 * nobody. Loading fills the supports directly, without their event.
 */
#include "mainbase/save/parts/teamdata.h"

#include "core/extensions.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

TeamData::TeamData(const SerializationInfo& info) {
    using namespace SerializationInfoExtension;
    constexpr std::string_view TRACE_ID = "TeamData";
    _characterKey.setValue(tryGet<Key>(info, "characterKey", ""));
    tryGetList(info, "supportCharacterKeys", _supportCharacterKeys, TRACE_ID);
    List<std::string> gearKeys;
    tryGetArray(info, "gears", gearKeys, {}, TRACE_ID);
    // Makes exactly one key per slot: 3 saved keys gain two empty ones, and of 7 the last two are
    // dropped.
    gearKeys.resize(GEAR_SLOTS);
    for (int slot = 0; slot < GEAR_SLOTS; ++slot) setGear(slot, gearKeys[slot]);
    _version = SavedEntries::readNumber(info, "version", 0);
}

void TeamData::GetObjectData(SerializationWriter& w) const {
    w("characterKey", _characterKey.value())("supportCharacterKeys", _supportCharacterKeys);
    w("gears", gears)("version", _version);
}

void TeamData::setMainCharacterKey(const Key& key) {
    if (key != _characterKey.value()) _characterKey.setValue(key);
}

TeamData::Key TeamData::getSupportCharacterKey(int supIdx) const {
    return ArrayExtension::isValidIndex(_supportCharacterKeys, supIdx) ? _supportCharacterKeys[supIdx] : "";
}

void TeamData::setSupportCharacter(int supIdx, Key key, bool fireEvent) {
    if (supIdx < 0 || supIdx >= SUPPORT_SLOTS) return;
    // Slot 4 of an empty list makes five entries, the first four none. The range check above
    // bounds this growth.
    if (supIdx >= std::ssize(_supportCharacterKeys)) _supportCharacterKeys.resize(supIdx + 1);
    if (_supportCharacterKeys[supIdx] == key) return;
    _supportCharacterKeys[supIdx] = std::move(key);
    if (fireEvent) _onSupportCharacterIdChanged.fire(_supportCharacterKeys);
}

}
