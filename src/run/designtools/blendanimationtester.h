#pragma once
// Plays two motions on the figure of its object, to see how they mix.
#include "battle/presentation/animationrequest.h"
#include "runtime/figures/figurerenderer.h"

namespace Tavik {

class SkeletonBlendAnimationTester : public SceneComponent {
public:
    Ref<runtime::FigureRenderer> skeletonAnimation;
    SkeletonAnimationRequest anim_A, anim_B;
    Ptr<Playing> trackA, trackB;
    void fields(FieldList& f);

    void playAnimation_A() { trackA = playAnimation(anim_A); }
    void playAnimation_B() { trackB = playAnimation(anim_B); }
    Ptr<Playing> playAnimation(const SkeletonAnimationRequest& request);
    void clearAnimations();
    // After a change of the requests: what plays takes on their numbers.
    void onValidate();
    static void updateTrack(const Ptr<Playing>& track, const SkeletonAnimationRequest& request);

    void onCreated() override;
};

}
