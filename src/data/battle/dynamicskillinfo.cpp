/*
 * Chooses the records of a dynamic skill by level, pairs conditions with actions and puts the
 * description together. Bad data is not passed on as an exception where it is foreseen: the texts
 * fall back to something that can be shown, and lists that don't match give no pairs.
 */
#include "data/battle/dynamicskillinfo.h"

#include "core/text/localnumber.h"
#include "data/battle/levels.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

std::string DynamicSkillLevelInfo::getDescLocalization() const {
    if (descriptionId.key.empty()) return {};
    std::string text;
    if (!LocalizationInfo::manager().tryGetString(descriptionId.key, text)) text = descriptionId.key;
    // Without parameters the pattern is returned as it is, not formatted.
    if (descParam.empty()) return text;
    List<std::string> numbers;
    for (auto& number : descParam) numbers.push_back(localNumber(number));
    try {
        return runtime::formatStrictly(text, numbers);
    } catch (const FormatException&) {
        LogUtil::logError(formatText("[descriptionId: {0}] [localized: {1}] [Param: {2})", descriptionId.key,
                                     text, joinText(descParam, ", ")));
        // A pattern that doesn't fit its parameters is shown with its placeholders.
        return text;
    }
}

std::vector<DynamicSkillLevelInfo::ConditionalAction> DynamicSkillLevelInfo::getConditionalActionEnumerable()
    const {
    std::vector<ConditionalAction> pairs;
    if (condition.size() != action.size()) {
        LogUtil::logError(
            formatText("[DynamicSkillLevelInfo] condition and action length mismatch: {0} != {1}",
                       condition.size(), action.size()));
        return pairs;
    }
    // The pairs hold references into this record and must not outlive it.
    for (std::size_t i = 0; i < action.size(); ++i) pairs.emplace_back(condition[i], action[i]);
    return pairs;
}

const DynamicSkillLevelInfo* DynamicSkillInfo::getLevelInfo(int level) const {
    // levelAt throws on an empty list, so that is tested first.
    return levelInfo.empty() ? nullptr : &levelAt(levelInfo, level);
}

std::vector<const DynamicSkillLevelInfo*> DynamicSkillInfo::getAllLevelInfoUnderLevel(int level) const {
    std::vector<const DynamicSkillLevelInfo*> records;
    // Compares the level written in the record, while getLevelInfo goes by position.
    for (auto& record : levelInfo)
        if (record.level <= level) records.push_back(&record);
    return records;
}

std::string DynamicSkillInfo::getDescLocalizationByLevel(int level) const {
    auto* record = getLevelInfo(level);
    return record ? formatText("Lv.{0} - {1}", level, record->getDescLocalization()) : "";
}

}
