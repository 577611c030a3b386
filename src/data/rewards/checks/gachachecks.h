#pragma once
// Every banner can be paid, and gives only what its page can show.
#include "data/rewards/checks/shopchecks.h"

namespace Tavik::RewardChecks {

void checkBanners(TableReport& report, const Catalogue& catalogue);

}
