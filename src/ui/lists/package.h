/*
 * Declares the one call that registers the component types for lists.
 */
#pragma once

namespace Tavik {

void registerLists();

}
