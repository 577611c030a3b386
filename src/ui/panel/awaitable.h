#pragma once
// What all popups share that are opened with a request and answer through a future, whatever the types of the
// two. To write one, derive from a class of asyncpopup.h or queuepopup.h.
//
// What writing a request into the properties throws reaches the caller; a request that had to wait fails
// with it, and the next one has its turn.
#include "ui/panel/panel.h"

namespace Tavik {

class AwaitablePopup : public PopupPanelElement {
public:
    // Marks the showing of a request that had to wait.
    struct Param : StateParam {
        bool showingNextEnquiry = false;
    };

    // Fails the present request with "Forced Clean Up"; where others wait, the next one is shown.
    void hidePanel() override;

    ButtonElement closeButton;

protected:
    enum class Order { NewestFirst, OldestFirst };
    struct Enquiry {
        Callback<> write;  // puts the request into the properties
        Ptr<ZephEngine::FutureCore> promise;
    };
    static constexpr auto FORCED = "Forced Clean Up";

    explicit AwaitablePopup(Order order);

    virtual void onClickClose(const Sender& sender) = 0;
    virtual void cleanUp() {}  // comes first whenever a request is settled
    virtual void hideAndReject(const std::string& message);
    virtual void internalHidePanel();  // when no request is left
    // For popups that leave with an animation. False, and hidden at once, while there is no view to play it.
    bool leaveStack();

    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    int openEnquiryCount() const override;
    bool hasCurrentEnquiry() const { return bool(_current.promise); }

    template <class R> Future<R> open(Callback<> write) {
        Promise<R> answer;
        open({std::move(write), answer.core()});
        return answer.future();
    }
    // The answer comes last, so that who hears it may ask again at once.
    template <class R> void settle(R result) {
        if (auto promise = takeDown())
            static_cast<ZephEngine::FutureState<R>&>(*promise).resolve(std::move(result));
    }

private:
    void open(Enquiry enquiry);
    void show(Enquiry enquiry, Ptr<StateParam> param);
    bool tryShowNextEnquiry();
    Ptr<ZephEngine::FutureCore> takeDown();

    Order _order;
    Enquiry _current;
    std::vector<Enquiry> _waiting;  // the next one is the first
};

}
