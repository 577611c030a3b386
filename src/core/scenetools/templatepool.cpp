/*
 * Makes the one shared manager at first use and never destroys it.
 */
#include "core/scenetools/templatepool.h"

namespace ZephEngineBridge::asset {

TemplatePoolManager& TemplatePoolManager::instance() {
    static auto& manager = *new TemplatePoolManager;
    return manager;
}

}
