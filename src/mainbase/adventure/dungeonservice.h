#pragma once
// Sends the team into battle. Who calls it has paid the stamina.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class DungeonService : public IMainBaseService {
public:
    // Remembers the choice, counts the entry and saves. Does nothing without a stage or a main character.
    static void goToDungeon(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                            MissionMode missionMode);
};

}
