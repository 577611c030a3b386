/*
 * Makes the one collection of pools kept by reference id, at first use.
 */
#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

TemplatePoolCollection<std::string>& GuidTemplatePoolManager::pools() {
    static auto& pools = *new TemplatePoolCollection<std::string>;
    return pools;
}

}
