#pragma once
// The settings popup at work: it shows the player's options, and each change counts at once.

namespace Tavik {

void openSettings();

}
