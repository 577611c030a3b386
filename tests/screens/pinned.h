#pragma once
// For tests that rest on the shape of a row, which a designer may change any day: they say it themselves.
//
//   pinned(ChapterInfo::manager().get(2)).stages.clear();
#include "data/table/infomanager.h"

namespace Tavik {

template <class Row> Row& pinned(const Info<Row>& row) { return const_cast<Row&>(*row); }

}
