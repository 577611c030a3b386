/*
 * Returns a new string made from ASSETS on each call.
 */
#include "support/gameassets.h"

std::string gameAssets() { return ASSETS; }
