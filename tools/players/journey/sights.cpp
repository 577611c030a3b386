/*
 * Gathers the names of the panels shown while the game runs and compares them at the end with the
 * full catalogue. collect hangs a component into the scene, whose onFrame fills the set;
 * checkAgainstCatalogue then holds that set against the list of excuses. The check means something
 * only after the whole journey.
 */
#include "players/journey/sights.h"

#include <map>

#include "players/panelnames.h"
#include "runtime/time/time.h"

namespace Tavik {

// No tap and no key brings these up in a released game. The tour shows all of them but the empty one.
static const std::map<std::string, std::string> OUT_OF_REACH = {
    {"DebugPage", "the settings have its button only under the develop setting"},
    {"LanguagePopupUI", "the settings have its button only under the develop setting"},
    {"ErrorConfirmationUI", "only when a server fails or one of the game's files is broken"},
    {"AppUpdateConfirmationUI", "only when a server asks for an update"},
    {"QuickShowMessagePopupUI",
     "only for a hero's level or merge that is refused; its button is off by then"},
    {"TalentPage", "it is empty, and no state shows it: the talents are a popup"},
    {"ChooseQualityPopupUI", "no code opens it: the quality is chosen in the settings"},
    {"ToolTipUI", "icons have an anchor for it, but no code asks for a tip"},
    {"MessagePopupUI", "no code opens it"},
    {"ItemRequestPopupUI", "no code opens it"},
    {"itemIconPopupUI", "no code opens it"},
    {"CompactItemDetailPopup", "no code opens it"},
};

Sights& Sights::collect(const Game& game) {
    auto& object = runtime::createObject("Sights");
    // Without this a change of scene would take the collector away, and with it all that was seen
    // so far.
    object.keptAcrossScenes = true;
    Sights& sights = object.add<Sights>();
    sights._game = &game;
    return sights;
}

void Sights::onFrame() {
    constexpr int FRAMES_BETWEEN_LOOKS = 10;  // in a run, which has many of them
    // In combat only frames such as 40 or 50 are looked at, so a panel that comes and goes between
    // them is missed.
    if (_game->isIn(GameStateID::Dungeon_Combat) && Time::frameCount() % FRAMES_BETWEEN_LOOKS != 0) return;
    for (auto& panel : _game->shownPanels()) _seen.insert(panel);
}

void Sights::checkAgainstCatalogue() const {
    std::string complaints;
    for (auto& panel : allPanelNames()) {
        bool wasSeen = _seen.contains(panel);
        // Seen without an excuse, or excused and unseen, is as it should be. When both are true
        // the excuse is stale; when both are false the panel was left out.
        if (wasSeen != OUT_OF_REACH.contains(panel)) continue;
        complaints += "\n  " + panel + (wasSeen ? " is within reach after all" : " was never shown");
    }
    if (!complaints.empty()) throw DriverError("The journey does not fit the game's panels:" + complaints);
}

}
