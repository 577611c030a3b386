/*
 * Makes the tree component, its five basic tasks and the files ending in .behaviour.json known to
 * the runtime.
 */
#include "runtime/assets/componenttypes.h"
#include "runtime/behaviour/behaviourtree.h"
#include "runtime/behaviour/composites.h"
#include "runtime/packages.h"

namespace runtime {

void registerBehaviour() {
    ComponentTypes::add<BehaviourTree>();
    TaskTypes::add<Sequence, Selector, Repeat, Parallel, Pause>();
    Assets::addKind<Behaviour>(".behaviour.json", Behaviour::read);
}

}
