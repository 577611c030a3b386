#pragma once
// The texts that the player reads, one column for each language. The system's own few texts are in a table of
// their own, which loads first. Keys are found whatever their letter case.
#include "core/text/zephlanguage.h"
#include "data/table/infomanager.h"

namespace Tavik {

template <class T> struct LocalizationRow : ConfigInfo<std::string, T> {
    std::string key;
    PropertyBlock extraData;  // "value_en": "Confirm"

    std::string _key() const { return lowerText(key); }
    void fields(FieldList& f) { f("key", key)("extraData", extraData); }
};

// Only this tryGetValue lowers the key that is asked for.
template <class TValue> class CaseInsensitiveConfigInfoManager
    : public ConfigInfoManager<std::string, TValue> {
public:
    bool tryGetValue(std::string_view key, Info<TValue>& value) const {
        return ConfigInfoManager<std::string, TValue>::tryGetValue(lowerText(key), value);
    }
};

struct SystemLocalizationInfo : LocalizationRow<SystemLocalizationInfo> {
    static constexpr std::string_view DATA_PREFIX = "SystemLocalizationInfo";
    using Manager = CaseInsensitiveConfigInfoManager<SystemLocalizationInfo>;
};

struct LocalizationInfo : LocalizationRow<LocalizationInfo> {
    static constexpr std::string_view DATA_PREFIX = "LocalizationInfo";
    class Manager;
};

// Where every LocalizationKey gets its text from, as soon as this table has been made.
class LocalizationInfo::Manager : public CaseInsensitiveConfigInfoManager<LocalizationInfo> {
public:
    Manager();

    // The text in the player's language; "ERR: " and the key, with a warning, when no table has it.
    std::string getString(const std::string& key);
    bool tryGetString(const std::string& key, std::string& value);  // false for such a key
    // As it stands in the table of the game; empty when it is not there.
    std::string getRawString(const std::string& key) const;

    // The column of the current language. Empty, with an error in the log, for a row without it.
    template <class T> static const std::string& getString(const LocalizationRow<T>& row) {
        return row.extraData.getString(_column);
    }
    // Tells the language of all texts from now on; the LanguageManager's changes arrive here. English at
    // first.
    void setLanguage(const ZephEngineBridge::ZephLanguage& language);

    // Texts may hold tokens, such as $date{12}. The function of a token's id, "$date", makes the text that
    // takes its place.
    using Resolver = std::function<std::string(const std::string& argument)>;
    static OrderedMap<std::string, Resolver>& resolvers();

private:
    static std::string resolveTokens(const std::string& text);

    static inline std::string _column = "value_en";
    OrderedMap<std::string, std::string> _resolved;  // finished texts by the key as it was asked for
    Registration _following;
};

struct LocalizationUtil {
    static List<std::string> toStringList(const List<LocalizationKey>& keys);
};

}
