#pragma once
// For callbacks that may come when their owner is gone; they do nothing then:
//
//   NextFrame::execute(live(this, [this] { layOut(); }), 1);
//   asset.onSuccess(live(this, [this](const Ptr<Sprite>& sprite) { show(sprite); }));
//
// The owner is a scene object or component, or is held by a Ptr and inherits std::enable_shared_from_this.
#include "runtime/names.h"
#include "runtime/ref.h"

namespace ZephEngineBridge {

template <class Owner, class F> auto live(Owner* owner, F action) {
    if constexpr (std::is_base_of_v<runtime::Object, Owner>)
        return [owner = Ref<Owner>(owner), action = std::move(action)](const auto&... values) mutable {
            if (owner) action(values...);
        };
    else
        return [owner = owner->weak_from_this(), action = std::move(action)](const auto&... values) mutable {
            if (auto pinned = owner.lock()) action(values...);
        };
}

}
