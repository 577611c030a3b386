#pragma once
// Something that takes several frames, such as a load or a request. It ends on the main thread.
#include <memory>
#include <vector>

#include "basics/callback.h"
#include "basics/registration.h"

namespace runtime {

class Operation {
public:
    virtual ~Operation() = default;
    bool isDone() const { return _done; }
    virtual float progress() const { return _done ? 1 : 0; }

    // Calls back once when the operation is done; at once when it is done already. The handle takes it back.
    Registration onCompleted(Callback<> callback);

protected:
    // Tells the listeners; only the first call counts. What one of them throws is logged.
    void complete();

private:
    struct Listener;
    std::vector<std::weak_ptr<Listener>> _listeners;
    bool _done = false;
};

}
