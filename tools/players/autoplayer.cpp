/*
 * Plays a run of the game step by step: each step takes notes, decides where to push the stick and
 * what to tap, and then lets the game advance. play() enters a stage and hands over to
 * playToTheEnd(), which calls playUntil() for the battle and again for the result screen;
 * playFrame() does the work of a step. What a step decides depends on the style, on whether a
 * fight is on or a screen waits, and on how long the run has been at rest. The direction stays in
 * _way between decisions, and _framesAtRest first changes the behaviour and in the end gives up.
 */
#include "players/autoplayer.h"

#include "battle/monsters/monsterunit.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterunit.h"
#include "data/roster/characters/charactercardutil.h"
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/save/playersavedata.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/battle/carefulway.h"
#include "players/peaks.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"
#include "runtime/input/input.h"

namespace Tavik {

namespace {

constexpr int SECOND = 60;  // frames
// Both count steps of playUntil, not time: 1,200 at rest and 108,000 in all. With framesAtOnce
// above 1 a step covers more of the game's time, so the limits come later on its clock.
constexpr int STALL = 20 * SECOND, LONGEST_RUN = 30 * 60 * SECOND;
constexpr int REACTION = 8;  // frames from one look at the field to the next
constexpr auto STICK = "<Gamepad>/leftStick";

struct Place {
    const char *panel, *path;
};
// What gets him past each screen but the choice of a card.
constexpr Place WAYS_ON[] = {{"ConfirmPopupUI", "cancelButton"},
                             {Runner::PAUSE, "playerStatView/paper/closeButton"},
                             {Runner::PAUSE, "skillDetailsView/paper/closeButton"},
                             {Runner::PAUSE, "resumeGameButton"},
                             {Runner::RESULT, "playerStatView/paper/closeButton"},
                             {"RewardsConfirmPopup", "btnConfirm"},
                             {Runner::CHEST, "closeButton"},
                             {Runner::CHEST, "boxConfirmButton"},
                             {Runner::ANVIL, "weaponInventory/0"},
                             {Runner::ANVIL, "passiveInventory/0"},
                             {Runner::ANVIL, "closeButton"},
                             {Runner::RESULT, "respawnView/gameOverButton"},
                             {Runner::RESULT, "goHomeButton"}};
// What a random player presses besides; taps anywhere and keys reach the rest.
constexpr Place WHIMS[] = {{Runner::HUD, "rerollButton"},
                           {Runner::PAUSE, "playerStatButton"},
                           {Runner::PAUSE, "exitDungeonButton"},
                           {"ConfirmPopupUI", "confirmButton"},
                           {Runner::RESULT, "respawnView/adButton"},
                           {Runner::RESULT, "respawnItemButton"},
                           {Runner::RESULT, "gemButton"},
                           {Runner::RESULT, "resultView/adButton"}};
constexpr const char* KEYS[] = {"return", "escape", "space", "left", "right", "1", "2", "3"};

// Final forms first, then more heroes, then their weapons, then supplies.
int worthOf(const LevelUpSelectionSlotDesc& choice) {
    using enum LevelUpSelectionSlotDesc::Type;
    // The place in this list is the worth: a new pair (3) beats an upgrade (2), and a type that is
    // not listed gets -1, below even a pickup (0).
    constexpr std::array RISING = {PickupInfo, Supply_EqState, MemberCharacter_Upgrade_Pair,
                                   MemberCharacter_New_Pair, MemberCharacter_Evo_Pair};
    auto found = std::ranges::find(RISING, choice.type);
    return found == RISING.end() ? -1 : int(found - RISING.begin());
}

bool hasToken() { return MainBaseServices::wallet().getTotalReviveToken() > 0; }

std::string cardPath(int index) { return formatText("UIE_ListView_LevelUpRewardCard/{0}", index); }

}

AutoPlayer::AutoPlayer(Game& game, Style style, unsigned seed) : _game(game), _style(style), _dice(seed) {
    // The number is carried over, so the skills of Person must stand in the same order as the
    // styles from beginner on: beginner becomes 0, average 1.
    if (isPerson(style)) _person.emplace(Person::Skill(int(style) - int(Style::beginner)), seed);
}

void AutoPlayer::trainTeam(float attack) {
    Peak peak = Peak::ofHeroes();
    auto heroes = MainBaseServices::playerTeam().getSupportCharacters();
    heroes.push_back(MainBaseServices::playerTeam().getMainCharacter());
    // Each hero is a copy, so nothing reaches the save before updateRecord. One who is still too
    // weak at both peaks is stored as he is then, without an error.
    for (CharacterRecord hero : heroes) {
        if (!hero.isValid()) continue;
        auto isTooWeak = [&] { return hero.getCharacterHpAndAtk().second < attack; };
        while (isTooWeak() && hero.level < peak.level) ++hero.level;
        while (isTooWeak() && hero.grade < peak.grade)
            hero.grade = CharacterCardUtil::getNextGrade(hero.grade);
        playerSave().dormitory->updateRecord(hero);
    }
}

AutoPlayer::Report AutoPlayer::play(const std::string& stageId) {
    // What the driver has noted of earlier runs would pass for a leak of the game.
    _game.log.forgetLines();
    _game.takeVisitedStates();
    _run.enter(stageId, paysStamina);
    if (!firstSupply.empty()) _run.giveSupply(firstSupply);
    Report report = playToTheEnd();
    _game.waitForPage(GameStateID::UI_Main_Home);
    _game.closePopups();
    return report;
}

AutoPlayer::Report AutoPlayer::playToTheEnd() {
    _report = {};
    if (_person) {
        _person->taste = taste;
        _person->beginRun();
    }
    // The result is read between the two rounds: after the battle, and before the second round
    // taps the result screen away.
    playUntil([this] { return !isInBattle(); });
    auto result = PlayerDataGateway::instance()->dungeonSaveData().getResult();
    if (!result) throw DriverError("The run has ended without a result.");
    _report.result = *result;
    _report.result.playerDamageStatParam = {};

    playUntil([this] { return !_game.isIn(GameStateID::Dungeon_Result); });
    // Without this the last direction would stay set on the stick after the run.
    runtime::Input::set(STICK, {});
    return _report;
}

bool AutoPlayer::playUntilShown(std::string_view panel) {
    // Leaving the battle ends the wait too, so the answer below is true just when the panel is
    // shown and the battle is still on.
    playUntil([&] { return !isInBattle() || _game.isShown(panel); });
    runtime::Input::set(STICK, {});
    return isInBattle();
}

bool AutoPlayer::isInBattle() const {
    // A pause belongs to the battle, and so do the card choice, the chest and the anvil, which are
    // states of the run's own machine. isFighting() is the narrower question.
    return _game.isIn(GameStateID::Dungeon_Combat) || _game.isIn(GameStateID::Dungeon_Pause);
}

bool AutoPlayer::isFighting() const { return isInBattle() && _run.machine().isInCombat(); }

bool AutoPlayer::isChoosing() const { return isInBattle() && _run.isIn(DungeonStateID::SkillSelecting); }

void AutoPlayer::playUntil(const std::function<bool()>& isDone) {
    _framesAtRest = 0;
    Progress last;
    for (int frames = 0; !isDone(); ++frames) {
        if (_framesAtRest > STALL || frames > LONGEST_RUN)
            throw DriverError(formatText("The run {0}. Shown are: {1}",
                                         _framesAtRest > STALL ? "stands still" : "does not end",
                                         joinText(_game.shownPanels(), ", ")));
        playFrame();
        // Outside the battle the old values stand, so each step there counts as rest, and a result
        // screen that cannot be left ends in the error as well.
        Progress now = isInBattle() ? progress() : last;
        // exchange gives back the values of the step before while it stores the new ones, and any
        // difference sets the count to zero. The error needs more than 1,200 equal steps in a row.
        _framesAtRest = std::exchange(last, now) == now ? _framesAtRest + 1 : 0;
    }
}

AutoPlayer::Progress AutoPlayer::progress() const {
    Progress now{_run.stage().time(), _run.lead().statData()->health()};
    for (auto& boss : _run.bosses()) now.healthOfBosses += boss->statData()->health();
    return now;
}

void AutoPlayer::takeNotes() {
    if (isChoosing() && !_report.firstLevelUp) _report.firstLevelUp = _run.stage().time();
    bool isChoice =
        isChoosing() ||
        (isInBattle() && (_run.isIn(DungeonStateID::OpenTreasure) || _run.isIn(DungeonStateID::OpenAnvil)));
    // Counts a choice when it opens, not in each step that it stays open. Two that follow without
    // a step between them count as one.
    if (!std::exchange(_isChoosing, isChoice) && isChoice) _report.chronicle.noteChoice();
    if (isFighting()) _report.chronicle.noteFrame(_run, secondsOfStep());
    // The countdown is the last condition, so it runs only in a fight and with a folder set. It
    // starts at 0, which puts the first picture at the first step of fighting.
    if (pictureFolder.empty() || !isFighting() || (_untilPicture -= secondsOfStep()) > 0) return;
    _untilPicture = secondsBetweenPictures;
    // The number runs on from run to run, so a later run of the same player does not write over
    // earlier pictures.
    _game.savePicture(formatText("{0}/{1:D4}.png", pictureFolder, ++_pictures));
}

void AutoPlayer::playFrame() {
    takeNotes();
    // From 600 steps at rest, the random player and the persons leave their own ways and fall
    // through to the last branch, which answers screens or heads for a boss. As soon as something
    // changes, the count is 0 again and the style returns.
    bool hasDallied = _framesAtRest >= STALL / 2;
    if (_style == Style::random && !hasDallied) {
        actAtRandom();
    } else if (_person && isFighting() && !hasDallied) {
        steerAsAPerson();
    } else if ((_frames += framesAtOnce) % REACTION < framesAtOnce) {
        // Reached whenever _frames passes a multiple of REACTION. One by one that is at 8, 16 and
        // 24; in threes it is at 9, since 9 % 8 = 1 is below 3, and then at 18. With framesAtOnce
        // of 8 or more it is every step.
        if (!isFighting())
            answerScreens();
        else if (_style != Style::idle && hasDallied)
            goToTheBoss();
        else if (_style == Style::careful)
            steerCarefully();
    }
    // Set in steps without a decision too, so that he holds his course between two looks.
    runtime::Input::set(STICK, _way);
    _game.step(1, secondsOfStep());
}

void AutoPlayer::steerCarefully() {
    _way = carefulWay(_run.lead(), _way);
    if (_run.ultimate().isUltReady()) tryToTap(Runner::HUD, "ultButton");
}

void AutoPlayer::steerAsAPerson() {
    _way = _person->steer(_run.lead(), secondsOfStep());
    if (_person->wantsUltimate(_run.lead())) tryToTap(Runner::HUD, "ultButton");
}

// As one follows the pointer at the screen's edge: a boss may be caught between two things.
void AutoPlayer::goToTheBoss() {
    // Without a boss the old direction stays. Normalized, so that the push is equally strong at
    // any distance.
    if (auto bosses = _run.bosses(); !bosses.empty())
        _way = (bosses[0]->transform().at() - _run.lead().transform().at()).normalized();
}

// An advert first, then tokens; gems only when a boss would else have to be fought again.
bool AutoPlayer::tryToLiveOn() {
    constexpr auto OFFER = "respawnView";
    constexpr int PATIENCE = 400;  // frames for an advert
    if (secondLives == SecondLives::none || !_game.isShown(Runner::RESULT, OFFER)) return false;
    // Good for one life, not for one in each run: the setting itself falls back to none, and the
    // caller has to set it again.
    if (secondLives == SecondLives::oneForAToken) {
        if (!hasToken() || !tryToTap(Runner::RESULT, "respawnItemButton")) return false;
        secondLives = SecondLives::none;
        _game.pass(1);
        return true;
    }
    for (std::string_view button : {"respawnView/adButton", "respawnItemButton", "gemButton"}) {
        if (button == "gemButton" && _run.bosses().empty()) continue;
        if (!tryToTap(Runner::RESULT, button)) continue;
        // These steps bypass playFrame, so they take no notes and do not count as rest. If the
        // fight is not on again by the end of the wait, the next button gets its turn.
        for (int frame = 0; frame < PATIENCE && isInBattle() && !isFighting(); ++frame) _game.step();
        if (!isFighting()) continue;
        ++_report.chronicle.secondLives;
        return true;
    }
    return false;
}

void AutoPlayer::answerScreens() {
    if (isChoosing() && tryToTap(Runner::HUD, cardPath(chooseCard()))) return;
    // Has to come before WAYS_ON, whose gameOverButton would end the run while a second life can
    // still be had.
    if (tryToLiveOn()) return;
    // One tap for each call, and the first entry that can be tapped wins. At the anvil a weapon
    // thus goes before a passive, and both before closing it.
    for (auto [panel, path] : WAYS_ON)
        if (tryToTap(panel, path)) return;
}

int AutoPlayer::chooseCard() {
    auto& cards = DungeonMainUI::get().levelUpRewardSelectionPanel.UIE_ListView_LevelUpRewardCard;
    if (_person) {
        List<LevelUpSelectionSlotDesc> offers;
        // Stops at the first card that is not shown, so the place of an offer in the list is also
        // the index of its card.
        for (int i = 0; i < 3 && _game.isShown(Runner::HUD, cardPath(i)); ++i)
            offers.push_back(cards[i].slotDesc());
        return _person->chooseCard(offers);
    }
    if (_style != Style::careful) return _style == Style::random ? int(_dice() % 3) : 0;
    int best = 0;
    // A card has to be worth more to replace an earlier one: worths of 2, 4 and 4 give index 1.
    for (int i = 1; i < 3; ++i)
        if (_game.isShown(Runner::HUD, cardPath(i)) &&
            worthOf(cards[i].slotDesc()) > worthOf(cards[best].slotDesc()))
            best = i;
    return best;
}

void AutoPlayer::actAtRandom() {
    // Between -1 and 1, which keeps the taps below within 1 to 719 across and 1 to 1279 down.
    std::uniform_real_distribution<float> any(-1, 1);
    // A new direction comes every 30 steps on average. The draws share one sequence, so adding or
    // moving one changes what a given seed plays.
    if (oneIn(30)) _way = {any(_dice), any(_dice)};
    if (!isFighting() && oneIn(20))
        answerScreens();
    else if (oneIn(60))
        _game.pressKey(KEYS[_dice() % std::size(KEYS)]);
    else if (oneIn(60))
        _game.tapAt({360 + 359 * any(_dice), 640 + 639 * any(_dice)});
    else if (oneIn(4)) {
        auto [panel, path] = WHIMS[_dice() % std::size(WHIMS)];
        tryToTap(panel, path);
    }
}

// It does not wait: whatever has come between finger and button gets the tap.
bool AutoPlayer::tryToTap(std::string_view panel, std::string_view path) {
    // True tells that the tap was made, not that the button took it.
    if (!_game.canTap(panel, path)) return false;
    _game.tapAt(_game.rect(panel, path).center());
    return true;
}

}
