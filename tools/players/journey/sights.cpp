#include "players/journey/sights.h"

#include <map>

#include "players/panelnames.h"
#include "runtime/time/time.h"

namespace Tavik {

// The tour shows all of these but the empty one.
static const std::map<std::string, std::string> OUT_OF_REACH = {
    {"DebugPage", "only under the develop setting"},
    {"LanguagePopupUI", "only under the develop setting"},
    {"ErrorConfirmationUI", "only when something fails"},
    {"AppUpdateConfirmationUI", "only when a server asks for an update"},
    {"QuickShowMessagePopupUI", "only for a level or merge that is refused, whose button takes no tap"},
    {"DungeonAnvilUI", "no anvil drops in the first stage"},
    {"PopupBundlePopup", "the first bundle is offered after the second stage"},
    {"TalentPage", "it is empty, and no way leads there"},
    {"MessagePopupUI", "nothing opens it"},
    {"ToolTipUI", "nothing opens it"},
    {"ChooseQualityPopupUI", "nothing opens it"},
    {"ItemRequestPopupUI", "nothing opens it"},
    {"itemIconPopupUI", "nothing opens it"},
    {"CompactItemDetailPopup", "nothing opens it"},
};

Sights& Sights::collect(const Game& game) {
    auto& object = runtime::createObject("Sights");
    object.keptAcrossScenes = true;
    Sights& sights = object.add<Sights>();
    sights._game = &game;
    return sights;
}

void Sights::onFrame() {
    constexpr int FRAMES_BETWEEN_LOOKS = 10;  // in a run, which has many of them
    if (_game->isIn(GameStateID::Dungeon_Combat) && Time::frameCount() % FRAMES_BETWEEN_LOOKS != 0) return;
    for (auto& panel : _game->shownPanels()) _seen.insert(panel);
}

void Sights::checkAgainstCatalogue() const {
    std::string complaints;
    for (auto& panel : allPanelNames()) {
        bool wasSeen = _seen.contains(panel);
        if (wasSeen != OUT_OF_REACH.contains(panel)) continue;
        complaints += "\n  " + panel + (wasSeen ? " is within reach after all" : " was never shown");
    }
    if (!complaints.empty()) throw DriverError("The journey does not fit the game's panels:" + complaints);
}

}
