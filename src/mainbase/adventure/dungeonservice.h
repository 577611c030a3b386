#pragma once
// Sends the team into battle, and pays for what it has done there.
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class DungeonService : public IMainBaseService {
public:
    // For its price in stamina; the player is told when he has too little, and when his leader or the stage
    // is unknown to this version of the game. An unknown support stays at home. Whether he is on his way.
    static bool startRun(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                         MissionMode missionMode);

    // The same for free. Remembers the choice, counts the entry and saves. Does nothing without a stage or a
    // main character.
    static void goToDungeon(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                            MissionMode missionMode);

    // How the last run has ended, until it is paid or forgotten.
    static Ptr<DungeonResult> waitingResult();
    // Also counts it, for the day on which it is paid. False when none waits.
    static bool payRun();
    static void forgetRun();
};

}
