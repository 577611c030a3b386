/*
 * Creates one object for each battle state, with its number and the text that toText returns. The
 * state machine stores pointers to these objects, so they must outlive any change that waits;
 * being static, they do.
 */
#include "run/states/dungeonstateid.h"

namespace Tavik {

const DungeonStateID DungeonStateID::Preparing(0, "Preparing");
const DungeonStateID DungeonStateID::Playing(1, "Playing");
const DungeonStateID DungeonStateID::SkillSelecting(2, "SkillSelecting");
const DungeonStateID DungeonStateID::OpenTreasure(3, "OpenTreasure");
// The numbers do not follow the order of the lines, but each is used once.
const DungeonStateID DungeonStateID::OpenAnvil(11, "OpenAnvil");
const DungeonStateID DungeonStateID::GameOver(4, "GameOver");
const DungeonStateID DungeonStateID::Paused(5, "Paused");
const DungeonStateID DungeonStateID::Respawn(6, "Respawn");
const DungeonStateID DungeonStateID::ResumeCombat(7, "ResumeCombat");
const DungeonStateID DungeonStateID::BossFight(8, "BossFight");
const DungeonStateID DungeonStateID::UltimateCast(9, "UltimateCast");
const DungeonStateID DungeonStateID::GameStart(10, "GameStart");
const DungeonStateID DungeonStateID::GameOverResult(20, "GameOverResult");

}
