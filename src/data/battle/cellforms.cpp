/*
 * Tests the texts of table cells against small grammars. A Word tests one text, a Form is a row of
 * Words, and a list of FormOf tells which Form goes with which keyword or enum value. Each public
 * function finds its Form, lets it test the texts and answers with the first fault, or with an
 * empty string when there is none. Some Words look ids up in the tables of attack skills, weapons
 * and reward boxes, so these must have loaded before.
 */
#include "data/battle/cellforms.h"

#include <algorithm>

#include "basics/names.h"
#include "data/battle/attackskillinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/records/hiteffect.h"
#include "data/records/unitstat.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/table/infoutil.h"

namespace Tavik::cells {

namespace {

using Text = const std::string&;
using Texts = std::span<const std::string>;

// What one text of a cell must be.
struct Word {
    // Completes the messages of Form::faultIn, "... is not a number" or "a number is missing", so
    // it is worded to fit both.
    std::string_view what;
    // A plain function pointer: a lambda put here can't capture anything. It can also be compared,
    // which the check of actions uses to recognise STAT.
    bool (*fits)(Text text);
};

bool isNumber(Text text) { return parseNumber<float>(text).has_value(); }
template <class E> bool isName(Text text) {  // but not that of 0, which stands for none
    auto value = enumParse<E>(text, true);
    return value && enumDefined(*value) && *value != E{};
}

constexpr Word ANYTHING{"a name", [](Text text) { return !text.empty(); }};
constexpr Word NUMBER{"a number", isNumber};
// What can't be read counts as 0 and so fails the same comparison as "0" or "-1".
constexpr Word SIZE{"a number above 0", [](Text text) { return parseNumber<float>(text).value_or(0) > 0; }};
constexpr Word WHOLE{"a whole number", [](Text text) { return parseNumber<std::int32_t>(text).has_value(); }};
constexpr Word COUNT{"a whole number above 0",
                     [](Text text) { return parseNumber<std::int32_t>(text).value_or(0) > 0; }};
constexpr Word PERCENT{"a number or a percentage", [](Text text) {
                           // Trimmed first, or the sign in "15% " would not be at the end. Then
                           // "15%" is tested as "15", the same as a text without the sign.
                           auto number = trimText(text);
                           if (number.ends_with('%')) number.remove_suffix(1);
                           return parseNumber<float>(number).has_value();
                       }};

// Not every stat belongs to heroes, and only they have dynamic skills.
bool isStatOfHeroes(Text text) {
    using enum UnitStat::PropertyType;
    auto stat = enumParse<UnitStat::PropertyType>(text, true);
    // isName must stay in front: it fails when nothing was parsed, and only after it may stat be
    // dereferenced.
    return isName<UnitStat::PropertyType>(text) && *stat != DamageResistantAmount &&
           *stat != UltChargeAmount && *stat != KnockBackResistantScaler && *stat != ExperienceGainScaler &&
           *stat != GoldGainScaler;
}
// These are 0 until something is added, so a percentage does nothing.
bool startsAtZero(Text stat) {
    return equalsIgnoringCase(stat, "HealthRegenAmount") || equalsIgnoringCase(stat, "HealthRegenRate") ||
           equalsIgnoringCase(stat, "MainWeaponExtraEmitCount");
}

constexpr Word STAT{"a stat of heroes", isStatOfHeroes};
constexpr Word APPLY_TYPE{"FlatAdd, PercentAdd or PercentMult", isName<UnitStat::Modifier::ApplyType>};
constexpr Word EFFECT{"an effect", isName<HitEffect::EffectType>};
constexpr Word HIT_SOURCE{"a source of hits", isName<HitChannel::SourceType>};
constexpr Word ATTACK_SKILL{"an attack skill", [](Text text) {
                                // The text is taken apart into a skill and its level; only the id
                                // is looked up.
                                auto skill = SkillLevelPair::fromText(text);
                                return skill && AttackSkillInfo::manager().containsKey(skill->id);
                            }};
constexpr Word WEAPON{"a weapon", [](Text text) { return WeaponInfo::manager().containsKey(text); }};
constexpr Word REWARD_BOX{"a reward box",
                          [](Text text) { return RewardBoxInfo::manager().containsKey(text); }};
constexpr Word CAMERA{"\"camera\"", [](Text text) { return equalsIgnoringCase(text, "camera"); }};

// The texts of a cell, one after the other; the last ones may be left out.
struct Form {
    std::vector<Word> words;
    // Unless a form says otherwise, all its words are needed. The default reads `words`, so it
    // must be declared after it.
    std::size_t needed = words.size();

