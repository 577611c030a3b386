#pragma once
// Keys of what the player reads and sees in their own language. Table files store the bare key.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace ZephEngine {

struct LocalizationKey {
    std::string key;

    // Where all keys get their text from; the tables install it. Until then a key is its own text.
    static void setGetFunction(std::function<std::string(const std::string& key)> fn);

    std::string localized() const;  // also asks for a blank key
    bool hasValue() const;          // whether there is more than blanks
    std::string toText() const { return hasValue() ? localized() : "NULL"; }
    operator std::string() const { return toText(); }
    bool operator==(const LocalizationKey&) const = default;

    const std::string& storedText() const { return key; }
    static std::optional<LocalizationKey> fromText(std::string_view text) { return {{std::string(text)}}; }
};

struct LocalizationImageUrl {
    std::string key;

    // The picture's name: the key without its marks "_loc", since one picture serves all languages.
    std::string localized() const;
    std::string toText() const { return localized(); }
    bool operator==(const LocalizationImageUrl&) const = default;

    const std::string& storedText() const { return key; }
    static std::optional<LocalizationImageUrl> fromText(std::string_view text) {
        return {{std::string(text)}};
    }
};

}
