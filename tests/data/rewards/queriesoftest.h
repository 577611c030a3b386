#pragma once
// The answers of services that rules ask, as a test wants them. They are gone when it ends.
#include "data/rewards/productqueries.h"

namespace Tavik {

struct QueriesOfTest {
    QueriesOfTest() { ProductQueries::current() = {}; }
    ~QueriesOfTest() { ProductQueries::current() = {}; }
    ProductQueries* operator->() const { return &ProductQueries::current(); }
};

}
