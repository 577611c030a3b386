/*
 * With these marks 1250.5 is written 1.250,5 and a price ends in its sign.
 */
#pragma once
#include "core/text/localnumber.h"

namespace Tavik {

inline const NumberMarks GERMAN_NUMBERS{
    .decimal = ",", .group = ".", .percent = "\u00a0%", .price = "{0}\u00a0$"};

}
