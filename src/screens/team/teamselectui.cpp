/*
 * Draws the main character, the supports and the totals, and passes taps on members and page
 * buttons on as events of its own. The panels that derive from it listen to those events, which
 * live in the shared clear bag.
 */
#include "screens/team/teamselectui.h"

#include "core/text/numberextension.h"
#include "data/roster/characters/charactercardutil.h"
#include "gameui/loading/miniloadingui.h"

namespace Tavik {

CharacterCardInfoUI::CharacterCardInfoUI(Parent parent, std::string_view path) : UIElement(parent, path) {
    setName("");
    // Dashes stand here until setLevel brings numbers.
    setProperty("levelText", "-");
    setProperty("MaxLevelText", "-");
}

void CharacterCardInfoUI::setLevel(int level, int maxLevel) {
    setProperty("levelText", toText(level));
    setProperty("MaxLevelText", toText(maxLevel));
}

ITeamSelectUI::ITeamSelectUI(UIElement& panel, std::string_view standDrawPath)
    : standDraw(panel, standDrawPath), upperArea(panel, "upperArea") {
    prevTeamPageButton.setLeftClick([this] { _changeTeamPageClickedEvent.fire(-1); });
    nextTeamPageButton.setLeftClick([this] { _changeTeamPageClickedEvent.fire(1); });
    // Passing taps on through an own event lets the bag drop outside listeners while this link,
    // made once, stays.
    _memberClicks = teamCharacters.teamMemberClickedEvent().register_(
        [this](int position) { _teamMemberClickedEvent.fire(position); });
}

void ITeamSelectUI::setMainCharacter(const CharacterRecord& record, const UnitTeamStatInfo& teamStatInfo) {
    teamCharacters.setMainCharacter(record, teamStatInfo);
    auto card = CharacterCardInfo::manager().get(record.cardId);
    // For a card that the table does not know, the name, level and drawing stay as they were.
    if (!card) return;
    characterInfo.setName(card->getLocalizedName());
    characterInfo.setLevel(record.level, CharacterCardUtil::getGradeLevelMaxCap(record.grade));
    drawAtFullLength(*card);
}

void ITeamSelectUI::drawAtFullLength(const CharacterCardInfo& card) {
    constexpr Color PLAIN{1, 1, 1, 1}, MISSING{1, 0, 1, 1};
    if (card.characterConfigPath.empty()) return standDraw.setColor(MISSING);
    // Takes away the magenta that an earlier card without a drawing may have left.
    standDraw.setColor(PLAIN);
    auto drawing = card.getCharacterFullBodyPortrait();
    MiniLoadingUI::instance().showWhileWaiting(drawing);
    standDraw.setSpriteFuture(drawing);
    // Success needs no handler, as standDraw has been given the same future; a failure tints it
    // magenta.
    _drawing.setFuture(drawing, {},
                       [this, MISSING](const std::exception_ptr&) { standDraw.setColor(MISSING); });
}

void ITeamSelectUI::setTotalAttack(float value) {
    teamAttack.setText(NumberExtension::toDisplayString(value));
}
void ITeamSelectUI::setTotalHp(float value) { teamHp.setText(NumberExtension::toDisplayString(value)); }

}
