/*
 * Plays a store whose open purchases live in the preferences, so that they outlast the run. A sale
 * is written there first, then delivered to the listener, and removed once it is confirmed. What
 * is still open is delivered again after the next successful start. `initialize` must come before
 * `buy`, as it sets the listener that gets the answers.
 */
#include "platform/services/outside/storesdk.h"

#include <random>
#include <sstream>

#include "platform/services/outside/servicelog.h"
#include "runtime/store/preferences.h"

namespace Tavik {

namespace {

using runtime::Preferences;
using OpenPurchases = OrderedMap<std::string, std::string>;  // the product of each transaction

// Reads pairs parted by white space, one to a line, so neither id may contain a space. An empty
// text gives an empty map, and a last id without a partner is left out.
OpenPurchases loadOpenPurchases() {
    OpenPurchases open;
    std::istringstream lines(Preferences::get().text(StoreSdk::OPEN_PURCHASES_KEY));
    for (std::string transactionId, productId; lines >> transactionId >> productId;)
        open.set(transactionId, productId);
    return open;
}

void storeOpenPurchases(const OpenPurchases& open) {
    std::string lines;
    for (auto [transactionId, productId] : open) lines += transactionId + " " + productId + "\n";
    Preferences::get().setText(StoreSdk::OPEN_PURCHASES_KEY, lines);
    Preferences::get().save();
}

std::string newTransactionId() {
    std::random_device chance;
    return formatText("local.{0}.{1}", chance(), chance());
}

// The error is copied at the request, so changing the setting afterwards does not affect an answer
// that is under way.
template <class T> Future<T> reviewAnswer(T value, std::string error) {
    Promise<T> promise;
    NextFrame::execute([=] { error.empty() ? promise.resolve(value) : promise.reject(error); }, 1);
    return promise.future();
}

}

StoreSdk& StoreSdk::instance() {
    static auto& instance = *new StoreSdk;
    return instance;
}

void StoreSdk::answerLater(Callback<> answer) const {
    UnscaledFrameTimeScheduler::Shared().addTask(behaviour.answerSeconds, std::move(answer));
}

void StoreSdk::initialize(const List<StoreListing>& listings, IStoreListener& listener) {
    ServiceLog::add("store: initialize");
    _listener = &listener;
    for (auto& [id, type, titleKey, price] : listings)
        _products.set(id, {id, true, StoreProduct::Metadata{titleKey, "USD", price}});
    answerLater([this] {
        // Read when the answer is due, not at the call. After a failed start nothing is delivered,
        // and open purchases stay in the preferences.
        if (behaviour.startFailure)
            return _listener->onInitializeFailed(*behaviour.startFailure, "The store is closed.");
        // The listener hears of the start before it is handed purchases of earlier runs.
        _listener->onInitialized();
        deliverOpenPurchases();
    });
}

void StoreSdk::buy(const std::string& id) {
    ServiceLog::add("store: buy " + id);
    auto* listed = product(id);
    // A product that is not listed still gets a record with its id, so that the listener can tell
    // which purchase failed. Its failure is ProductUnavailable, whatever `behaviour.failure` says.
    auto wanted = listed ? *listed : StoreProduct{id};
    auto failure = listed ? behaviour.failure : StoreFailureReason::ProductUnavailable;
    if (failure) return answerLater([=, this] { _listener->onPurchaseFailed(wanted, *failure); });
    (askPlayer ? askPlayer(wanted) : futures::sTrue()).onComplete([=, this](auto& choice) {
        // Both a refusal and an exception while asking count as cancelled by the player. That is
        // reported through the overload with the message, other failures through the one with the
        // bare reason.
        if (!choice.hasException() && choice.value()) return sell(wanted);
        StoreFailure cancelled{id, StoreFailureReason::UserCancelled, "The player has cancelled."};
        answerLater([=, this] { _listener->onPurchaseFailed(wanted, cancelled); });
    });
}

void StoreSdk::sell(StoreProduct product) {
    ServiceLog::add("store: sold " + product.id);
    product.transactionId = newTransactionId();
    // The purchase is recorded before it is delivered. If the run ends in between, the next start
    // finds it.
    auto open = loadOpenPurchases();
    open.set(product.transactionId, product.id);
    storeOpenPurchases(open);
    if (!behaviour.deliversAtNextStart) answerLater([this, product] { deliver(product); });
}

void StoreSdk::deliver(const StoreProduct& product) {
    // A pending purchase stays open until the game confirms it. If the run ends before that, the
    // listener gets the same transaction id again at the next start.
    if (_listener->processPurchase(product) == IStoreListener::Processing::COMPLETE)
        confirmPendingPurchase(product);
}

void StoreSdk::deliverOpenPurchases() {
    // The loop runs over its own copy, since each confirmation rewrites the stored list.
    auto open = loadOpenPurchases();
    for (auto [transactionId, productId] : open) {
        auto* listed = product(productId);
        // A purchase whose product is not listed now is passed over but stays open, for a start
        // that lists it again.
        if (!listed) continue;
        auto bought = *listed;
        bought.transactionId = transactionId;
        deliver(bought);
    }
}

void StoreSdk::confirmPendingPurchase(const StoreProduct& product) {
    ServiceLog::add("store: confirm " + product.id);
    auto open = loadOpenPurchases();
    open.remove(product.transactionId);
    storeOpenPurchases(open);
}

Future<ReviewSdk::ReviewInfo> ReviewSdk::requestReviewFlow() {
    ServiceLog::add("review: request");
    return reviewAnswer(ReviewInfo(), requestError);
}

Future<bool> ReviewSdk::launchReviewFlow(const ReviewInfo&) {
    ServiceLog::add("review: launch");
    return reviewAnswer(true, launchError);
}

}
