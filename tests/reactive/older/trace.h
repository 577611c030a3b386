#pragma once
// Notes what the engine's lists and maps tell.
#include <gtest/gtest.h>

#include "reactive/older/events.h"

using namespace ZephEngine;
using namespace ZephEngine::observable;
using runtime::LogCapture;

namespace {

using Trace = std::vector<std::string>;

// Notes each event of a container as "+key value", "-key value" or "key old>new".
template <class K, class V>
Registration note(Trace& trace, ChangeEvents<K, V>& source, const std::string& name = {}) {
    return ChangeEventsExtension::register_(
        source, [&trace, name](auto& k, auto& v) { trace.push_back(name + formatText("+{0} {1}", k, v)); },
        [&trace, name](auto& k, auto& v) { trace.push_back(name + formatText("-{0} {1}", k, v)); },
        [&trace, name](auto& k, auto& v, auto& old) {
            trace.push_back(name + formatText("{0} {1}>{2}", k, old, v));
        });
}

const auto fail = [] { throw Exception("a listener failed"); };

std::size_t failuresOf(auto write) {
    try {
        write();
    } catch (const EventFireException& e) {
        return e.exceptions.size();
    }
    return 0;
}

}
