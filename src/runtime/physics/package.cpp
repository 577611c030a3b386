/*
 * Registers the four physics component types with ComponentTypes in a single call.
 */
#include "runtime/assets/componenttypes.h"
#include "runtime/packages.h"
#include "runtime/physics/physics.h"

namespace runtime {

void registerPhysics() { ComponentTypes::add<RigidBody, CircleCollider, BoxCollider, PolygonCollider>(); }

}
