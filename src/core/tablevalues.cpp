/*
 * Looks up a block's texts and hands them out by reference, without copying.
 */
#include "core/tablevalues.h"

namespace ZephEngine {

const std::string& PropertyBlock::getString(std::string_view key) const {
    if (auto* found = find(key)) return *found;
    LogUtil::logError("property key not found: " + std::string(key));
    // Static, since the reference outlives the call.
    static const std::string NONE;
    return NONE;
}

}
