#pragma once
// How rewards look on square icons, and what a tap on one opens.
#include "data/config/gameconfig.h"
#include "data/rewards/rewardinfo.h"
#include "gameui/icons/squareicondisplayinfo.h"
#include "mainbase/services/installed.h"

namespace Tavik {

struct CharacterRecord;
struct GearInfo;
class SquareIconElementNew;
class UIPanelElement;

struct SquareIconUtil {
    // None for what has no picture, such as a subscription; and, with a line in the log, for an unknown type
    // and for an id that is empty or names no character or gear.
    static std::optional<SquareIconDisplayInfo_Item> getRewardItemDisplay(ProductRewardCommandType rewardType,
                                                                          const std::string& itemId,
                                                                          int quantity, int fullGrade);
    static std::optional<SquareIconDisplayInfo_Item> getRewardItemDisplay(const RewardInfo& info);
    static bool isValidItemId(const std::string& itemId);  // logs an empty one

    // Of boxes, blueprints, experience and energy. Any other type has no picture, on gray.
    static GameConfig::CommonIcon::RewardIcon getSpecialProductIcon(ProductRewardCommandType rewardType,
                                                                    const std::string& itemId);
    static std::string countText(int count);  // "x12.35K"

    // Opens the preview of the gear or character on the icon, and gives it. None for any other reward.
    static UIPanelElement* tryShowInfoPopUpOnClick(const SquareIconElementNew& icon);
};

// The previews, which are screens of the main menu.
class RewardPreviews : public Installed<RewardPreviews> {
public:
    virtual UIPanelElement* showGear(const Info<GearInfo>& gear, int fullGrade) = 0;
    // Over the home page, without currencies and without a way to level up.
    virtual UIPanelElement* showCharacter(const CharacterRecord& preview) = 0;
};

}
