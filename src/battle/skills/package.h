/*
 * Declares the call that registers skill templates with the assets.
 */
#pragma once

namespace Tavik {

void registerSkills();

}
