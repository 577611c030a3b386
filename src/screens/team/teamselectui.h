#pragma once
// The upper part of the team page and of the team editor: the members, their totals, and the main character
// by name and at full length. A panel derives from it; its view is UI/MainBase/Team/UpperArea.
#include "reactive/clearbag.h"
#include "screens/team/teamview.h"

namespace Tavik {

// The name and the level of the main character.
struct CharacterCardInfoUI : UIElement {
    CharacterCardInfoUI(Parent parent = {}, std::string_view path = {});
    void setName(std::string_view name) { setProperty("nameText", name); }
    void setLevel(int level, int maxLevel);
};

class ITeamSelectUI {
public:
    TeamCharacterViewUI& teamCharacterView() { return teamCharacters; }
    IVoEvent<int>& changeTeamPageClickedEvent() { return _changeTeamPageClickedEvent; }  // -1 or 1
    IVoEvent<int>& teamMemberClickedEvent() { return _teamMemberClickedEvent; }          // the position

    void setMainCharacter(const CharacterRecord& record, const UnitTeamStatInfo& teamStatInfo);
    void setSupportCharacter(const List<CharacterRecord>& supports, const UnitTeamStatInfo& teamStatInfo) {
        teamCharacters.setSupportCharacter(supports, teamStatInfo);
    }
    void setTotalAttack(float value);
    void setTotalHp(float value);

    SpriteElement standDraw;
    UIElement upperArea;
    TeamCharacterViewUI teamCharacters{upperArea, "teamCharacters"};
    ButtonElement prevTeamPageButton{upperArea, "prevTeamPageButton"};
    ButtonElement nextTeamPageButton{upperArea, "nextTeamPageButton"};
    CharacterCardInfoUI characterInfo{upperArea, "characterInfo"};
    TextElement teamAttack{upperArea, "teamAttack"}, teamHp{upperArea, "teamHp"};

protected:
    ITeamSelectUI(UIElement& panel, std::string_view standDrawPath);
    ~ITeamSelectUI() = default;

    VoClearBag _clearEvents;
    VoEvent<int>& _changeTeamPageClickedEvent = *VoEventExtension::createWithBag<int>(_clearEvents);
    VoEvent<int>& _teamMemberClickedEvent = *VoEventExtension::createWithBag<int>(_clearEvents);

private:
    void drawAtFullLength(const CharacterCardInfo& card);

    FutureControl<Ptr<Sprite>> _drawing{this};
    Registration _memberClicks;
};

}
