/*
 * Ties a task that repeats each second to a registration handle, so that ending or dropping the
 * handle cancels the task.
 */
#include "screens/parts/everysecond.h"

#include "mainbase/services/mainbaseservices.h"
#include "ui/panel/panel.h"

namespace Tavik {

namespace {

// A handle that is ended and then destroyed calls dispatch from both places.
struct Ticking final : runtime::RegistrationBody {
    ~Ticking() override { task.dispatch(); }
    void unregister() override { task.dispatch(); }

    TaskCancelAction task;
};

}

Registration everySecond(Callback<> action) {
    auto ticking = std::make_shared<Ticking>();
    ticking->task = DateTimeScheduler::Shared().addRepeatingTask(0, 1, [action] {
        if (MainBaseServices::areRegistered()) action();  // they leave for a run a moment before the page
    });
    return Registration(ticking);
}

}
