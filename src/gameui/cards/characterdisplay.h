#pragma once
// A character's portrait on a card, UI/Parts/CharacterCard. It is unseen until its picture has come.
//
//   card.resetView();
//   card.setRecord(character);
//   card.setCharacterCardInfo(*CharacterCardInfo::manager().get(character.cardId));
//
// Who sets the callback "seenCallback" on it hears when the view gets a record that is not marked as seen.
#include "data/records/characterrecord.h"
#include "data/roster/characters/charactercardinfo.h"
#include "ui/element/displays.h"
#include "ui/element/states.h"

namespace Tavik {

class CharacterDisplayUIElement : public CanvasGroupElement {
public:
    CharacterDisplayUIElement(Parent parent = {}, std::string_view path = {});
    void resetView();

    // Keeps its card, level and grade.
    void setRecord(const CharacterRecord& record);
    const CharacterRecord& record() const { return _characterRecord; }
    void setGrade(int grade) { setProperty("setGrade", grade); }
    void setLevel(int level) { setProperty("setLevel", level); }  // below 1: none

    // Name, rarity and type; and the portrait when it has loaded.
    void setCharacterCardInfo(const CharacterCardInfo& info);
    void setName(std::string_view name) { setProperty("name", name.empty() ? "LOADING..." : name); }
    void setRarity(const std::string& value);
    void setType(CharacterCardType cardType, CharacterUltimateType ultType);

    // A picture that is missing is tinted magenta.
    void setIcon(const std::string& iconSpriteName);
    void setIcon(const Ptr<Sprite>& icon);
    void clearIcon() { characterIcon.setEnabled(false); }

    void setNew(bool value) { newTag.setEnabled(value); }
    void disableTagIcon() { setNew(false); }

    SpriteElement characterIcon{*this, "characterIcon"};
    StateControlElement<std::string> typePart{*this, "typePart"}, typeIcon{typePart, "typeIcon"};
    StateControlElement<CharacterUltimateType> ultPart{*this, "ultPart"};
    UIElement rarityControl{*this, "rarityControl"}, newTag{*this, "newTag"};

private:
    void publish(const CharacterRecord& record);
    void revealIcon(bool hasPicture);

    CharacterRecord _characterRecord;
    FutureControl<Ptr<Sprite>> _portrait{this};
};

}
