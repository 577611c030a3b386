/*
 * Finds the text for a key in the current language's column and fills in its $tokens. A lookup
 * goes from the finished texts to the game's table, then to the system's table, and ends in an
 * "ERR: " text with a warning. Only texts of the game's table have their tokens resolved and are
 * kept in _resolved. A change of language moves the column and drops what was kept.
 */
#include "data/table/localizationinfo.h"

#include "ui/text/languagemanager.h"

namespace Tavik {

LocalizationInfo::Manager::Manager() {
    LocalizationKey::setGetFunction([this](const std::string& key) { return getString(key); });
    // Before the change, so that whoever hears of it reads the new texts.
    _following = LanguageManager::preLanguageChangeEvent().register_(
        [this](const Language&, const Language& to) { setLanguage(*to); });
    // A language chosen before this table was made sends no event any more, so it is picked up
    // here.
    if (auto language = LanguageManager::currentLanguage()) setLanguage(*language);
}

// Both steps belong together: the kept texts come from the old column and would go on being shown.
void LocalizationInfo::Manager::setLanguage(const ZephEngineBridge::ZephLanguage& language) {
    _column = language.valueKey();
    _resolved.clear();
}

std::string LocalizationInfo::Manager::getString(const std::string& key) {
    std::string value;
    tryGetString(key, value);
    return value;
}

bool LocalizationInfo::Manager::tryGetString(const std::string& key, std::string& value) {
    if (trimText(key).empty()) {
        LogUtil::logWarning("Localization Key is Null");
        value.clear();
        return false;
    }
    if (auto* finished = _resolved.find(key)) {
        value = *finished;
        return true;
    }
    if (Info<LocalizationInfo> row; tryGetValue(key, row)) {
        // Tokens are resolved once for each spelling of a key, so a resolver's result stays as it
        // is until the language changes.
        value = resolveTokens(getString(*row));
        _resolved.set(key, value);
        return true;
    }
    if (Info<SystemLocalizationInfo> row; SystemLocalizationInfo::manager().tryGetValue(key, row)) {
        value = getString(*row);
        return true;
    }
    LogUtil::logWarning("Localization Key not found: " + key);
    value = "ERR: " + key;
    return false;
}

std::string LocalizationInfo::Manager::getRawString(const std::string& key) const {
    Info<LocalizationInfo> row;
    return tryGetValue(key, row) ? getString(*row) : std::string();
}

// What takes the place of the token at `start`; `end` becomes the place behind it. What only looks like a
// token stays as it stands.
static std::string resolveToken(const std::string& text, std::size_t start, std::size_t& end) {
    // In "$date{12} left" the '{' at 5 gives the id "$date", then the argument "12", and `end`
    // becomes 9. With an id that has no resolver the search goes on, and the '}' then returns
    // "$date{12}" as plain text.
    for (end = start; end < text.size(); ++end) {
        if (text[end] == '}') return text.substr(start, ++end - start);
        if (text[end] != '{') continue;

        auto id = text.substr(start, end - start);
        auto* resolver = LocalizationInfo::Manager::resolvers().find(id);
        if (!resolver) {
            LogUtil::logWarning(formatText(
                "Unregistered token id found in localization - id:{0}, string: {1}", id, text.substr(start)));
            continue;
        }
        auto close = text.find('}', end);
        if (close == std::string::npos) break;
        auto argument = text.substr(end + 1, close - end - 1);
        end = close + 1;
        return (*resolver)(argument);
    }
    end = text.size();
    return text.substr(start);
}

std::string LocalizationInfo::Manager::resolveTokens(const std::string& text) {
    if (resolvers().empty()) return text;
    std::string result;
    std::size_t done = 0;
    // `done` is the place up to which the text has been dealt with; resolveToken moves it behind
    // the token. What a resolver returns is not searched for tokens again.
    for (std::size_t start; (start = text.find('$', done)) != std::string::npos;) {
        result.append(text, done, start - done);
        result += resolveToken(text, start, done);
    }
    return result.append(text, done);
}

OrderedMap<std::string, LocalizationInfo::Manager::Resolver>& LocalizationInfo::Manager::resolvers() {
    // Made on first use and never destroyed, so resolvers can be registered from static
    // initialisers and are still there while the program exits.
    static auto* const all = new OrderedMap<std::string, Resolver>;
    return *all;
}

List<std::string> LocalizationUtil::toStringList(const List<LocalizationKey>& keys) {
    List<std::string> texts;
    for (auto& key : keys) texts.push_back(key.localized());
    return texts;
}

}
