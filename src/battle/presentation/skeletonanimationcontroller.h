#pragma once
// The bases of the components that make a unit's figure act what the unit does.
#include "battle/presentation/animationtemplates.h"
#include "battle/units/damageableunit.h"
#include "runtime/figures/figurerenderer.h"

namespace Tavik {

// Finds the figure and plays on it. Before `initialize`, and where there is no figure, nothing is played.
class SkeletonAnimationControllerBase : public SceneComponent {
public:
    Ref<runtime::FigureRenderer> skAnim;  // the first one below the object, where none is named
    void fields(FieldList& f);

    void initialize();
    Actor* animationState() const { return _isSetUp && skAnim ? &skAnim->actor : nullptr; }
    Actor* skeleton() const { return animationState(); }

    Ptr<Playing> playAnimation(int track, const Motion& anim, bool loop);
    Ptr<Playing> playAnimation(int track, std::string_view animName, bool loop);
    template <std::derived_from<SkeletonAnimationRequest> T>
    Ptr<Playing> playAnimation(const T& req, Callback<> onComplete = {}) {
        Actor* state = animationState();
        return state ? SkeletonAnimationExtension::setAnimation(*state, req, std::move(onComplete)) : nullptr;
    }
    // Empties all tracks at once.
    void resetAnimations();

    // Figures are drawn looking to the left: -1 makes them look to the right.
    void setSkeletonScaleX(int value);
    // Who goes nearly straight up or down keeps looking where he did.
    void updateUnitSkeletonDirection(Vec2 facing);

protected:
    virtual void onInitSkeleton(Actor&) {}

private:
    bool _isSetUp = false;
};

// The same for a unit of the class T, with a file of the class TTEMPLATE that tells what it plays when.
template <class T, class TTEMPLATE> class UnitSkeletonAnimationController
    : public SkeletonAnimationControllerBase {
public:
    Asset<TTEMPLATE> animTemplate;
    Ref<T> unit;
    RuntimeSkeletonAnimation deadAnimation;
    void fields(FieldList& f) {
        SkeletonAnimationControllerBase::fields(f);
        f("animTemplate", animTemplate);
    }

    // Again whenever the figure has been changed.
    void initializeByUnit(Ref<T> owner) {
        unit = owner;
        initialize();
        if (animTemplate) onInitAnimTemplate(*animTemplate, animationState());
        if (unit) onInitWithUnit(*unit);
    }
    virtual void playDieAnimation(const DamageableUnit::DieEventData&) {
        if (animTemplate) SkeletonAnimationExtension::playOnce(animTemplate->deadAnimation, animationState());
    }

protected:
    virtual void onInitAnimTemplate(const TTEMPLATE& record, Actor* animState) {
        if (!animState) return LogUtil::logError("AnimationState is missing");
        deadAnimation = SkeletonAnimationExtension::createRuntimeAnimation(record.deadAnimation, animState);
    }
    virtual void onInitWithUnit(T& owner) = 0;
};

}
