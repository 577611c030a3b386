#pragma once
// A living figure on a screen. The logic names the figure and what it is to do by a key; the file tells which
// motion that is:
//
//   "FigureImage": {},
//   "SkeletonGraphicBinder": {"canChangeSkeletonDataAsset": true, "settings": [
//       {"key": "dead", "animationName": "dead"}, {"key": "idle", "animationName": "stand", "isLoop": true}]}
#include "ui/element/element.h"
#include "ui/view/binder.h"

namespace runtime {
class Figure;
class FigureImage;
}

namespace Tavik {

// The figure comes first, since a new one begins with the motion of its FigureImage.
struct SkeletonGraphicElement : UIElement {
    using UIElement::UIElement;
    void setSkeletonDataAsset(const Ptr<runtime::Figure>& figure) {
        setProperty("skeletonDataAsset", figure);
    }
    void setAnimation(std::string_view key) { setProperty("animationPlay", key); }
};

class SkeletonGraphicBinder : public ViewBinder {
public:
    struct AnimationSetting {
        std::string key, animationName;
        bool isLoop = false;
        void fields(FieldList& f) { f("key", key)("animationName", animationName)("isLoop", isLoop); }
    };

    bool disableIfNotSkeletonDataAsset = true, canChangeSkeletonDataAsset = false;
    bool canSetAnimation = true, canAddAnimation = true;
    bool allowAnimationEventCallback = false, allowAnimationEndCallback = false;
    bool allowAnimationCompleteCallback = false;
    std::vector<AnimationSetting> settings;  // of two with one key the first counts
    void fields(FieldList& f);

    void onCreated() override;
    void monitorProperties() override;

    // "animationPlay". A key without a setting is told back as the event "noKey", and then as an end.
    void setAnimation(const std::string& key);
    void addAnimation(const std::string& key);  // "animationAdd": after the one that plays
    bool tryGetSetting(const std::string& key, AnimationSetting& setting) const;

    // What a motion tells on its way; that another has taken its place; that it has done a round.
    void onAnimationEventCallback(const std::string& animationName, const std::string& eventName);
    void onAnimationEndCallback(const std::string& animationName);
    void onAnimationCompleteCallback(const std::string& animationName);

private:
    void changeFigure(const IUIProperty& entry);
    void onTold(const std::string& motion, const std::string& word);

    // None: that of its own object. One that the file names may serve others too, and is not listened to.
    Ref<runtime::FigureImage> _skeletonGraphic;
};

}
