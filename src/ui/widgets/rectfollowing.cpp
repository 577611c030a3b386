/*
 * Passes size changes from a target to its followers and lines their boxes up. A resize only marks
 * each follower dirty, which wakes it; the box itself is moved in the late phase, after which the
 * follower sleeps again unless it is to update every frame.
 */
#include "ui/widgets/rectfollowing.h"

#include "basics/log.h"
#include "basics/scopeguard.h"
#include "runtime/transform.h"

namespace Tavik::UI::Utils::RectFollowing {

void RectFollowingTarget::register_(IRectFollower& follower) {
    // Emptied entries are swept out only outside the loop in onRectResized, whose index would
    // otherwise skip a follower.
    if (!_looping) std::erase(_followers, nullptr);
    _followers.push_back(follower);
}

void RectFollowingTarget::unregister(IRectFollower& follower) {
    auto found = std::ranges::find(_followers, &follower, &Ref<IRectFollower>::orNull);
    if (found == _followers.end())
        return LogUtil::logWarning("[RectFollowing] Follow Target does not contain follower");
    _followers.erase(found);
    if (_looping) LogUtil::logWarning("[RectFollowing] unregister while setting dirty is not recommended");
}

void RectFollowingTarget::onRectResized() {
    _looping = true;
    runtime::ScopeGuard done([this] { _looping = false; });
    // Goes by index, since a follower that registers meanwhile may make the vector move its
    // memory.
    for (std::size_t i = 0; i < _followers.size(); ++i)
        if (_followers[i]) _followers[i]->setDirty();
}

// ---- followers

void RectFollowerBase::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("following", following)("followWidth", followWidth)("followHeight", followHeight);
    f("useDelay", useDelay)("doUpdateEveryFrame", doUpdateEveryFrame);
}

void RectFollowerBase::onCreated() { following ? following->register_(*this) : setEnabled(false); }

void RectFollowerBase::onStarted() {
    _doUpdate();
    setEnabled(false);
}

void RectFollowerBase::setFollowing(const Ref<RectFollowingTarget>& target) {
    if (following) following->unregister(*this);
    following = target;
    if (!following) return;
    following->register_(*this);
    setDirty();
}

void RectFollowerBase::setDirty() {
    // An object that is switched off gets no delay, so it is in place in its first late phase once
    // shown.
    _isDelaying = useDelay && object().activeSelf();
    setEnabled(true);
}

void RectFollowerBase::onLateFrame() {
    if (std::exchange(_isDelaying, false)) return;
    _doUpdate();
    if (!doUpdateEveryFrame) setEnabled(false);
}

void RectFollower::_doUpdate() {
    if (!following || (!followWidth && !followHeight)) return;
    RectTransform &own = rectTransform(), &target = following->rectTransform();
    Vec2 followed{float(followWidth), float(followHeight)};  // takes out the axis that is left alone
    own.setSizeDelta(own.sizeDelta() + (target.size() - own.size()) * followed);
    own.setAt(own.at() + (target.at() - own.at()) * followed);
    // The pivots now coincide, but the edges need not. With a target 200 wide, an own pivot of 0
    // and a target pivot of 0.5, this moves the box by -100, left edge onto left edge.
    own.setOffset(own.offset() + target.size() * (own.pivot() - target.pivot()) * followed);
}

}
