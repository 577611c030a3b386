/*
 * Shows the name of the lead's ultimate for 1.7 seconds, then hides the panel by a timed task.
 * Without an ultimate or its id, show logs an error and changes nothing. The portrait takes a path
 * of its own: setCharacterPortrait asks for it, and its element is enabled once the load is done.
 */
#include "run/screens/hud/ultimatecutscene.h"

#include "battle/team/charactercomponentdata.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "run/screens/runningbattle.h"

namespace Tavik {

static constexpr double SECONDS_SHOWN = 1.7;

void UltimateCutscenePanel::show() {
    auto ultimate = RunningBattle::team().leadCharacter.entity.tryGet<CharacterUltimateComponentData>();
    if (!ultimate) return LogUtil::logError("UltimateCutscenePanel.show: ult is null");
    if (!ultimate->ultimateSkillState || trimText(ultimate->ultimateSkillState->id).empty())
        return LogUtil::logError("UltimateCutscenePanel.show: ultimateId is null");

    setEnabled(true);
    setProperty(ultimateNameTextLabel,
                DynamicSkillInfo::manager().get(ultimate->ultimateSkillState->id)->displayName.localized());
    // Cancels the hiding task of an earlier call. If show comes at 0 and again at 1 second, the
    // panel goes at 2.7 and not at 1.7.
    animationReg.dispatch();
    animationReg = UnscaledFrameTimeScheduler::Shared().addTask(SECONDS_SHOWN, [this] { setEnabled(false); });
}

void UltimateCutscenePanel::setCharacterPortrait() {
    UIE_Image_Character_Portrait.setEnabled(false);
    _portrait.setFuture(RunningBattle::leadCard().getCharacterFullBodyPortrait(),
                        [this](const Ptr<Sprite>& portrait) {
                            UIE_Image_Character_Portrait.setEnabled(true);
                            UIE_Image_Character_Portrait.setSprite(portrait);
                        });
}

}
