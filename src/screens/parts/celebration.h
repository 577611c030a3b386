#pragma once
// A burst of stars and a jingle, for when something has grown. Its view is UI/MainBase/Parts/Celebration.
#include "core/states/stateid.h"
#include "data/rewards/rewardrecord.h"
#include "ui/element/displays.h"

namespace Tavik {

struct Celebration : private ParticleSystemElement {
    explicit Celebration(UIElement& panel) : ParticleSystemElement(panel, "celebration") {}

    void ofLevelUp();
    void ofMerge(const StateID& page, const List<RewardRecord>& result);  // and shows the result
};

// The rewards popup, under the heading "Result".
void showResult(const StateID& page, const List<RewardRecord>& result);
// It covers the buttons from the next frame on. Until then a second tap still arrives, and must do nothing.
bool isResultShown();

}
