/*
 * Declares the call that makes dynamic skills available to teams.
 */
#pragma once

namespace Tavik {

void registerDynamicSkills();

}
