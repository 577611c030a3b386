// What the end of a battle takes from its systems.
#include "battle/drops/dropitemfactory.h"
#include "battle/drops/dropitemsystem.h"
#include "battle/drops/livefield.h"
#include "battle/equipment/equipmentsystem.h"
#include "battle/systems/buffsystem.h"
#include "battle/systems/unitsystemmanager.h"

using namespace Tavik;

namespace {

// Opens a field before each test. reset() clears one system by its type and leaves the battle
// running, so its effect can be watched on its own.
struct SystemsAfterAReset : LiveField {
    SystemsAfterAReset() { open(); }
    template <class System> static void reset() { UnitSystemManager::instance().find<System>()->reset(); }
};

TEST_F(SystemsAfterAReset, ForgetBuffsButLetThemHold) {
    // Read before the buff, as the expected value is twice this one: PercentAdd of 1 means speed *
    // (1 + 1).
    float speed = stats().MoveSpeed;
    BuffSystem::createBuffRequest(UnitStat::PropertyType::MoveSpeed,
                                  UnitStat::Modifier::ApplyType::PercentAdd, 1, 0.5f, hero(), hero());
    reset<BuffSystem>();
    // Twice the buff's time of 0.5. The speed stays doubled because after the reset the system no
    // longer counts that time down.
    Battlefield::pass(1);
    EXPECT_FLOAT_EQ(stats().MoveSpeed, 2 * speed);
}

TEST_F(SystemsAfterAReset, HaveTakenInWhatLayOnTheGround) {
    auto& factory = DropItemFactory::instance();
    auto coin = factory.createDropItem("coin", *PickupsInfo::manager().get("coin"));
    reset<DropItemSystem>();
    EXPECT_TRUE(coin->inPool());
    EXPECT_TRUE(factory.getItemListByType(PickupItemType::Gold).empty());
}

TEST_F(SystemsAfterAReset, CarryOutNoRequestFromBefore) {
    auto weapon = [](const char* id) {
        return makePtr<CharacterEquipmentState>(EquipmentType::Weapon, id, 1, -1);
    };
    // A request only waits in a queue until its system runs, so the reset before the next frame
    // discards it. The second request shows that the system still works afterwards.
    CharacterEquipmentSystem::createAddRequest(weapon("weapon_fire"), hero());
    reset<CharacterEquipmentSystem>();
    CharacterEquipmentSystem::createAddRequest(weapon("weapon_frost"), hero());
    Battlefield::frames(2);
    auto& weapons = *field->lead().weaponControlComp;
    EXPECT_FALSE(weapons.getRuntimeWeapon("weapon_fire"));
    EXPECT_TRUE(weapons.getRuntimeWeapon("weapon_frost"));
}

}
