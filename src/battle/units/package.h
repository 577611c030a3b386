/*
 * Declares the call that registers the crowd body as a component type.
 */
#pragma once

namespace Tavik {

void registerUnits();

}
