#pragma once
// The everyday names of the core, brought into the namespace of the game. A clash is an error here, at once.
#include "basics/names.h"
#include "core/futures/control.h"
#include "core/futures/futures.h"
#include "core/schedule/scheduler.h"
#include "core/schedule/timergate.h"

namespace Tavik {

using ZephEngine::Future, ZephEngine::FutureAbortedException, ZephEngine::FutureControl, ZephEngine::Promise,
    ZephEngine::PromiseLogging, ZephEngine::Validation;
using ZephEngine::Heap, ZephEngine::IScheduler, ZephEngine::ISchedulerTask, ZephEngine::Scheduler,
    ZephEngine::TaskCancelAction, ZephEngine::TimerGate;
namespace futures = ZephEngine::futures;

}
