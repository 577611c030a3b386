#pragma once
// What the player has chosen for this device: picture quality, language, volumes and vibration. Each change
// is applied and stored at once.
//
//   OptionsController::instance().setBgmVolume(0);
#include "core/names.h"
#include "reactive/event.h"

namespace Tavik {

class OptionsController {
public:
    static OptionsController& instance();

    // Tells the quality to whoever applies it.
    static IVoEvent<std::string>& onQualityChanged();
    void refreshQuality();

    std::string quality() const;  // "SD", "HD", "FHD" or "UHD"; empty until one is chosen
    void setQuality(const std::string& quality);
    std::string language() const;  // follows the language that is shown
    void setLanguage(const std::string& key);
    bool vibration() const;
    void setVibration(bool on);

    // From 0 to 1. They need the audio system: the start reads them once it is there.
    void initializeVolumeOptions();
    float masterVolume() const;
    float bgmVolume() const;
    float sfxVolume() const;
    float uiVolume() const;
    float voVolume() const;
    void setBgmVolume(float volume);
    void setSfxVolume(float volume);
    void setUiVolume(float volume);

    // All of these by key, as they are stored. What is absent or unreadable gives the default. Another key
    // would be stored as well, but not be read again at the next start; runtime::Preferences is the place for
    // it.
    std::string getPreference(const std::string& key) const;
    float getPreferenceFloat(const std::string& key, float defaultValue) const;
    bool getPreferenceBool(const std::string& key, bool defaultValue) const;
    void setPreference(const std::string& key, const std::string& text);
    void setPreference(const std::string& key, const char* text) { setPreference(key, std::string(text)); }
    void setPreference(const std::string& key, float number);
    void setPreference(const std::string& key, bool value);

private:
    OptionsController();
    void apply(const std::string& key) const;

    OrderedMap<std::string, std::string> _preferences;
    Registration _languageChanges;
};

}
