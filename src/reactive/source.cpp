/*
 * Merges failures into one flat list, nested events' included, and throws them together at the
 * end.
 */
#include "reactive/source.h"

namespace ZephEngine::observable {

void Failures::addCurrent() {
    try {
        // Rethrown to tell its type; with no exception being handled, this ends the program.
        throw;
    } catch (const EventFireException& known) {  // its event has logged it
        _all.insert(_all.end(), known.exceptions.begin(), known.exceptions.end());
    } catch (...) {
        LogUtil::logException(std::current_exception());
        _all.push_back(std::current_exception());
    }
}

void Failures::finish() {
    if (!_all.empty()) throw EventFireException(std::move(_all));
}

}
