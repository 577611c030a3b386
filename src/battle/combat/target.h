#pragma once
// Whatever a hit can reach, and what it answers. Targets are components: hold them by Ref.
#include "runtime/names.h"

namespace Tavik {

struct TargetingStats;

// What came of a hit; several may hold at once.
enum class TargetHitFlag : std::uint16_t {
    Invalid = 0,     // the target is no more, or nothing applied
    Invincible = 1,  // it is still safe from this very request
    Damaged = 2,
    LethalHit = 4,
    DeadBeforeHit = 8,
    Healed = 16,
    Stunned = 32,
    Slowed = 64,
    KnockedBack = 128,
    Burned = 256,
    Frozen = 512,
    InstantKilled = 1024,
    Poisoned = 2048,
};
constexpr TargetHitFlag operator|(TargetHitFlag a, TargetHitFlag b) { return TargetHitFlag(int(a) | int(b)); }
constexpr TargetHitFlag operator&(TargetHitFlag a, TargetHitFlag b) { return TargetHitFlag(int(a) & int(b)); }

class ITarget {
public:
    virtual ~ITarget() = default;
    virtual bool isValid() const = 0;
    virtual Vec2 targetingPosition() const = 0;  // the point to aim at
    virtual TargetHitFlag takeEffect(const TargetingStats& request) = 0;
};

class ITargetSceneObject : public ITarget {
public:
    virtual SceneObject& targetObject() const = 0;
};

// Where a shot goes.
struct TargetInfo {
    Ref<ITarget> target;  // may be none
    float angle = 0;      // degrees from +x, anticlockwise

    Vec2 getAngleVector() const { return Vec2::fromAngle(angle); }
};

inline namespace ITargetExtension {

inline Vec2 directionTo(const ITarget& target, Vec2 other) { return other - target.targetingPosition(); }
constexpr bool hasValue(TargetHitFlag flags) { return flags != TargetHitFlag::Invalid; }
constexpr bool hasFlag(TargetHitFlag flags, TargetHitFlag flag) { return (flags & flag) == flag; }
constexpr bool hasAnyFlag(TargetHitFlag flags, TargetHitFlag flag) { return hasValue(flags & flag); }
constexpr void setFlagRef(TargetHitFlag& flags, TargetHitFlag flag) { flags = flags | flag; }

}

}
