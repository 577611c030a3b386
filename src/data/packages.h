#pragma once

namespace Tavik {

void registerData();  // the kinds of files that tables name

}
