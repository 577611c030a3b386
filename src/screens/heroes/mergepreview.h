#pragma once
// What the merge screens tell of a hero and his next grade.
#include "screens/lists/charactercard.h"

namespace Tavik {

struct MergePreview {
    explicit MergePreview(const CharacterRecord& core);

    struct Stage {
        CharacterRecord record;
        int levelCap = 0;
        float hp = 0, attack = 0;
    };
    Stage before, after;

    // A line for each skill that the step unlocks or raises, behind the mark for that.
    std::string skillChanges(std::string_view unlockMark = "", std::string_view raiseMark = "") const;
};

// Shows the hero and nothing else: no tag, no mark, no message.
void showPlainly(CharacterListCardUI& card, const CharacterRecord& record);

// The card of a material; it is hidden for an empty record.
void showMaterial(CharacterListCardUI& card, const CharacterRecord& material);

}
