/*
 * Checks a text builder that starts on a scratch buffer, of which a thread has one, or on a pooled
 * one. Text is appended directly, or written into the span from GetSpan and then counted in with
 * Advance.
 */
#include "core/older/vostringbuilder.h"

#include <gtest/gtest.h>

#include <thread>

#include "basics/names.h"

using namespace Tavik;

TEST(VoStringBuilder, GrowsBeyondItsScratchBuffer) {
    VoStringBuilder builder(true);
    EXPECT_EQ(builder.toText(), "");
    builder.append("ab");
    builder.appendLine("c");
    auto room = builder.GetSpan(40000);
    ASSERT_GE(room.size(), 40000u);
    // The room must be filled before Advance makes it part of the text.
    std::fill_n(room.begin(), 40000, 'x');
    builder.Advance(40000);
    builder.appendLine();
    EXPECT_EQ(builder.toText(), "abc\n" + std::string(40000, 'x') + "\n");

    // Advancing too far is not reported here but by toText.
    builder.Advance(1'000'000);
    EXPECT_THROW(builder.toText(), ArgumentOutOfRangeException);
    builder.Dispose();
    EXPECT_EQ(builder.toText(), "");
}

TEST(VoStringBuilder, OneScratchBuilderAThread) {
    {
        VoStringBuilder first(true), pooled(false);
        EXPECT_GE(pooled.GetSpan().size(), 32768u);
        EXPECT_THROW(VoStringBuilder(true), InvalidOperationException);
        // Another thread has its own buffer. An exception in there would end the whole program.
        std::thread([] { VoStringBuilder(true).append("other"); }).join();
        first.append("still mine");
        EXPECT_EQ(first.toText(), "still mine");
    }
    EXPECT_EQ(VoStringBuilder(true).GetSpan().size(), 31111u);
}
