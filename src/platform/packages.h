#pragma once
// The asset kinds and components that this folder brings; see runtime/packages.h.

namespace Tavik {

void registerPlatform();

}
