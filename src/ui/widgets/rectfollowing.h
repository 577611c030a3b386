#pragma once
// Keeps one box as wide or as high as another and lined up with it, wherever in the tree the two stand:
//
//   {"name": "text", "RectFollowingTarget": {}, ...}
//   {"name": "underline", "RectFollower": {"following": "@^/text", "followWidth": true}, ...}
//
// A follower sleeps until one of the two changes its size, and then acts in the late phase of the frame.
#include "runtime/canvas/watcher.h"
#include "runtime/names.h"

namespace Tavik::UI::Utils::RectFollowing {

struct IRectFollower {
    virtual ~IRectFollower() = default;
    virtual void setDirty() = 0;
};

class RectFollowingTarget : public SceneComponent, public runtime::BoxWatcher {
public:
    // Followers are components; those that are destroyed drop out.
    void register_(IRectFollower& follower);
    void unregister(IRectFollower& follower);
    void onRectResized() override;

private:
    std::vector<Ref<IRectFollower>> _followers;
    bool _looping = false;
};

class RectFollowerBase : public SceneComponent, public IRectFollower, public runtime::BoxWatcher {
public:
    void fields(FieldList& f);
    Ref<RectFollowingTarget> following;
    bool followWidth = false, followHeight = false;
    bool useDelay = false;            // it acts one frame later
    bool doUpdateEveryFrame = false;  // once woken, it sleeps no more

    void setFollowing(const Ref<RectFollowingTarget>& target);
    void setDirty() override;

    void onCreated() override;
    void onStarted() override;
    void onRectResized() override { setDirty(); }
    void onLateFrame() override;

protected:
    virtual void _doUpdate() = 0;

private:
    bool _isDelaying = false;
};

class RectFollower : public RectFollowerBase {
protected:
    void _doUpdate() override;
};

}
