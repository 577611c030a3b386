/*
 * Loads the player's and the dungeon's entry from the preferences and writes them back. A damaged
 * dungeon entry costs only the result of a battle, so loading goes on without it; for the player's
 * entry, a new player begins only after a SaveFormatException. Writing the player's entry is
 * barred until it has been loaded or a new player has begun.
 */
#include "mainbase/save/localplayerdatagateway.h"

#include "mainbase/save/newplayer.h"
#include "mainbase/save/refusedsave.h"
#include "mainbase/save/savedentries.h"
#include "runtime/store/preferences.h"

namespace Tavik {

using runtime::Preferences;

namespace {

void store(std::string_view key, std::string text) {
    Preferences::get().setText(key, std::move(text));
    storeEntries();
}

// It reaches the device together with what takes the place of the original. Earlier copies stay: the oldest
// one is likely to hold the most.
void keepCopy(std::string_view key, const std::string& text) {
    std::string copyKey;
    int number = 0;
    // Stops at the first key that is free or already holds this very text. A save that fails at
    // every start is thus copied once, while a different text gets the next number.
    do {
        copyKey = formatText("{0}_unreadable{1}", key, ++number);
    } while (Preferences::get().has(copyKey) && Preferences::get().text(copyKey) != text);
    Preferences::get().setText(copyKey, text);
    LogUtil::logError(formatText("Not all of {0} could be read. A copy of it is kept as {1}.", key, copyKey));
}

SaveDocument documentOf(const auto& data) {
    SaveDocument document;
    data.GetObjectData(document);
    return document;
}

template <class Data> void load(Data& data, std::string_view key, const std::string& stored) {
    auto document = SaveDocument::decode(stored);
    // Built apart from the live data, so an exception here leaves that untouched. What the new
    // object would write is then compared with what was stored, which shows content it did not
    // take over.
    Data loaded(document);
    if (document.losesContentIn(documentOf(loaded))) keepCopy(key, stored);
    data.copyFrom(loaded);
}

}

Ptr<LocalPlayerDataGateway> LocalPlayerDataGateway::create() {
    auto gateway = makePtr<LocalPlayerDataGateway>();
    setInstance(gateway);  // first, since a new player is saved through it
    try {
        gateway->loadPlayerData();
        gateway->loadDungeonData();
    } catch (...) {
        setInstance({});  // else the next one who asks would get an empty save, and write it
        throw;
    }
    return gateway;
}

void LocalPlayerDataGateway::loadPlayerData() {
    // Stays false when loading throws, so that savePlayerData cannot put an empty save over an
    // entry that was not read.
    _isLoaded = false;
    auto stored = Preferences::get().text(PLAYER_KEY);
    if (trimText(stored).empty()) return startNewPlayer();
    try {
        load(_playerSaveData, PLAYER_KEY, stored);
        _isLoaded = true;
    } catch (const SaveFormatException& error) {
        LogUtil::logException(error);
        // Must come before startNewPlayer, whose save takes the place of the stored text.
        keepCopy(PLAYER_KEY, stored);
        startNewPlayer();
    }
}

void LocalPlayerDataGateway::startNewPlayer() {
    // Set first, because creating the player saves him, and savePlayerData throws while this is
    // false.
    _isLoaded = true;
    PlayerDataHelperFunction::createNewPlayerData();
}

void LocalPlayerDataGateway::setAside() {
    for (auto key : {PLAYER_KEY, DUNGEON_KEY}) {
        auto stored = Preferences::get().text(key);
        if (!stored.empty()) keepCopy(key, stored);
        Preferences::get().deleteKey(key);
    }
}

void LocalPlayerDataGateway::loadDungeonData() {
    // Cleared before reading, so a failure cannot leave the result of an earlier load.
    _dungeonSaveData.clearResult();
    auto stored = Preferences::get().text(DUNGEON_KEY);
    if (trimText(stored).empty()) return;
    try {
        load(_dungeonSaveData, DUNGEON_KEY, stored);
    } catch (const Exception&) {
        LogUtil::logException(std::current_exception());
        keepCopy(DUNGEON_KEY, stored);
    }
}

void LocalPlayerDataGateway::savePlayerData(const PlayerSaveData& newSaveData) {
    if (newSaveData != _playerSaveData) _playerSaveData.copyFrom(newSaveData);
    savePlayerData();
}

void LocalPlayerDataGateway::savePlayerData() {
    if (!_isLoaded) throw InvalidOperationException("A save that was not loaded must not be written.");
    store(PLAYER_KEY, documentOf(_playerSaveData).encode());
    playerDataSaved().fire();
}

void LocalPlayerDataGateway::saveDungeonData(const DungeonSaveData& newSaveData) {
    _dungeonSaveData.copyFrom(newSaveData);
    auto text = documentOf(_dungeonSaveData).encode();
    // Inside a OneWrite the text is only set. A reward and the clearing of its result can thus
    // reach the device together, and a stop in between cannot part them.
    if (leaveToOneWrite())
        Preferences::get().setText(DUNGEON_KEY, std::move(text));
    else
        store(DUNGEON_KEY, std::move(text));
}

VoEvent<>& LocalPlayerDataGateway::playerDataSaved() {
    // Created at the first call and never deleted, so listeners can outlast a gateway and need not
    // sign up again with the next.
    static auto* const event = new VoEvent<>;
    return *event;
}

}
