#pragma once
// A leader leaves a trail, and his followers walk along it in single file. Each side embeds its half.
#include "runtime/names.h"

namespace Tavik {

class Unit;

struct FollowerPathParam {
    float leaderSpeed = 0;
};

class IFollowerUnit {
public:
    virtual ~IFollowerUnit() = default;
    virtual int groupIdx() const = 0;  // his place in the file
    virtual void updateByOrder(float deltaTime, const FollowerPathParam& param) = 0;
};

class ILeaderUnit {
public:
    virtual ~ILeaderUnit() = default;
    virtual Unit& unit() = 0;
    virtual int addFollower(Ref<IFollowerUnit> follower) = 0;
    virtual void removeFollower(Ref<IFollowerUnit> follower) = 0;
    virtual Vec3 getMovementPathPositionByIdx(int idx) = 0;
};

class LeaderUnitImplementation {
public:
    static constexpr float QUEUE_DISTANCE = 0.7f;

    std::vector<Ref<IFollowerUnit>> followers;
    int currentFollowerIdx = 0;
    int nextGroupIdx() { return currentFollowerIdx++; }

    // His place: the one he has, or the next; -1 for nobody. The place of one who leaves stays empty.
    int addFollower(Ref<IFollowerUnit> follower);
    // The follower when he is one of them, else none.
    Ref<IFollowerUnit> peekFollower(Ref<IFollowerUnit> follower) const;
    void removeFollower(Ref<IFollowerUnit> follower);
    void clearFollowers();

    // How far the leader is from the newest point of the trail, in places of the file.
    float getMoveProgress(Vec3 currentPos) const;
    // For every frame, in this order.
    void updateMovementPath(Vec3 newPos, float deltaTime);
    void updateFollowerPositions(float deltaTime, float speed);

    // Where that place is now: on the trail, or to the right of the leader while the trail is too short.
    Vec3 getFollowerQueuePos(int idx, ILeaderUnit& lead) const;

private:
    float _moveProgress = 0;
    std::optional<std::vector<Vec3>> _movePath;  // the newest point first
};

struct FollowerUnitImplementation {
    Ref<ILeaderUnit> leader;
    int groupIdx = -1;

    void joinLeader(Ref<IFollowerUnit> follower, Ref<ILeaderUnit> targetLeader);
    void quitLeader(Ref<IFollowerUnit> self);
};

}
