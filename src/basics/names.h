/*
 * Makes the shared vocabulary of the runtime usable without its prefix in four namespaces. One
 * macro holds the list of using-declarations, is expanded once in each namespace and is then
 * undefined, so that it does not reach the files that include this one. Code in namespaces nested
 * inside these four finds the names as well.
 */
#pragma once
// The everyday names of the basics, brought into the namespaces of the game. A clash is an error here, at
// once.
#include "basics/callback.h"
#include "basics/datetime.h"
#include "basics/fields.h"
#include "basics/log.h"
#include "basics/orderedmap.h"
#include "basics/ptr.h"
#include "basics/registration.h"
#include "basics/scopeguard.h"
#include "basics/text.h"

// A using-declaration, unlike a using-directive, makes the name a member of the namespace, which
// is why a different type declared there under the same name does not compile. For a function it
// brings in the overloads declared so far, so the includes have to come first. Each line but the
// last needs its backslash.
#define USE_BASICS                                                                                          \
    using runtime::Callback, runtime::List, runtime::LogUtil, runtime::makePtr, runtime::castPtr,           \
        runtime::OrderedMap, runtime::Ptr, runtime::Registration, runtime::RegistrationGroup,               \
        runtime::ScopeGuard;                                                                                \
    using runtime::DateTime, runtime::DayOfWeek, runtime::TimeSpan;                                         \
    using runtime::enumName, runtime::enumParse, runtime::enumDefined, runtime::nameTable;                  \
    using runtime::formatNumber, runtime::formatText, runtime::parseNumber, runtime::toText,                \
        runtime::typeName;                                                                                  \
    using runtime::equalsIgnoringCase, runtime::joinText, runtime::lowerText, runtime::splitText,           \
        runtime::trimText;                                                                                  \
    using runtime::FieldList, runtime::Listener, runtime::makeError, runtime::messageOf;                    \
    using runtime::compareDefault, runtime::DefaultEquals, runtime::DefaultHash;                            \
    using runtime::ArgumentException, runtime::ArgumentNullException, runtime::ArgumentOutOfRangeException, \
        runtime::Exception, runtime::FormatException, runtime::IndexOutOfRangeException,                    \
        runtime::InvalidCastException, runtime::InvalidOperationException, runtime::KeyNotFoundException,   \
        runtime::NotSupportedException, runtime::NullReferenceException, runtime::ObjectDisposedException,  \
        runtime::OperationCanceledException, runtime::OverflowException, runtime::SerializationException;

namespace ZephEngine {
USE_BASICS
}
namespace ZephEngineBridge {
USE_BASICS
}
namespace ZephGameEngine {
USE_BASICS
}
namespace Tavik {
USE_BASICS
}
#undef USE_BASICS
