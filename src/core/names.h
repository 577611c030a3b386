#pragma once
// The everyday names of the core, brought into the namespace of the game. A clash is an error here, at once.
#include "basics/names.h"
#include "core/bidictionary.h"
#include "core/bits.h"
#include "core/dispatch.h"
#include "core/events/relay.h"
#include "core/events/smartevent.h"
#include "core/futures/control.h"
#include "core/futures/futures.h"
#include "core/listextension.h"
#include "core/localizationkey.h"
#include "core/pair.h"
#include "core/pools/collectionpools.h"
#include "core/pools/objectpool.h"
#include "core/rounding.h"
#include "core/schedule/scheduler.h"
#include "core/schedule/timergate.h"
#include "core/stringextension.h"
#include "core/tablevalues.h"

namespace Tavik {

using ZephEngine::CtorObjectPool, ZephEngine::IMonitoredPoolObject, ZephEngine::IObjectPool,
    ZephEngine::IPoolObject, ZephEngine::ListPool, ZephEngine::ObjectPool, ZephEngine::Queue,
    ZephEngine::QueuePool, ZephEngine::StringBuilderPool, ZephEngine::ThreadSafeObjectPool;
using ZephEngine::Event, ZephEngine::EventFireException, ZephEngine::Relay, ZephEngine::SmartEvent;
using ZephEngine::Future, ZephEngine::FutureAbortedException, ZephEngine::FutureControl, ZephEngine::Promise,
    ZephEngine::PromiseLogging, ZephEngine::Validation;
using ZephEngine::Heap, ZephEngine::IScheduler, ZephEngine::ISchedulerTask, ZephEngine::Scheduler,
    ZephEngine::TaskCancelAction, ZephEngine::TimerGate;
namespace futures = ZephEngine::futures;

using ZephEngine::BiDictionary, ZephEngine::Pair;
using ZephEngine::InlineList, ZephEngine::LocalizationImageUrl, ZephEngine::LocalizationKey,
    ZephEngine::NewLineList, ZephEngine::PropertyBlock, ZephEngine::StringIntPair;
namespace ActionExtension = ZephEngine::ActionExtension;
namespace EnumerableExtension = ZephEngine::EnumerableExtension;
namespace ListExtension = ZephEngine::ListExtension;
namespace MathExtension = ZephEngine::MathExtension;
namespace StringExtensionMethods = ZephEngine::StringExtensionMethods;
namespace UnsafeEnumExtension = ZephEngineBridge::UnsafeEnumExtension;
namespace ZephMath = ZephEngine::ZephMath;

}
