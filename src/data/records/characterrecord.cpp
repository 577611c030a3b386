/*
 * Derives what the record does not store: stats from level and grade, the person from the card
 * table.
 */
#include "data/records/characterrecord.h"

#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"

namespace Tavik {

// The card is not looked up, so a cardId that is in no table still gives numbers.
std::pair<float, float> CharacterRecord::getCharacterHpAndAtk() const {
    if (cardId.empty()) LogUtil::logError("CardId is null or empty");
    if (cardId.empty() || !isValid()) return {0, 0};
    return CharacterCardUtil::getCharacterTotalHpAndAtk(level, grade);
}

std::string CharacterRecord::getPersonalId() const {
    if (!isValid()) return {};
    auto& card = CharacterCardInfo::manager().get(cardId);
    return card ? card->personalId : std::string();
}

}
