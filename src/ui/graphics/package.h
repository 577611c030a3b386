#pragma once

namespace Tavik {

void registerGraphicBinders();  // states, pictures, bars, places

}
