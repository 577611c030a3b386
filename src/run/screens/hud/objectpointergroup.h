#pragma once
// Keeps an arrow for each chest, anvil and boss of the battle. Its box is the edge along which they move.
#include "battle/battlerow.h"
#include "run/screens/hud/objectpointer.h"

namespace Tavik {

class DungeonObjectPointerGroup : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = BattleRow::Screens;  // after the camera has moved
    using Pointers = List<Ref<DungeonObjectPointer>>;

    Ref<SceneObject> subUITemplate;
    void fields(FieldList& f);

    void onCreated() override;
    void onLateFrame() override;
    void onDestroyed() override;

    // One arrow of the list for each target, in their order. Those that are left over become idle.
    void updatePointer(Pointers& pointerList, const List<Vec2>& targetPosList, std::string_view iconName);
    void addPointerToList(Pointers& list, std::string_view iconName);
    void recyclePointer(Pointers& list, Ref<DungeonObjectPointer> pointer);

private:
    Ref<DungeonObjectPointer> getIdlePointer();

    Pointers _boxPointerList, _anvilPointerList, _monsterPointerList, _idlePointers;
    Vec2 _playerPos;
    List<Vec2> _targets;  // only kept for its memory
};

}
