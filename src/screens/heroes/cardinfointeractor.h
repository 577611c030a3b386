#pragma once
// Opens the card of one of the player's heroes, keeps it in step with him and the wallet, and raises him when
// its buttons are pressed.
//
//   MainBaseUIRouter::characterCardInfo().openPanel(hero, stateId).onComplete(...);
#include "core/names.h"
#include "flow/gamestateid.h"
#include "screens/heroes/cardview.h"

namespace Tavik {

class CharacterCardInfoFsPopup;
struct CurrencyRecord;

class CharacterCardInfoInteractor {
public:
    // False when the card has gone, or has been opened anew. For an empty record nothing opens.
    Future<bool> openPanel(const CharacterRecord& cardRecord, const GameStateID& currentState);
    Future<bool> future() const { return _closed.future(); }

    void activate();
    void setRecordToView();
    void reset();

    void handleCurrencyChanged(const CurrencyRecord& data);
    void handleLevelUp();
    void handleLevelUpToMax();
    void handleLimitBreak();

private:
    void comeBackFromMerging();

    CharacterCardInfoFsPopup* _view = nullptr;
    const GameStateID* _currentState = nullptr;
    CharacterRecord _characterRecord;
    Promise<bool> _closed;
    RegistrationGroup _registrations;
};

}
