#pragma once

namespace Tavik {

void registerFlow();  // the kind of file that holds the settings

}
