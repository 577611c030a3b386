#pragma once
// A running battle without a stage and without screens, for tests and tools: the game's tables and files, a
// world with its systems, the clock, a camera that follows the lead, and a team that is built from records.
//
//   Battlefield field({.lead = Battlefield::hero("character_24"),
//                      .supports = {Battlefield::hero("character_1")}});
//   field.steer({1, 0});
//   field.pass(2);
//   EXPECT_GT(field.lead().position().x, 5);
//
// One at a time; after its end the next can begin.
#include "battle/entities/unitworld.h"
#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "battle/team/unitteam.h"
#include "data/records/gearrecord.h"
#include "runtime/draw/camera.h"

namespace Tavik {

class Battlefield {
public:
    static constexpr float FRAME = 1.0f / 64;  // exact as a float, so that sums of frames are too
    static constexpr float CAMERA_SIZE = 10;   // as in the game: 64 pixels to the unit

    static CharacterRecord hero(const std::string& cardId, int level = 1, int grade = 10);
    struct Setup {
        CharacterRecord lead = hero("character_22");
        List<CharacterRecord> supports = {};  // they wait until they are called in
        List<GearRecord> gear = {};
        std::uint64_t seed = 1;
    };

    // The files, the tables and a new player's save, for who needs them before there is a battle. Once is
    // enough.
    static void loadGame();
    // After that, and once. Without them the battle is silent.
    static void loadSounds();

    // The battle has started, and its first frame is yet to come: that one hands out the weapons.
    explicit Battlefield(const Setup& setup);
    Battlefield() : Battlefield(Setup{}) {}
    Battlefield(const Battlefield&) = delete;
    ~Battlefield();

    UnitWorld world;
    Ptr<UnitTeam> team;
    Ref<Camera> camera;

    CharacterUnit& lead() const;
    CharacterStatComponentData& leadStats() const {
        return lead().entity.getRef<CharacterStatComponentData>();
    }

    // ---- What a player does. It counts from the next frame.

    // Pushes the stick; zero lets go of it.
    static void steer(Vec2 direction);
    // The next support that waits.
    UnitTeam::CharacterInstance callInSupport();
    // Takes the main weapon of a hero to that level, or with EVO_LEVEL to its final form.
    static void setWeaponLevel(UnitEntity hero, int level);
    // For the team and all its active heroes.
    void setSupplyLevel(const std::string& supplyId, int level);

    // ---- Time and pictures

    static void frames(int count = 1);
    static void pass(float seconds);
    // The grass of the orchard, in place of a plain colour.
    void layGround();

private:
    void buildTeam(const Setup& setup);

    Ref<SceneObject> _root;
};

}
