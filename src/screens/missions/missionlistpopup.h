#pragma once
// What both popups of missions do: list one group, claim from it, and count down to a moment.
#include "data/rewards/missiongroupinfo.h"
#include "mainbase/missions/missionservice.h"
#include "screens/missions/missionitems.h"
#include "ui/panel/panel.h"

namespace Tavik {

class MissionListPopup : public PopupPanelElement {
public:
    ~MissionListPopup() override { _timerTask.dispatch(); }
    void hidePanel() override;

protected:
    // Of missions that unlock each other, a list shows all or only the one whose turn it is.
    enum class Chains { Whole, CurrentLink };

    MissionListPopup();

    static Ptr<MissionGroupRecord> recordOf(const std::string& groupId);
    // Those that are done come first, those that are claimed last.
    template <class Item> void showMissions(StaticUISequence<Item>& list, Chains chains) {
        _itemClicks.unregister();
        list.clearSequence();
        for (int index : orderedMissions(chains)) fill(list.addElement(index));
        _claimAllButton.setInteractable(MainBaseServices::mission().checkAnyMissionClaimable(group->id));
    }
    virtual void refreshContent() = 0;

    // Asks the service, and shows what that has brought. False when it was refused.
    using Claim = std::function<MissionService::Result(MissionService&)>;
    bool claim(const Claim& ask);
    virtual bool isOver() const { return false; }  // then a claim only closes the popup

    // Writes the time that is left into the text with that key, until the popup hides.
    void startCountdown(UIElement& shown, const char* name, const char* key, DateTime end, double interval);
    void stopCountdown() { _timerTask.dispatch(); }

    Info<MissionGroupInfo> group;  // of the open tab

private:
    List<int> orderedMissions(Chains chains) const;
    void fill(IMissionListItem& item);
    void onClaimRewardClicked(IMissionListItem& item);
    void onClaimAllRewardClicked();

    ButtonElement _claimAllButton{*this, "claimAllButton"};
    TaskCancelAction _timerTask;
    RegistrationGroup _itemClicks;
};

}
