// Starts a test with the same luck every time, so that a failure comes again. GTEST_RANDOM_SEED names another.
#include <gmock/gmock.h>

#include "runtime/random.h"

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    runtime::Random::seed(GTEST_FLAG_GET(random_seed));
    return RUN_ALL_TESTS();
}