    // Goes by the words, not by the texts, so surplus texts are no fault here; faultInOptions
    // relies on this when it passes all that is left. With two sizes of which one is needed, "2"
    // alone passes, while no text at all gives "a number above 0 is missing".
    std::string faultIn(Texts texts) const {
        for (std::size_t i = 0; i < words.size(); ++i) {
            if (i >= texts.size()) {
                if (i >= needed) break;
                return formatText("{0} is missing", words[i].what);
            }
            if (!words[i].fits(texts[i])) return formatText("\"{0}\" is not {1}", texts[i], words[i].what);
        }
        return {};
    }
};

// What a cell begins with, or belongs to, and what it then holds.
template <class Key> struct FormOf {
    Key key;
    Form form;
};
// Two overloads let `find` serve both kinds of lists: keywords match in upper or lower case, enum
// values only when equal.
bool isKey(std::string_view key, Text text) { return equalsIgnoringCase(key, text); }
template <class E> bool isKey(E key, E value) { return key == value; }

// None when the list has no form for it.
template <class Key> const Form* find(const std::vector<FormOf<Key>>& forms, const auto& key) {
    // The first matching row wins. The result points into the list, so the list must outlive it;
    // those below are static.
    for (auto& row : forms)
        if (isKey(row.key, key)) return &row.form;
    return nullptr;
}

}

std::string faultIn(const DynamicSkillCondition& condition) {
    using enum DynamicSkillCondition::Type;
    // A type without a row here is reported as never met, None among them. An empty form asks for
    // no texts.
    static const std::vector<FormOf<DynamicSkillCondition::Type>> forms = {
        {DefaultOnce, {}},
        {EveryHitCount, {{COUNT}}},
        {EveryKillCount, {{COUNT}}},
        {EveryPickUpCount, {{COUNT}}},
        {EveryMainWeaponHitCount, {{COUNT}}},
        {EveryMainWeaponKillCount, {{COUNT}}},
        {EveryMainWeaponCastCount, {{COUNT}}},
        {EveryUltimateSkillCastCount, {{COUNT}}},
        {EveryCharacterSkillCastCount, {{WHOLE, COUNT}}},
        {EveryCriticalHitCount, {{COUNT}}},
        {OnReceiveDamage, {}},
        {OnReceiveHeal, {}},
    };
    auto* form = find(forms, condition.type);
    return form ? form->faultIn(condition.param) : toText(condition.type) + " is never met";
}

std::string faultIn(const DynamicSkillAction& action) {
    using enum DynamicSkillAction::Type;
    // The 2 makes only the effect and its first number necessary; the other forms need all of
    // their words.
    static const std::vector<FormOf<DynamicSkillAction::Type>> forms = {
        {AddBuff, {{STAT, APPLY_TYPE, PERCENT, NUMBER}}},
        {AddDebuff, {{STAT, APPLY_TYPE, PERCENT, NUMBER}}},
        {AddModifier, {{STAT, APPLY_TYPE, PERCENT}}},
        {CastAttackSkill, {{ATTACK_SKILL, HIT_SOURCE}}},
        {DoCombatEffect, {{EFFECT, NUMBER, NUMBER, PERCENT}, 2}},
        {ChangeMainWeapon, {{WEAPON}}},
        {NotifySkillCastEvent, {{WHOLE}}},
    };
    auto* form = find(forms, action.type);
    if (!form) return toText(action.type) + " does nothing";
    if (auto fault = form->faultIn(action.param); !fault.empty()) return fault;
    // Reads the first word of whichever form was found, so each form in this list must have at
    // least one.
    bool changesStat = form->words[0].fits == STAT.fits;
    // The form has passed, so both texts are there. "HealthRegenRate" with "PercentAdd" is
    // reported, with "FlatAdd" it is not.
    if (changesStat && startsAtZero(action.param[0]) && !equalsIgnoringCase(action.param[1], "FlatAdd"))
        return "FlatAdd expected, as " + action.param[0] + " starts at 0";
    return {};
}

std::string faultInHitBox(const std::string& command) {
    static const std::vector<FormOf<std::string_view>> forms = {
        {"Circle", {{SIZE}}},
        {"Rect", {{SIZE, SIZE}, 1}},
        {"Cone", {{SIZE, SIZE}, 1}},
    };
    // A command that can't be parsed ends in an exception; its message becomes the answer, so the
    // caller gets a fault like any other.
    try {
        auto shape = ZephGameEngine::InfoUtil::parseCommand(command);
        auto* form = find(forms, shape.type);
        return form ? form->faultIn(shape.variables) : "\"" + command + "\" is no Circle, Rect or Cone";
    } catch (const ArgumentException& e) {
        return e.message();
    }
}

// Who shoots takes the last two texts for his weapon and its range, so nothing may stand behind them.
std::string faultInMovement(const List<std::string>& movement) {
    static const std::vector<FormOf<std::string_view>> forms = {
        {"Idle", {{NUMBER}, 0}},
        {"FollowPlayer", {{NUMBER}, 0}},
        {"Straight", {{NUMBER}, 0}},
        {"Surround", {{NUMBER}, 0}},
        {"Dash", {{NUMBER, NUMBER, NUMBER, NUMBER}}},
        {"IdleShoot", {{WEAPON, SIZE}}},
        {"FollowPlayerShoot", {{WEAPON, SIZE}}},
        {"StraightShoot", {{NUMBER, WEAPON, SIZE}}},
        {"SurroundShoot", {{NUMBER, WEAPON, SIZE}}},
        {"DashShoot", {{NUMBER, NUMBER, NUMBER, NUMBER, WEAPON, SIZE}}},
    };
    // An empty cell is allowed and names no movement.
    if (movement.empty()) return {};
    auto* form = find(forms, movement[0]);
    if (!form) return "\"" + movement[0] + "\" is no movement";
    // Form::faultIn would overlook surplus texts, so they are counted here; the 1 is for the name.
    // "IdleShoot" has two words, so a fourth text is too much.
    if (movement.size() > form->words.size() + 1) return "\"" + movement.back() + "\" is too much";
    return form->faultIn(Texts(movement).subspan(1));
}

std::string faultInOptions(const StageEventInfo& event) {
    using enum StageEventType;
    // What stands at the beginning.
    static const std::vector<FormOf<StageEventType>> firsts = {
        {DungeonCamera, {{CAMERA, NUMBER}}},
        {DungeonWarning, {{ANYTHING}}},
        {DungeonIndicator, {{ANYTHING, SIZE, SIZE, NUMBER, NUMBER}, 3}},
        {DungeonMapObject, {{ANYTHING}}},
    };
    // What may follow anywhere, with texts of its own.
    static const std::vector<FormOf<std::string_view>> options = {
        {"final", {}},
        {"ignoreSpawnOverlap", {}},
        {"camera", {{NUMBER}}},
        {"offset", {{NUMBER, NUMBER}}},
        {"top", {}},
        {"bottom", {}},
        {"left", {}},
        {"right", {}},
        {"None", {}},
        {"Rect", {}},
        {"Spiral", {}},
        {"spacing", {{SIZE}}},
    };

    // A view that gets shorter from the front as texts are understood; the event itself is not
    // changed.
    Texts rest = event.options;
    if (auto* first = find(firsts, event.eventType)) {
        if (auto fault = first->faultIn(rest); !fault.empty()) return fault;
        // The last words may have been left out, and subspan must not go beyond the end: an
        // indicator with 3 of its 5 texts leaves nothing. Options can follow it only after all
        // five, as a fourth text is tested as a number.
        rest = rest.subspan(std::min(rest.size(), first->words.size()));
    }
    // Each round takes one option and its own texts: "offset", "1", "2", "top" takes three texts,
    // then one. At least the name goes each time, so the loop ends.
    while (!rest.empty()) {
        auto* option = find(options, rest[0]);
        if (!option) return "\"" + rest[0] + "\" is no option";
        rest = rest.subspan(1);
        if (auto fault = option->faultIn(rest); !fault.empty()) return fault;
        // Needs no std::min, because every option needs all its words and faultIn has just found
        // them. An option with words that may be left out would break this.
        rest = rest.subspan(option->words.size());
    }
    return {};
}

std::string faultInMaterialDrops(const List<std::string>& drops) {
    // The drops stand in one flat list, three texts for each. Seven texts fail at the third drop
    // with "a whole number is missing", so the step by three can't pass the end.
    static const Form form{{REWARD_BOX, WHOLE, WHOLE}};
    for (Texts rest = drops; !rest.empty(); rest = rest.subspan(form.words.size()))
        if (auto fault = form.faultIn(rest); !fault.empty()) return fault;
    return {};
}

}
