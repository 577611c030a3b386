/*
 * Holds the one shared ProductQueries; setCurrent must run before current() and may replace it
 * later.
 */
#include "data/rewards/shop/productqueries.h"

namespace Tavik {

static Ptr<const ProductQueries>& installed() {
    // Never deleted, so it outlives other statics.
    static auto& queries = *new Ptr<const ProductQueries>;
    return queries;
}

const ProductQueries& ProductQueries::current() {
    if (!installed()) throw InvalidOperationException("ProductQueries is asked before anybody answers it.");
    return *installed();
}

void ProductQueries::setCurrent(Ptr<const ProductQueries> queries) { installed() = std::move(queries); }

}
