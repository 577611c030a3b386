#pragma once
// Who goes into battle, and with which gear: the keys of their records.
#include "mainbase/save/parts/rows.h"
#include "reactive/property.h"

namespace Tavik {

class TeamData {
public:
    static constexpr int SUPPORT_SLOTS = 13, GEAR_SLOTS = 5;
    // None for a slot that was never filled, empty for one that was emptied.
    using Key = std::optional<std::string>;

    explicit TeamData(int index = 0) : index(index) {}
    explicit TeamData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    const std::int32_t index = 0;  // not saved
    std::int32_t version() const { return _version; }

    IReadOnlyReactiveProperty<Key>& mainCharKeyProperty() { return _characterKey; }
    void setMainCharacterKey(const Key& key);

    const List<Key>& supportCharacterKeys() const { return _supportCharacterKeys; }
    IVoEvent<List<Key>>& supportCharKeyChangedEvent() { return _onSupportCharacterIdChanged; }
    Key getSupportCharacterKey(int supIdx) const;  // empty beyond the list
    // The list grows as needed. Does nothing for a slot that cannot exist.
    void setSupportCharacter(int supIdx, Key key, bool fireEvent);

    // A slot for each GearType; an empty key for none.
    ReactiveCollection<std::string> gears{List<std::string>(GEAR_SLOTS)};
    void setGear(int gearInfoType, std::string value) { gears.set(gearInfoType, std::move(value)); }

private:
    StringReactiveProperty _characterKey;
    List<Key> _supportCharacterKeys;
    std::int32_t _version = 0;
    VoEvent<List<Key>> _onSupportCharacterIdChanged;
};

}
