/*
 * Turns one finished run into the texts, pictures and rewards of the result screen. setResult
 * reduces the run to victory or defeat, hands that to the pictures and to the team's motion, and
 * then writes the numbers and the rewards. The team comes from RunningBattle and not from the
 * result, so setResult has to be called while the battle still exists.
 */
#include "run/screens/result/resultview.h"

#include "data/battle/stages/chapterinfo.h"
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/wallet/walletservice.h"
#include "run/screens/runningbattle.h"

namespace Tavik {

static std::string nameOfStage(const DungeonResult& result) {
    Info<ChapterInfo> chapter;
    // An unknown chapter and a stage that the chapter lacks both end as null, and so get the text
    // of a first run.
    const ChapterStage* stage = ChapterInfo::manager().tryGetValue(result.chapterId, chapter)
                                    ? chapter->getStage(result.stageId)
                                    : nullptr;
    if (!stage) return LocalizationKey{"ui_dungeon_result_first_run"}.localized();
    // The number is the stage's place in the chapter's list, counted from one: two places after
    // the first is number 3.
    int number = int(stage - chapter->stages.data()) + 1;
    return formatText(LocalizationKey{"ui_dungeon_result_stage"}.localized(), number,
                      chapter->nameLocalizationKey.localized());
}

// A currency that was found has its name as its id, and lies with what is there of it already.
static RewardRecord byKey(const RewardRecord& found) {
    // Zero means that the name is no currency, and the record then stays as it is. The key as text
    // is the form of id that showRewards gives to gold and essence, which lets them meet.
    int currency = GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(found.itemId());
    if (found.rewardType != ProductRewardCommandType::GiveCurrency || currency == 0) return found;
    return {toText(currency), found.rewardType, found.count(), 10, 1};
}

void DungeonResultView::initialize() {
    goHomeButton.setLeftClick(goHomeButtonClicked);
    playerStatButton.setLeftClick(showPlayerDamageStatClicked);
    adDoubleCoinButton.setLeftClick(doubleCoinClicked);
}

void DungeonResultView::setResult(const DungeonResult& result) {
    GameResultState outcome = result.isVictory ? GameResultState::victory : GameResultState::defeat;
    for (auto* look : {&topBarImage, &topBg, &stageRec}) look->setCurrentState(outcome);
    showTeam(outcome);
    showNumbers(result);
    showRewards(result);
    // Both are set anew for each result, so a button that was switched off after an earlier one
    // comes back.
    adDoubleCoinButton.setEnabled(true);
    adDoubleCoinButton.setInteractable(true);
}

void DungeonResultView::showTeam(GameResultState outcome) {
    auto& heroes = RunningBattle::team().activeCharacters();
    SkeletonGraphicElement* models[] = {&characterModel, &leftCompanion, &rightCompanion};
    // With two heroes the right companion is hidden; a fourth hero would get no model.
    for (std::size_t i = 0; i < std::size(models); ++i) {
        models[i]->setEnabled(i < heroes.size());
        if (i < heroes.size()) RunningBattle::portray(*models[i], heroes[i], stateText(outcome));
    }
}

void DungeonResultView::showNumbers(const DungeonResult& result) {
    // Parts of a second are cut off, and the minutes run on past the hour: 3700.9 seconds give
    // 61:40.
    int seconds = int(result.survivedTime);
    std::string time = formatText("{0:00}:{1:00}", seconds / 60, seconds % 60);
    setProperty(KillCounterTextLabel, toText(result.killCounter));
    setProperty(SurvivedTimeTextLabel, time);
    setProperty(BestRecordTextLabel, time);
    setProperty(StageNumTextLabel, "01");
    setProperty("level", toText(result.dungeonCharacterLevel));
    setProperty("stageName", nameOfStage(result));
}

void DungeonResultView::showRewards(const DungeonResult& result) {
    List<RewardRecord> rewards;
    for (auto [currency, amount] :
         {std::pair(Currency::GOLD, result.goldAmount), {Currency::ESSENCE, result.essenceAmount}})
        if (amount > 0)
            rewards.emplace_back(toText(currency), ProductRewardCommandType::GiveCurrency, amount, 10, 1);
    if (result.rewards)
        for (auto [key, found] : *result.rewards) RewardRecord::addRecordToList(rewards, byKey(found));
    rewardList.setRewards(rewards);
}

}
