#pragma once
// What the services ask of the main menu, answered by its real screens.

namespace Tavik {

void installMenuScreens();

}
