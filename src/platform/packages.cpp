#include "platform/packages.h"

#include "platform/assets/textfontsettings.h"
#include "platform/audio/audiotriggers.h"
#include "platform/audio/engineaudiosystem.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerPlatform() {
    runtime::ComponentTypes::add<EngineAudioSystem, EngineAudioChannel, VoEnableAudioTrigger>();
    runtime::Assets::addRecord<TavikAudioLibrary>(".sounds.json");
    runtime::Assets::addRecord<TextFontSettings>(".fonts.json");
}

}
