/*
 * Keeps a trail of points behind a leader and turns a follower's place in the file into a position
 * on it. updateMovementPath lays a point once the leader is a full QUEUE_DISTANCE from the newest
 * one, and stores the progress that getFollowerQueuePos blends with. It therefore has to run
 * before the followers are updated and ask for their places. On the follower's side, joinLeader
 * and quitLeader keep his leader and his place in step with the leader's list.
 */
#include "battle/units/followers.h"

#include "battle/units/unit.h"

namespace Tavik {

int LeaderUnitImplementation::addFollower(Ref<IFollowerUnit> follower) {
    if (!follower) return -1;
    if (peekFollower(follower)) return follower->groupIdx();
    followers.push_back(follower);
    return nextGroupIdx();
}

Ref<IFollowerUnit> LeaderUnitImplementation::peekFollower(Ref<IFollowerUnit> follower) const {
    return std::count(followers.begin(), followers.end(), follower) ? follower : nullptr;
}

void LeaderUnitImplementation::removeFollower(Ref<IFollowerUnit> follower) {
    std::erase(followers, follower);
}

// Places are counted from 0 again, so a follower who still holds his old number may share it with
// a newcomer.
void LeaderUnitImplementation::clearFollowers() {
    followers.clear();
    currentFollowerIdx = 0;
    _moveProgress = 1;
    if (_movePath) _movePath->clear();
}

float LeaderUnitImplementation::getMoveProgress(Vec3 currentPos) const {
    if (!_movePath || _movePath->empty()) return 1;
    return (currentPos - _movePath->front()).length() / QUEUE_DISTANCE;
}

void LeaderUnitImplementation::updateMovementPath(Vec3 newPos, float) {
    if (!_movePath) _movePath.emplace();
    _moveProgress = getMoveProgress(newPos);
    // An empty trail counts as progress 1, so the first point gets past this test.
    if (_moveProgress < 1) return;
    _movePath->insert(_movePath->begin(), newPos);
    if (_movePath->size() > followers.size() + 1) _movePath->pop_back();
}

void LeaderUnitImplementation::updateFollowerPositions(float deltaTime, float speed) {
    for (std::size_t i = 0; i < followers.size(); ++i)
        if (auto follower = followers[i]) follower->updateByOrder(deltaTime, {speed});
}

// A place lies between two neighbouring points of the trail, so place idx needs point idx + 1 to
// exist. With point 0 at x = 7, point 1 at x = 6.3 and a progress of 0.25, place 0 is at x =
// 6.475. On too short a trail, place 2 is 2.1 to the right of the leader.
Vec3 LeaderUnitImplementation::getFollowerQueuePos(int idx, ILeaderUnit& lead) const {
    if (!_movePath) LogUtil::logWarning("Move Path is not initialized");
    if (!_movePath || idx < 0 || idx + 1 >= int(_movePath->size()))
        return lead.unit().position() + Vec3(float(idx + 1) * QUEUE_DISTANCE, 0);
    Vec2 older = (*_movePath)[idx + 1].xy(), newer = (*_movePath)[idx].xy();
    return lerp(older, newer, std::clamp(_moveProgress, 0.0f, 1.0f));
}

void FollowerUnitImplementation::joinLeader(Ref<IFollowerUnit> follower, Ref<ILeaderUnit> targetLeader) {
    if (!targetLeader || targetLeader == leader) return;
    leader = targetLeader;
    groupIdx = leader->addFollower(follower);
}

void FollowerUnitImplementation::quitLeader(Ref<IFollowerUnit> self) {
    // This goes first, since the reset below wipes the leader and sets the place back to -1.
    if (leader) leader->removeFollower(self);
    *this = {};
}

}
