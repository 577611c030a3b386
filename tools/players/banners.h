#pragma once
// Banners that the game's own table does not have, for a started Game.
#include "data/rewards/gachainfo.h"

namespace Tavik::Banners {

// Lets that banner of the table end then.
inline void limit(const VoGachaInfo& banner, DateTime end) {
    const_cast<VoGachaInfo&>(banner).conditions = formatText("DateTime(1,{0})", end.unixMilliseconds());
}

// A copy of a banner, changed, behind the others of its display group. It can be looked at, but not drawn
// from.
inline void addBeside(const VoGachaInfo& model, const std::function<void(VoGachaInfo&)>& change) {
    auto banner = makePtr<VoGachaInfo>(model);
    change(*banner);
    auto& group = VoGachaInfo::manager().getGachaListByDisplayGroup(model.displayGroup);
    const_cast<VoGachaInfo::Manager::Banners&>(group).push_back(banner);
}

}
