#pragma once

namespace Tavik {

void registerGameUI();  // the components of icons, cards and tooltips

}
