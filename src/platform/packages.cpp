/*
 * Makes the audio components known by type, and ties the endings .sounds.json and .fonts.json to
 * the records for audio libraries and font settings.
 */
#include "platform/packages.h"

#include "platform/assets/textfontsettings.h"
#include "platform/audio/audiotriggers.h"
#include "platform/audio/engineaudiosystem.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/names.h"

namespace Tavik {

void registerPlatform() {
    ComponentTypes::add<EngineAudioSystem, EngineAudioChannel, VoEnableAudioTrigger>();
    Assets::addRecord<TavikAudioLibrary>(".sounds.json");
    Assets::addRecord<TextFontSettings>(".fonts.json");
}

}
