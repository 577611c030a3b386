/*
 * Turns a failed store of the preferences into an exception, and answers a refused write with one
 * message until a write succeeds or the player tries again.
 */
#include "mainbase/save/refusedsave.h"

#include "mainbase/services/mainbasescreens.h"
#include "runtime/store/preferences.h"

namespace Tavik {

void storeEntries() {
    if (!runtime::Preferences::get().save()) throw SaveRefusedException();
}

void playOnIfRefused(const Callback<>& write) {
    static bool isTold = false;
    try {
        write();
        isTold = false;
    } catch (const SaveRefusedException&) {
        if (isTold) return;
        // A false answer leaves the flag down, so the next refusal asks again.
        isTold = MainBaseScreens::current().tellOfRefusedSave([] {
            isTold = false;
            playOnIfRefused(storeEntries);
        });
    }
}

}
