/*
 * Declares the call that registers the unit animation components and their motion files.
 */
#pragma once

namespace Tavik {

void registerPresentation();

}
