#pragma once

namespace Tavik {

// The heroes, and the stick that steers them.
void registerTeam();

}
