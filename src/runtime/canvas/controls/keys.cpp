/*
 * Offers its object to the Selection in each frame; Selection::offer decides whether it is taken.
 */
#include "runtime/canvas/controls/keys.h"

#include "runtime/canvas/controls/selection.h"

namespace runtime {

void FirstChoice::onFrame() { Selection::offer(object()); }

}
