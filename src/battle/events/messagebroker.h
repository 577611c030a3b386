#pragma once
// A channel on which messages go out under a key, to all who have subscribed to that key, before `publish`
// returns. For one thread.
//
//   listening += channel.subscribe(Key::Die, [this](const UnitEntityEvent& event) { ... });
//
// Handlers are called in the order of their slots, and a newcomer gets the lowest free one. A handler may
// publish, subscribe and unsubscribe; who has left is not called any more. What a handler throws ends the
// round and reaches the publisher.
#include <unordered_map>

#include "battle/events/subscription.h"

namespace Tavik {

template <class TMessage> struct IMessageHandler {
    virtual ~IMessageHandler() = default;
    virtual void handle(const TMessage& message) = 0;
};

// Stands before a handler, and hands the message on by calling `next`, or doesn't.
template <class TMessage> struct MessageHandlerFilter {
    using Handler = Callback<TMessage>;
    virtual ~MessageHandlerFilter() = default;
    // The lowest runs first; of equal ones the one that was given last.
    virtual int order() const { return 0; }
    virtual void handle(const TMessage& message, const Handler& next) = 0;
};
template <class TMessage> using MessageFilters = List<Ptr<MessageHandlerFilter<TMessage>>>;

// A handler inside of its filters.
template <class TMessage> class FilterAttachedMessageHandler final : public IMessageHandler<TMessage> {
public:
    FilterAttachedMessageHandler(Callback<TMessage> body, MessageFilters<TMessage> filters) : _handler(body) {
        std::stable_sort(filters.begin(), filters.end(),
                         [](auto& a, auto& b) { return a->order() > b->order(); });
        for (auto& filter : filters)
            _handler = [filter, next = _handler](const TMessage& message) { filter->handle(message, next); };
    }
    void handle(const TMessage& message) override { _handler(message); }

private:
    Callback<TMessage> _handler;
};

struct FilterAttachedMessageHandlerFactory {
    // Without any filters, the handler itself.
    template <class TMessage>
    static Callback<TMessage> createMessageHandler(Callback<TMessage> handler,
                                                   MessageFilters<TMessage> filters) {
        if (filters.empty()) return handler;
        auto filtered = makePtr<FilterAttachedMessageHandler<TMessage>>(handler, std::move(filters));
        return [filtered](const TMessage& message) { filtered->handle(message); };
    }
};

// What listeners see of a channel.
template <class TKey, class TMessage> class ISubscriber {
public:
    using Action = Callback<TMessage>;
    virtual ~ISubscriber() = default;

    // Throws ObjectDisposedException when the channel is disposed.
    virtual Subscription subscribe(TKey key, Action handler) = 0;
    Subscription subscribe(TKey key, Action handler, MessageFilters<TMessage> filters) {
        return subscribe(key, FilterAttachedMessageHandlerFactory::createMessageHandler(handler, filters));
    }
    Subscription subscribe(TKey key, Ptr<IMessageHandler<TMessage>> handler,
                           MessageFilters<TMessage> filters = {}) {
        return subscribe(
            key, [handler](const TMessage& message) { handler->handle(message); }, filters);
    }
};

template <class TKey, class TMessage> class MessageBrokerCore {
public:
    void publish(TKey key, const TMessage& message) const {
        auto found = _handlersGroup.find(key);
        if (found == _handlersGroup.end()) return;
        typename Callback<TMessage>::Args args(message);
        auto handlers = found->second->asSpan();  // outlives the broker, should a handler end that
        for (int slot = 0; slot < handlers.size(); ++slot)
            if (Listener handler = handlers[slot]) handler.call(&args);
    }

    Subscription subscribe(TKey key, Callback<TMessage> handler) {
        if (_isDisposed) throw ObjectDisposedException("MessageBroker");
        auto& holder = _handlersGroup[key];
        if (!holder) holder = makePtr<HandlerHolder>();
        return {holder, std::move(handler)};
    }

    // From the next message on nobody is called any more.
    void Dispose() {
        _isDisposed = true;
        _handlersGroup.clear();
    }

private:
    std::unordered_map<TKey, Ptr<HandlerHolder>> _handlersGroup;
    bool _isDisposed = false;
};

template <class TKey, class TMessage> class MessageBroker final : public ISubscriber<TKey, TMessage> {
public:
    using Core = MessageBrokerCore<TKey, TMessage>;
    MessageBroker() : _core(makePtr<Core>()) {}
    // Two brokers on one core are one channel.
    explicit MessageBroker(Ptr<Core> core) : _core(std::move(core)) {}

    void publish(TKey key, const TMessage& message) const {
        if (_core) _core->publish(key, message);
    }
    using ISubscriber<TKey, TMessage>::subscribe;
    Subscription subscribe(TKey key, Callback<TMessage> handler) override {
        return _core->subscribe(key, std::move(handler));
    }
    void dispose() { _core->Dispose(); }

private:
    Ptr<Core> _core;
};

namespace SubscriberExtensions {
template <class TKey, class TMessage>
Subscription subscribe(ISubscriber<TKey, TMessage>& subscriber, std::type_identity_t<TKey> key,
                       typename ISubscriber<TKey, TMessage>::Action handler,
                       std::type_identity_t<MessageFilters<TMessage>> filters = {}) {
    return subscriber.subscribe(key, std::move(handler), std::move(filters));
}
}

}
