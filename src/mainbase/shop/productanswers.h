#pragma once
// What the services answer when the rules of products ask about the player and the store.
#include "data/rewards/shop/productqueries.h"

namespace Tavik {

Ptr<const ProductQueries> makeProductAnswers();

}
