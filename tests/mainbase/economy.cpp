/*
 * Sets up the long game for tests without a screen and takes it down again. The constructor
 * replaces the clock, seeds the random numbers and loads the tables, but the save and services
 * come only with enterMainMenu. Clock, gateway, services and preferences are global, so the
 * destructor has to put each of them back for the next test. The remaining helpers read and change
 * the save directly.
 */
#include "mainbase/economy.h"

#include "data/table/configdataloader.h"
#include "data/table/sources/binaryrecordserializer.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/newkeys.h"
#include "runtime/random.h"
#include "runtime/store/preferences.h"
#include "runtime/time/clock.h"

namespace Tavik {

using runtime::Preferences;

bool ScreensOfTest::tellOfRefusedSave(Callback<> tryAgain) {
    trySavingAgain = tryAgain;
    ++refusedSaves;
    return true;
}

void ScreensOfTest::showDailyLogin(const LoginCalendar& calendar, Callback<> onHidden) {
    open(formatText("daily {0}/{1}", calendar.progress, calendar.rewardCount), onHidden);
}

void ScreensOfTest::showNewbieLogin(const LoginCalendar& calendar, Callback<> onHidden) {
    open(formatText("newbie {0}/{1}", calendar.progress, calendar.rewardCount), onHidden);
}

void ScreensOfTest::open(const std::string& popup, Callback<> onHidden) {
    // Only one popup may be open at a time. A second one fails the test and also takes the place
    // of the first one's callback.
    EXPECT_FALSE(_onHidden) << popup << " opens over another popup";
    popups.push_back(popup);
    _onHidden = onHidden;
}

// The callback is taken out before it is called, because it may open the next popup and so set
// _onHidden again. Clearing it afterwards would trip the check in open and lose the new callback.
void ScreensOfTest::closePopups() {
    while (auto onHidden = std::exchange(_onHidden, {})) onHidden();
}

static void loadGameTables() {
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte,
                makePtr<ByteConfigInfoSource>(folderContent(ByteConfigDataHelper::defaultByteRoot()),
                                              makePtr<BinaryRecordSerializer>()));
    ConfigDataLoader::instance().loadConfigInfo(sources).value();
}

Economy::Economy() {
    // The clock reads now at each call, so wait takes effect at once. The lambda holds this, which
    // is why the destructor must replace it.
    runtime::DeviceClock::replace([this] { return now; });
    runtime::Random::seed(1);
    loadGameTables();
    MainBaseScreens::setCurrent(screens);
    // Counting begins before the main menu is entered, so saves made on entry count too; tests set
    // writes to 0 just before the step they measure.
    _handles += LocalPlayerDataGateway::playerDataSaved().register_([this] { ++writes; });
}

Economy::~Economy() {
    MainBaseServices::unregisterServices();
    PlayerDataGateway::setInstance({});
    Preferences::get() = {};
    runtime::DeviceClock::replace({});
}

void Economy::enterMainMenu() {
    auto& gateway = PlayerDataGateway::getOrCreateInstance();
    PersistentServices::initializeServices(gateway);
    MainBaseServices::initializeServices(gateway);
}

void Economy::restart() {
    MainBaseServices::unregisterServices();
    // Without dropping the gateway, getOrCreateInstance would return the old one with its unsaved
    // changes. Preferences are left alone, as they hold what was stored.
    PlayerDataGateway::setInstance({});
    enterMainMenu();
}

std::string Economy::storedEntry() { return Preferences::get().text(LocalPlayerDataGateway::PLAYER_KEY); }

void Economy::setStoredEntry(const std::string& text) {
    Preferences::get().setText(LocalPlayerDataGateway::PLAYER_KEY, text);
}

// Encodes the live save without storing it, so a difference from storedEntry shows changes that
// were not yet written.
std::string Economy::currentEntry() {
    SaveDocument document;
    static_cast<PlayerSaveData&>(playerSave()).GetObjectData(document);
    return document.encode();
}

std::int64_t Economy::amountOf(int currencyKey) {
    CurrencyRecord record;
    playerSave().wallet->getCurrency(currencyKey, record);
    return record.amount();
}

void Economy::setAmount(int currencyKey, std::int64_t amount) {
    playerSave().wallet->setCurrencyRecord({currencyKey, amount});
}

int Economy::countOf(const std::string& itemId) {
    auto* item = findRow(playerSave().inventory->items, &ItemRecord::itemId, itemId);
    return item ? item->count : 0;
}

std::uint64_t Economy::counter(const std::string& key) { return playerSave().achievement->getRecord(key); }

CharacterRecord Economy::addCharacter(const std::string& cardId, int grade, int level) {
    // The new guid keeps two characters of the same card apart. The caller gets a copy, so changes
    // to it reach the save only through updateRecord.
    CharacterRecord character(NewKeys::guid(), cardId, 0, level, grade);
    playerSave().dormitory->addRecord(character);
    return character;
}

GearRecord Economy::addGear(const std::string& gearId, int grade, int level) {
    GearRecord gear{.key = NewKeys::guid(), .gearId = gearId, .level = level, .grade = grade};
    playerSave().armoury->gears.add(gear);
    return gear;
}

}
