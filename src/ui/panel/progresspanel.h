#pragma once
// The base of the loading panels: their bar follows a future.
#include "ui/panel/panel.h"

namespace Tavik {

class ProgressPanel : public UIPanelElement {
public:
    ~ProgressPanel() override { _nextLook.dispatch(); }

    // Shows its progress now and in each frame until it is complete, which does not move the bar. Only the
    // newest future is followed.
    template <class A> void monitorProgress(const Future<A>& future) { follow(future.core()); }

protected:
    virtual void showProgress(float progress) = 0;

private:
    void follow(const Ptr<ZephEngine::FutureCore>& future) {
        _nextLook.dispatch();
        if (future->isCompleted()) return;
        showProgress(future->progress());
        _nextLook = NextFrame::execute([this, future] { follow(future); }, 1);
    }

    TaskCancelAction _nextLook;
};

// One that counts its showings, and so stays until the last of several waits is over. It must outlive them.
class WaitingPanel : public ProgressPanel {
public:
    // Each call needs one of hidePanel.
    virtual void showPanel(bool showLoadingBar) = 0;

    template <class A> void showWhileWaiting(const Future<A>& future) {
        if (future.isCompleted()) return;
        showPanel(false);
        future.onComplete([this](const Validation<A>&) { hidePanel(); });
    }
};

}
