/*
 * Declares the one call that registers the design tools' components.
 */
#pragma once

namespace Tavik {

void registerDesignTools();

}
