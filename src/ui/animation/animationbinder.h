#pragma once
// Plays clips as "animationPlay", "animationStop" and "animationSkip" say, and tells "animationEndCallback"
// the key of each that has ended. A key that is listed without a clip ends at once; "showPanel" and
// "hidePanel", for which popups wait, always count as listed.
#include "ui/animation/clipsettings.h"
#include "ui/view/binder.h"

namespace Tavik {

class ViewAnimationBinder : public ViewBinder {
public:
    Ref<runtime::ClipPlayer> myAnimation;
    bool canPlayAnimation = true, canStopAnimation = true, canSkipAnimation = true;
    bool allowAnimationEndCallback = false;
    bool clearAnimationOnEnd = true;  // else a key is not played twice in a row
    ClipSettings settings;
    float mixTime = 0;  // seconds in which a clip takes over
    void fields(FieldList& f);

    void playAnimation(const std::string& key);  // the one that is playing goes on
    // These two do nothing unless that clip is playing.
    void stopAnimation(const std::string& key) { cutShort(key, false); }
    void skipAnimation(const std::string& key) { cutShort(key, true); }  // to its last pose

    void onCreated() override;
    void monitorProperties() override;
    void onActivated() override;
    void onFrame() override;  // it is enabled only while a clip runs
    void onDeactivated() override;

private:
    void run();
    void finish();
    void cutShort(const std::string& key, bool posesEnd);
    void undo(const std::string& key);
    void reportEnd(const std::string& key);

    std::string _activeKey;
    std::optional<AnimationSetting> _running;  // until its end is told
};

}
