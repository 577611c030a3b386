/*
 * Searches a list of characters for cores and the materials that their next grade needs. The quick
 * search drops high grades, sorts the rest, groups them by card and picks materials within each
 * group. isAbleToUpgrade answers the simpler question for one core and also covers steps that
 * accept other cards.
 */
#include "mainbase/roster/charactermerges.h"

namespace Tavik::CharacterMerges {

namespace {

bool isMaterial(const CharacterRecord& candidate, const CharacterRecord& core,
                const CharacterUpgradeConfig& step) {
    return candidate.status <= CharacterRecord::StatusFlag::Seen && candidate.level == 1 &&
           candidate.grade == step.costGrade && candidate != core &&
           (!step.needSameCard || candidate.cardId == core.cardId);
}

Characters getFilteredCharacters(Characters characters) {
    std::erase_if(characters, [](auto& character) { return character.grade >= 50; });
    // The sort is stable, so characters of equal grade keep the order of the list they came in.
    std::ranges::stable_sort(characters, {}, &CharacterRecord::grade);
    return characters;
}

std::vector<Characters> groupByCardId(const Characters& characters) {
    OrderedMap<std::string, Characters> groups;
    for (auto& character : characters) groups.obtain(character.cardId).push_back(character);
    return groups.values();
}

// None when the core's next step takes other cards too, or there are too few.
Characters pickMaterials(const CharacterRecord& core, const Characters& candidates) {
    auto step = CharacterGradeConfigInfo::getNextGradeConfig(core.grade);
    if (!step.needSameCard) return {};
    Characters materials;
    for (auto& candidate : candidates) {
        if (!isMaterial(candidate, core, step)) continue;
        materials.push_back(candidate);
        // Stops at exactly the number needed, so surplus copies remain for other cores.
        if (std::ssize(materials) == step.costCount) return materials;
    }
    return {};
}

}

bool isAbleToUpgrade(const CharacterRecord& core, const CharacterUpgradeConfig& step,
                     const Characters& candidates) {
    // Counts down to 0: with a cost of 2, the second fitting candidate settles it. An invalid step
    // is refused however the count ends.
    int missing = step.costCount;
    for (auto& candidate : candidates)
        if (missing > 0 && isMaterial(candidate, core, step)) --missing;
    return step.valid() && missing <= 0;
}

List<CharacterMergeSet> findQuickMergeSet(const Characters& characters, bool checkUsed) {
    List<CharacterMergeSet> sets;
    for (auto& group : groupByCardId(getFilteredCharacters(characters))) {
        Characters unused = group;
        for (auto& core : group) {
            // Take three fresh copies whose step costs two of their own card and grade. With
            // `checkUsed` the first core uses up the other two and one set results; without it
            // `unused` never shrinks, and each copy becomes the core of a set.
            if (!ListExtension::contains(unused, core)) continue;
            auto materials = pickMaterials(core, unused);
            if (materials.empty()) continue;
            int count = int(materials.size());
            sets.push_back(
                {core, count, materials.front(), count > 1 ? materials.back() : CharacterRecord()});
            if (checkUsed)
                std::erase_if(unused, [&](auto& one) {
                    return one == core || ListExtension::contains(materials, one);
                });
        }
    }
    return sets;
}

}
