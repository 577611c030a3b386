/*
 * Keeps the options as texts in a map that mirrors the stored preferences. A change goes through
 * setPreference, which updates the map, applies the value to the device or the audio system and
 * saves it; the getters parse the text from the map each time. Quality is applied by listeners of
 * an event instead. The constructor loads everything but the volumes, which
 * initializeVolumeOptions brings in once there is an audio system.
 */
#include "flow/options.h"

#include "platform/audio/audio.h"
#include "platform/tavikgameplaystatics.h"
#include "runtime/store/preferences.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

using runtime::Preferences;

namespace {

constexpr auto QUALITY = "PREFERENCE_QUALITY", LANGUAGE = "PREFERENCE_LANGUAGE",
               VIBRATION = "PREFERENCE_VIBRATION";
constexpr auto MASTER = "PREFERENCE_MASTERVOLUME", BGM = "PREFERENCE_BGMVOLUME", SFX = "PREFERENCE_SFXVOLUME",
               UI = "PREFERENCE_UIVOLUME", VO = "PREFERENCE_VOVOLUME";
// The master volume is missing here because apply sets it through a call of its own.
constexpr std::pair<const char*, const char*> CHANNELS[] = {
    {BGM, "BGM"}, {SFX, "SFX"}, {UI, "UI"}, {VO, "VO"}};

VoEvent<std::string>& qualityChanged() {
    static auto& event = *new VoEvent<std::string>;
    return event;
}

// Empty when it names none: no picture could be loaded in such a quality.
std::string qualityOrNone(std::string name) {
    constexpr std::string_view ALL[] = {"SD", "HD", "FHD", "UHD"};
    return std::ranges::find(ALL, name) == std::end(ALL) ? "" : name;
}

float numberOr(std::string_view text, float defaultValue) {
    auto number = parseNumber<float>(text);
    // Texts such as "", "abc", "nan" or "inf" all give the default.
    return number && std::isfinite(*number) ? *number : defaultValue;
}

}

OptionsController& OptionsController::instance() {
    static auto& options = *new OptionsController;
    return options;
}

OptionsController::OptionsController() {
    // Written straight into the map: going through setPreference would save again what was just
    // read.
    for (auto* key : {LANGUAGE, VIBRATION}) _preferences.set(key, Preferences::get().text(key));
    // An unknown name becomes empty in the map only; the stored text stays until a quality is set.
    _preferences.set(QUALITY, qualityOrNone(Preferences::get().text(QUALITY)));
    // onQualityChanged is static, so a listener can register before the first call of instance()
    // and still hear this. It must take the quality from the event: calling instance() here would
    // enter the static's initialization a second time.
    if (!quality().empty()) refreshQuality();
    apply(VIBRATION);

    // Records the language that is shown. When none is shown, the first known key is recorded
    // instead, and with no keys the old choice stays.
    _languageChanges = LanguageManager::languageProperty().register_([this](const Language& shown) {
        if (shown) return setLanguage(shown->key);
        if (auto keys = LanguageManager::getLanguageKeys(); keys && !keys->empty())
            setLanguage(keys->front());
    });
}

IVoEvent<std::string>& OptionsController::onQualityChanged() { return qualityChanged(); }
void OptionsController::refreshQuality() { qualityChanged().fire(quality()); }

std::string OptionsController::quality() const { return getPreference(QUALITY); }
void OptionsController::setQuality(const std::string& quality) {
    setPreference(QUALITY, quality);
    // A blank quality is stored but not announced.
    if (!trimText(quality).empty()) refreshQuality();
}

std::string OptionsController::language() const { return getPreference(LANGUAGE); }
void OptionsController::setLanguage(const std::string& key) { setPreference(LANGUAGE, key); }
bool OptionsController::vibration() const { return getPreferenceBool(VIBRATION, true); }
void OptionsController::setVibration(bool on) { setPreference(VIBRATION, on); }

void OptionsController::initializeVolumeOptions() {
    // Until this runs the map has no volumes and the getters give 1. An absent or unreadable
    // volume is stored as 1.
    for (auto* key : {MASTER, BGM, SFX, UI, VO})
        setPreference(key, numberOr(Preferences::get().text(key), 1));
}

float OptionsController::masterVolume() const { return getPreferenceFloat(MASTER, 1); }
float OptionsController::bgmVolume() const { return getPreferenceFloat(BGM, 1); }
float OptionsController::sfxVolume() const { return getPreferenceFloat(SFX, 1); }
float OptionsController::uiVolume() const { return getPreferenceFloat(UI, 1); }
float OptionsController::voVolume() const { return getPreferenceFloat(VO, 1); }
void OptionsController::setBgmVolume(float volume) { setPreference(BGM, volume); }
void OptionsController::setSfxVolume(float volume) { setPreference(SFX, volume); }
void OptionsController::setUiVolume(float volume) { setPreference(UI, volume); }

std::string OptionsController::getPreference(const std::string& key) const {
    auto* text = _preferences.find(key);
    return text ? *text : "";
}

float OptionsController::getPreferenceFloat(const std::string& key, float defaultValue) const {
    return numberOr(getPreference(key), defaultValue);
}

bool OptionsController::getPreferenceBool(const std::string& key, bool defaultValue) const {
    std::string text = lowerText(trimText(getPreference(key)));
    // " TRUE " gives true and "False" gives false, whatever the default; the default decides for
    // an empty or any other text.
    return text == "true" || (text != "false" && defaultValue);
}

void OptionsController::setPreference(const std::string& key, const std::string& text) {
    // The map must be set before apply, which reads the new value back through the getters; the
    // other way round the old value would be applied.
    _preferences.set(key, text);
    apply(key);
    Preferences::get().setText(key, text);
    Preferences::get().save();
}

void OptionsController::setPreference(const std::string& key, float number) {
    setPreference(key, toText(number));
}
void OptionsController::setPreference(const std::string& key, bool value) {
    // Both branches are C strings and pick the const char* overload. Without that one they would
    // convert to bool rather than to std::string, and this method would call itself without end.
    setPreference(key, value ? "True" : "False");
}

void OptionsController::apply(const std::string& key) const {
    // Comes before the audio check, so that vibration also works in a game without sound. Keys
    // that match nothing below, such as the language, have no effect here.
    if (key == VIBRATION) TavikGamePlayStatics::setVibrationMode(vibration());

    auto audio = TavikAudio::system();
    if (!audio) return;  // a game that could not make one goes on in silence
    if (key == MASTER) audio->setMasterVolume(masterVolume());
    // Compares the text of the keys, not their addresses: "PREFERENCE_BGMVOLUME" sets the channel
    // "BGM".
    for (auto [volume, channel] : CHANNELS)
        if (key == volume) audio->setVolume(channel, getPreferenceFloat(key, 1));
}

}
