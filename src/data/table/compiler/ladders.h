#pragma once
// Rows that grow by a rule need not be written one by one. A row with a range in place of a whole number
// stands for a row each, and its other cells tell how they grow:
//
//   {"level": "1 .. 100", "cost": "50 +25", "paid": "total cost"}
//
//   "1 .. 100"    "10, 20 .. 70"    the range
//   "50 +25"      "2 -0.1"          50, 75, 100 and so on
//   "100 *1.1"                      100, 110, 121
//   "1, 1, 2, 2, 3"                 a value for each row
//   "total cost"                    what the cells `cost`, which must stand before, add up to so far
//
// Texts hold the same in braces, or the name of the field with the range: "arrow;{level}", "{10 +5}%". Where
// the row has no number to count by, any other name will do: {"step": "1 .. 5", "key": "boots_{step}"}.
// Words for each row stand between bars: "Arrow{ | Strong | Final}". A text may write its numbers with a
// decimal comma: "{0,5 +0,1} Sekunden".
#include "basics/json.h"

namespace Tavik {

// The list with all rows written out, also those of lists inside of rows. Throws FormatException, with
// `where` and the path to the cell, for what is no rule.
runtime::Json writeOutLadders(const runtime::Type& list, const runtime::Json& rows, const std::string& where);

}
