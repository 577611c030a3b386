/*
 * Shares work out among processes and checks that the results of each index come back in its own
 * place, and that an exception thrown in one of them reaches the caller.
 */
#include "players/processes.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "basics/error.h"

namespace Tavik {

struct Sum {
    int index;
    float square;
};

TEST(Processes, EachWritesWhatItHasFoundOut) {
    auto notes = notesOfProcesses<Sum>(5, 2, [](int index) {
        // Index 3 gives three times {3, 9}, and index 0 gives nothing.
        return std::vector<Sum>(std::size_t(index), {index, float(index * index)});
    });
    ASSERT_EQ(notes.size(), 5u);
    EXPECT_TRUE(notes[0].empty());
    ASSERT_EQ(notes[3].size(), 3u);
    EXPECT_EQ(notes[3][2].square, 9);
}

TEST(Processes, AFailureIsToldWhenAllAreDone) {
    auto work = [](int index, std::FILE*) {
        if (index == 0) throw runtime::Exception("no luck");
    };
    EXPECT_THROW(inProcesses(2, 1, work), runtime::Exception);
}

}
