#pragma once
// Attack skills: the projectiles and hit areas that weapons, ultimates and monsters send out.
#include "data/battle/levels.h"
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(SkillOrbitType, std::uint8_t, None, Project, Point);

NAMED_ENUM(TransformationSpace, std::uint8_t, World, Local);

NAMED_ENUM(DirectionType, std::uint8_t, World, Local, Target, TargetAlways);

NAMED_ENUM(SkillEmitOrigin, std::uint8_t, Self, Target, HitTarget);

NAMED_ENUM(SkillEmitMode, std::uint8_t, None, Burst, Sequence, SequenceBurst);

// Flags; files write several of them as their sum.
NAMED_ENUM(RicochetType, std::uint8_t, None = 0, Bound = 1, Enemy = 2, Wall = 4);

// Flags: what makes a skill ready for its next cast.
enum class CoolDownRecoveryType : std::uint8_t { None = 0, ByTime = 1, ByHit = 2, ByPickUp = 4 };

enum class SubDeployerType : std::uint8_t { None, OnEmit, OnExpire, OnHit };

// An attack skill at one level. Times are seconds; lengths and speeds are table units, of which 3 make one
// unit of the world.
struct AttackSkillLevelInfo {
    std::int32_t level = 0;
    float damageMultiplier = 0;
    float castFrequency = 0;     // seconds from one cast to the next
    float castDelay = 0;         // from the cast to the first projectile
    float castProbability = 0;   // 1: every time
    std::int32_t emitCount = 0;  // projectiles in one cast; 0: it never casts
    float emitDelay = 0;         // between them, for SkillEmitMode::Sequence
    std::int32_t hitLimit = 0;   // hits of one projectile; 0: any number
    float hitCooldown = 0;       // for which its target is safe from this skill
    std::string hitBox;          // Circle(radius), Rect(width, height) or Cone(radius, angle)
    float lifetime = 0, projectileSpeed = 0;
    float travelDistance = 0;  // 0: as far as its lifetime takes it
    float emitRange = 0;       // how far from the origin a projectile appears
    float coneAngle = 0;       // degrees over which the projectiles of a cast spread
    bool emitRandom = false;   // anywhere in the cone, not in even steps
    SkillOrbitType orbitType{};
    TransformationSpace positionSpace{};
    DirectionType directionSpace{};
    SkillEmitOrigin emitOrigin{};
    SkillEmitMode emitMode{};
    RicochetType ricochet{};
    float knockBackRange = 0;
    SkillLevelPair subEmitter_OnEmit, subEmitter_OnExpire, subEmitter_OnHit;  // cast at these moments
    std::string templatePath;       // empty: one that suits the hit box
    NullableString combatEffects;   // not read
    bool dismissOnUpgrade = false;  // its projectiles vanish when the weapon gets better

    // The skill for that moment. Throws ArgumentOutOfRangeException for None and what is no type.
    const SkillLevelPair& getSubEmitterByType(SubDeployerType type) const;
    void fields(FieldList& f);
};

struct AttackSkillInfo : ConfigInfo<std::string, AttackSkillInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/AttackSkillInfo";
    LocalizationKey displayName;
    std::string skillId;
    List<AttackSkillLevelInfo> levelInfo;

    const AttackSkillLevelInfo& getLevelInfo(int level) const { return levelAt(levelInfo, level); }
    int getMaxLevel() const { return static_cast<int>(levelInfo.size()); }

    const std::string& _key() const { return skillId; }
    void fields(FieldList& f) { f("displayName", displayName)("skillId", skillId)("levelInfo", levelInfo); }
};

}
