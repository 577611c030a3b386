/*
 * Offers its own object to the selection in every frame.
 */
#include "runtime/canvas/keys.h"

#include "runtime/canvas/selection.h"

namespace runtime {

void FirstChoice::onFrame() { Selection::offer(object()); }

}
