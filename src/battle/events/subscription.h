#pragma once
// The handle of a subscriber, and a bag for several of them. Like every Registration it ends with its last
// copy, and fits into a RegistrationGroup.
#include "basics/names.h"
#include "core/lists/freelistcore.h"

namespace Tavik {

// The handlers of one key.
using HandlerHolder = FreeListCore<Listener>;

class [[nodiscard("the handler ends with its subscription: keep it")]] Subscription : public Registration {
public:
    Subscription() = default;
    Subscription(Ptr<HandlerHolder> holder, Listener handler);

    // Like `unregister`, but throws ObjectDisposedException when it has ended already.
    void Dispose() const;

private:
    struct Body;
    explicit Subscription(const std::shared_ptr<Body>& body);

    std::weak_ptr<Body> _state;
};

// Ends what it holds in the order in which it was added.
class CompositeDisposable {
public:
    // A bag that is disposed ends the newcomer at once. An empty handle throws ArgumentNullException.
    void add(Registration item);
    void operator+=(Registration item) { add(std::move(item)); }
    // A second call does nothing.
    void Dispose();

private:
    List<Registration> _items;
    bool _disposed = false;
};

namespace DisposableExtensions {
// Throws ArgumentNullException without a bag.
void addTo(Registration disposable, CompositeDisposable* compositeDisposable);
}

}
