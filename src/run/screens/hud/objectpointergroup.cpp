/*
 * Gathers the places of treasures, anvils and bosses in each late frame and matches them with
 * three lists of arrows. The lists grow and shrink with the number of targets; arrows taken out go
 * to a pool that all three share, and the template is used only when it is empty. An arrow belongs
 * to no target: it takes the one at its index, and its place is worked out anew.
 */
#include "run/screens/hud/objectpointergroup.h"

#include "battle/drops/dropitemfactory.h"
#include "battle/stats/lifecomponents.h"
#include "battle/team/characterunit.h"
#include "run/dungeonscenemanager.h"
#include "run/screens/runningbattle.h"
#include "run/stage/bossfightcontroller.h"
#include "ui/lists/pools.h"

namespace Tavik {

// Fills the caller's list and returns it, so one list can serve several searches. The result holds
// until the next search clears it.
static const List<Vec2>& findDrops(PickupItemType type, List<Vec2>& places) {
    places.clear();
    for (auto& item : DropItemFactory::instance().getItemListByType(type))
        places.push_back(item->transform().at());
    return places;
}

static const List<Vec2>& findBosses(List<Vec2>& places) {
    places.clear();
    for (UnitEntity boss : DungeonSceneManager::instance()->bossFightController().bossMonsters)
        if (boss.isValid())
            if (auto body = UnitBodyComponentData::of(boss)) places.push_back(body->transform().at());
    return places;
}

void DungeonObjectPointerGroup::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("subUITemplate", subUITemplate);
}

void DungeonObjectPointerGroup::onCreated() { UIResourceManager::instance().register_(subUITemplate, *this); }

void DungeonObjectPointerGroup::onDestroyed() {
    // The manager may be gone first when everything is torn down, and is not asked for then.
    if (UIResourceManager::hasInstance()) UIResourceManager::instance().unregister(subUITemplate, *this);
}

void DungeonObjectPointerGroup::onLateFrame() {
    auto player = DungeonPlayerController::instance();
    // Without a character the arrows stay as the last frame left them.
    if (!player || !player->currentCharacter()) return;
    _playerPos = player->currentCharacter()->transform().at();
    updatePointer(_boxPointerList, findDrops(PickupItemType::Treasure, _targets), "box");
    updatePointer(_anvilPointerList, findDrops(PickupItemType::Anvil, _targets), "anvil");
    updatePointer(_monsterPointerList, findBosses(_targets), "monster");
}

void DungeonObjectPointerGroup::updatePointer(Pointers& pointerList, const List<Vec2>& targetPosList,
                                              std::string_view iconName) {
    while (pointerList.size() < targetPosList.size()) addPointerToList(pointerList, iconName);
    while (pointerList.size() > targetPosList.size()) recyclePointer(pointerList, pointerList.back());
    for (std::size_t i = 0; i < pointerList.size(); ++i)
        pointerList[i]->updatePointer(_playerPos, targetPosList[i]);
}

void DungeonObjectPointerGroup::addPointerToList(Pointers& list, std::string_view iconName) {
    Ref<DungeonObjectPointer> pointer = getIdlePointer();
    // An idle arrow may come from another list and still wear its icon.
    pointer->setIcon(iconName);
    pointer->object().setParent(&object(), false);
    pointer->object().setActive(true);
    list.push_back(pointer);
}

// The pointer is taken by value because updatePointer passes pointerList.back(), an element that
// the erase destroys; a reference to it would dangle.
void DungeonObjectPointerGroup::recyclePointer(Pointers& list, Ref<DungeonObjectPointer> pointer) {
    std::erase(list, pointer);
    pointer->object().setActive(false);
    _idlePointers.push_back(pointer);
}

Ref<DungeonObjectPointer> DungeonObjectPointerGroup::getIdlePointer() {
    if (_idlePointers.empty())
        return UIResourceManager::instance().getInstance(subUITemplate)->get<DungeonObjectPointer>();
    Ref<DungeonObjectPointer> pointer = _idlePointers.back();
    _idlePointers.pop_back();
    return pointer;
}

}
