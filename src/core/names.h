/*
 * Lists the core's types, templates and namespaces once, in a macro, and expands it inside
 * ZephGameEngine and Tavik, so that code there can write ObjectPool or Scheduler without a
 * qualifier. The includes come first because a using declaration can name only what is already
 * declared. Some names are declared here by hand, which spares whoever includes this the headers
 * that define them. A new core name needs its header or a declaration above the macro, and then an
 * entry in it.
 */
#pragma once
// The everyday names of the core, brought into the namespaces of the game. A clash is an error here, at once.
#include "core/bits.h"
#include "core/dispatch.h"
#include "core/events/relay.h"
#include "core/events/smartevent.h"
#include "core/futures/control.h"
#include "core/futures/futures.h"
#include "core/lists/bidictionary.h"
#include "core/lists/listextension.h"
#include "core/pair.h"
#include "core/pools/collectionpools.h"
#include "core/pools/objectpool.h"
#include "core/rounding.h"
#include "core/schedule/scheduler.h"
#include "core/schedule/timergate.h"
#include "core/tablevalues.h"
#include "core/text/localizationkey.h"
#include "core/text/stringextension.h"
#include "core/time/live.h"
#include "core/time/mainthreadexecutor.h"
#include "core/time/nextframe.h"
#include "core/time/schedulers.h"
#include "core/time/synchronizedtime.h"
#include "runtime/names.h"

// Names only. Their headers: core/scenetools/, core/time/gameclock.h and asyncoperations.h.
namespace ZephEngineBridge {
// A using declaration needs no more than this. Code that creates one of these, calls its methods
// or derives from it must include the defining header too; pointers and references do without. If
// a type moves to another namespace, its line must move along, or it declares a second, unrelated
// type that is never defined.
class EngineClock;
class GameClock;
class GUIDebug;
class PooledObjectMarker;
class RoutineExecutor;
class SimpleRecyclable;
struct IGameClock;
// The parameter list must match the definition: a second template parameter added there has to be
// added here as well.
template <class> class ComponentPool;
template <class> class TemplatePool;
template <class> class TemplatePoolCollection;
namespace AssetReferenceExtension {}
namespace AsyncOperationExtension {}
namespace AsyncOperationHandleExtension {}
namespace RectExtension {}
}

// A macro, because using declarations and aliases have to be written out in each namespace that
// wants them. The aliases also show what a header adds to their namespace later, which is why
// empty namespaces are enough above; `using ZephEngineBridge::live` takes in only the overloads
// declared so far. Each line but the last ends in a backslash, and a line comment in between would
// swallow the rest.
#define USE_CORE                                                                                        \
    using ZephEngine::CtorObjectPool, ZephEngine::IMonitoredPoolObject, ZephEngine::IObjectPool,        \
        ZephEngine::IPoolObject, ZephEngine::ListPool, ZephEngine::ObjectPool, ZephEngine::Queue,       \
        ZephEngine::QueuePool, ZephEngine::StringBuilderPool, ZephEngine::ThreadSafeObjectPool;         \
    using ZephEngine::Event, ZephEngine::EventFireException, ZephEngine::Relay, ZephEngine::SmartEvent; \
    using ZephEngine::Future, ZephEngine::FutureAbortedException, ZephEngine::FutureControl,            \
        ZephEngine::Promise, ZephEngine::PromiseLogging, ZephEngine::Validation;                        \
    using ZephEngine::Heap, ZephEngine::IScheduler, ZephEngine::ISchedulerTask, ZephEngine::Scheduler,  \
        ZephEngine::TaskCancelAction, ZephEngine::TimerGate;                                            \
    namespace futures = ZephEngine::futures;                                                            \
    using ZephEngineBridge::ComponentPool, ZephEngineBridge::PooledObjectMarker,                        \
        ZephEngineBridge::SimpleRecyclable, ZephEngineBridge::TemplatePool,                             \
        ZephEngineBridge::TemplatePoolCollection;                                                       \
    using ZephEngineBridge::DateTimeScheduler, ZephEngineBridge::EngineTimeScheduler,                   \
        ZephEngineBridge::FrameNumberScheduler, ZephEngineBridge::FrameRow,                             \
        ZephEngineBridge::FrameTimeScheduler, ZephEngineBridge::LateFrameScheduler,                     \
        ZephEngineBridge::NextFrame, ZephEngineBridge::SynchronizedScheduler,                           \
        ZephEngineBridge::UnscaledFrameTimeScheduler;                                                   \
    using ZephEngineBridge::EngineClock, ZephEngineBridge::GameClock, ZephEngineBridge::GUIDebug,       \
        ZephEngineBridge::IGameClock, ZephEngineBridge::MainThreadExecutor,                             \
        ZephEngineBridge::RoutineExecutor, ZephEngineBridge::SynchronizedTime;                          \
    using ZephEngineBridge::live;                                                                       \
    namespace AssetReferenceExtension = ZephEngineBridge::AssetReferenceExtension;                      \
    namespace AsyncOperationExtension = ZephEngineBridge::AsyncOperationExtension;                      \
    namespace AsyncOperationHandleExtension = ZephEngineBridge::AsyncOperationHandleExtension;          \
    namespace RectExtension = ZephEngineBridge::RectExtension;                                          \
    using ZephEngine::BiDictionary, ZephEngine::Pair;                                                   \
    using ZephEngine::InlineList, ZephEngine::LocalizationImageUrl, ZephEngine::LocalizationKey,        \
        ZephEngine::NewLineList, ZephEngine::PropertyBlock, ZephEngine::StringIntPair;                  \
    namespace ActionExtension = ZephEngine::ActionExtension;                                            \
    namespace EnumerableExtension = ZephEngine::EnumerableExtension;                                    \
    namespace ListExtension = ZephEngine::ListExtension;                                                \
    namespace MathExtension = ZephEngine::MathExtension;                                                \
    namespace StringExtensionMethods = ZephEngine::StringExtensionMethods;                              \
    namespace UnsafeEnumExtension = ZephEngineBridge::UnsafeEnumExtension;                              \
    namespace ZephMath = ZephEngine::ZephMath;

namespace ZephGameEngine {
USE_CORE
}
namespace Tavik {
// StackPool has no entry in the macro, since collectionpools.h declares it in this namespace
// already.
USE_CORE
}
#undef USE_CORE
