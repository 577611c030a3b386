#include "ui/panel/awaitable.h"

namespace Tavik {

AwaitablePopup::AwaitablePopup(Order order) : _order(order) {
    // Spliced, so that a dialog may show the same button in a further place.
    closeButton.spliceInto(*this, "closeButton");
    closeButton.setLeftClick([this](const Sender& sender) { onClickClose(sender); });
}

void AwaitablePopup::open(Enquiry enquiry) {
    if (hasCurrentEnquiry()) {
        if (_order == Order::OldestFirst) return _waiting.push_back(std::move(enquiry));
        _waiting.insert(_waiting.begin(), _current);
    }
    try {
        show(std::move(enquiry), nullptr);
    } catch (...) {
        tryShowNextEnquiry();  // the one that was interrupted for this
        throw;
    }
}

void AwaitablePopup::show(Enquiry enquiry, Ptr<StateParam> param) {
    _current = enquiry;
    try {
        enquiry.write();  // which may settle it at once
    } catch (...) {
        if (_current.promise == enquiry.promise) _current = {};
        throw;
    }
    if (_current.promise == enquiry.promise) showPanel(std::move(param));
}

bool AwaitablePopup::tryShowNextEnquiry() {
    while (!_waiting.empty()) {
        Enquiry next = std::move(_waiting.front());
        _waiting.erase(_waiting.begin());
        auto param = makePtr<Param>();
        param->showingNextEnquiry = true;
        try {
            show(next, param);
            return true;
        } catch (...) {
            next.promise->reject(std::current_exception());
            if (hasCurrentEnquiry()) return true;  // who heard of it has asked again
        }
    }
    return false;
}

void AwaitablePopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    auto* param = dynamic_cast<Param*>(stateParam.get());
    bool isOpenAlready = param && param->showingNextEnquiry && isOnStack();
    if (!isOpenAlready) PopupPanelElement::onPanelShown(stateParam, prevState);
}

// Shows the next request or hides, and gives the promise of the one that was shown, if any.
Ptr<ZephEngine::FutureCore> AwaitablePopup::takeDown() {
    cleanUp();
    Enquiry taken = std::exchange(_current, {});
    if (!tryShowNextEnquiry()) internalHidePanel();
    return taken.promise;
}

void AwaitablePopup::hideAndReject(const std::string& message) {
    if (auto promise = takeDown()) promise->reject(makeError(Exception(message)));
}

void AwaitablePopup::hidePanel() { hideAndReject(FORCED); }

bool AwaitablePopup::leaveStack() {
    if (isOnStack()) popSelf();
    if (!hasView()) setEnabled(false);
    return hasView();
}

void AwaitablePopup::internalHidePanel() { PopupPanelElement::hidePanel(); }

int AwaitablePopup::openEnquiryCount() const {
    return static_cast<int>(_waiting.size()) + hasCurrentEnquiry();
}

}
