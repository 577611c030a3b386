#pragma once
// The adventure: chapters with their stages, in the order in which they are played.
#include "data/table/infomanager.h"

namespace Tavik {

// The player's choice in the main menu.
NAMED_ENUM(MissionMode, std::uint8_t, None, Main, Event);
NAMED_ENUM(DifficultyMode, std::uint8_t, None, Normal, Hard);

// What a stage is worth in its chapter.
struct ChapterStage {
    NullableString stageId;
    std::int32_t playerExp = 0, essence = 0;  // for all of the stage; less for who dies before its last event
    std::int32_t stageGoldDrop = 0;           // in one coin of a treasure chest, times what the chest draws
    std::int32_t patrolGold = 0, patrolExp = 0, patrolEssence = 0;  // an hour
    float blueprintStack = 0, gearStack = 0;                        // that patrols fill up, an hour

    void fields(FieldList& f) {
        f("stageId", stageId)("playerExp", playerExp)("essence", essence)("stageGoldDrop", stageGoldDrop);
        f("patrolGold", patrolGold)("patrolExp", patrolExp)("patrolEssence", patrolEssence);
        f("blueprintStack", blueprintStack)("gearStack", gearStack);
    }
};

struct ChapterInfo : ConfigInfo<std::int32_t, ChapterInfo> {
    static constexpr std::string_view DATA_PREFIX = "ChapterInfo";
    class Manager;
    std::int32_t chapterId = 0;
    NullableString coverPath;
    List<ChapterStage> stages;
    LocalizationKey nameLocalizationKey, descLocalizationKey;

    bool isValid() const { return chapterId > 0; }
    bool isDev() const { return chapterId == -1; }  // for trying things out
    // The first entry of that stage; none when the chapter does not have it.
    const ChapterStage* getStage(std::string_view stageId) const;

    std::int32_t _key() const { return chapterId; }
    void fields(FieldList& f) {
        f("chapterId", chapterId)("coverPath", coverPath)("stages", stages);
        f("nameLocalizationKey", nameLocalizationKey)("descLocalizationKey", descLocalizationKey);
    }
};

class ChapterInfo::Manager : public ConfigInfoManager<std::int32_t, ChapterInfo> {
public:
    // None, without a message, when there is no such chapter or it does not have the stage.
    static const ChapterStage* tryGetStageByChapterIdAndStageId(int chapterId, std::string_view stageId);
};

}
