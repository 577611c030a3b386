/*
 * Loads the player's save from a document, writes it to one, and takes over the contents of
 * another save. All three go through one table of names and member pointers, so a part entered
 * there is loaded, stored and copied alike, and in that order. The team stays out of the table
 * because its turn differs: it is the first part when loading and writing, but follows the
 * progress when copying.
 */
#include "mainbase/save/playersavedata.h"

#include "core/serializationwriter.h"
#include "mainbase/save/savedocument.h"

namespace Tavik {

// The parts with their names in the document, which begins with the team.
static void forEachPartButTheTeam(auto visit) {
    visit("progress", &IPlayerSaveData::progress);
    visit("achievement", &IPlayerSaveData::achievement);
    visit("adventure", &IPlayerSaveData::adventure);
    visit("armoury", &IPlayerSaveData::armoury);
    visit("dormitory", &IPlayerSaveData::dormitory);
    visit("gacha", &IPlayerSaveData::gacha);
    visit("inventory", &IPlayerSaveData::inventory);
    visit("mission", &IPlayerSaveData::mission);
    visit("purchase", &IPlayerSaveData::purchase);
    visit("wallet", &IPlayerSaveData::wallet);
    visit("shop", &IPlayerSaveData::shop);
    visit("energy", &IPlayerSaveData::energy);
    visit("subscription", &IPlayerSaveData::subscription);
}

PlayerSaveData::PlayerSaveData(std::string playerId) : _playerId(std::move(playerId)) {}

// The id is read first, by the delegated constructor, so a document without one throws before a
// part is touched.
PlayerSaveData::PlayerSaveData(const SaveDocument& document) : PlayerSaveData(document.text("playerId")) {
    tryLoadFromJson(document, "selectedTeam", selectedTeam);
    forEachPartButTheTeam([&](const char* name, auto part) { tryLoadFromJson(document, name, this->*part); });
}

template <class Part> void PlayerSaveData::tryLoadFromJson(const SaveDocument& document,
                                                           std::string_view name, SavePart<Part>& property) {
    // A missing part comes back as null and must not be set: SavePart dereferences its value
    // unchecked, and the fresh part from its constructor is still there.
    if (auto part = document.read<Part>(name)) property.setValueAndForceFire(std::move(part));
}

void PlayerSaveData::GetObjectData(SaveDocument& document) const {
    document.add("playerId", _playerId);
    document.add("selectedTeam", SerializationWriter::textOf(selectedTeam.value()));
    forEachPartButTheTeam([&](const char* name, auto part) {
        // A null part gets no element at all, and is a fresh part after the next load.
        if (auto& value = (this->*part).value()) document.add(name, SerializationWriter::textOf(value));
    });
}

// Afterwards both saves point to the same parts, so a change made in place through one shows in
// the other. The id is taken before a listener can run; a listener of an early part still sees the
// old later ones.
void PlayerSaveData::copyFrom(const PlayerSaveData& other) {
    _playerId = other._playerId;
    forEachPartButTheTeam([&](std::string_view name, auto part) {
        (this->*part).setValue((other.*part).value());
        if (name == "progress")
            selectedTeam.setValue(other.selectedTeam.value());  // listeners hear it second
    });
}

std::string PlayerSaveData::toText() const {
    return formatText("PlayerSaveData {{ playerId = {0}, version = {1} }}", _playerId, version);
}

}
