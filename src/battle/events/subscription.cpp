/*
 * Ties a handler's slot in a key's list to the life of a handle. The handler is added on
 * construction and leaves on `Dispose`, on `unregister`, or with the shared body. The bag gathers
 * such handles and ends them together.
 */
#include "battle/events/subscription.h"

namespace Tavik {

struct Subscription::Body : runtime::RegistrationBody {
    Ptr<HandlerHolder> holder;  // none: it has ended
    int key;

    Body(Ptr<HandlerHolder> handlers, Listener handler)
        : holder(std::move(handlers)), key(holder->add(std::move(handler))) {}
    ~Body() override { Body::unregister(); }
    void unregister() override {
        // Emptied before the removal, so that a second end removes nothing: by then the slot may
        // belong to another handler.
        if (auto handlers = std::exchange(holder, nullptr)) handlers->remove(key);
    }
};

Subscription::Subscription(Ptr<HandlerHolder> holder, Listener handler)
    : Subscription(std::make_shared<Body>(std::move(holder), std::move(handler))) {}

Subscription::Subscription(const std::shared_ptr<Body>& body) : Registration(body), _state(body) {}

void Subscription::Dispose() const {
    auto body = _state.lock();
    if (!body || !body->holder) throw ObjectDisposedException("Subscription");
    body->unregister();
}

void CompositeDisposable::add(Registration item) {
    if (!item) throw ArgumentNullException("item");
    if (_disposed)
        item.unregister();
    else
        _items.push_back(std::move(item));
}

void CompositeDisposable::Dispose() {
    // Set first, and the list taken out, so that an item added while the others end doesn't
    // disturb the loop.
    _disposed = true;
    for (const Registration& item : std::exchange(_items, {})) item.unregister();
}

void DisposableExtensions::addTo(Registration disposable, CompositeDisposable* compositeDisposable) {
    if (!compositeDisposable) throw ArgumentNullException("compositeDisposable");
    compositeDisposable->add(std::move(disposable));
}

}
