#pragma once
// Builds a text in a buffer that is used again and again: the thread's own scratch buffer, which one builder
// at a time can have, or one from a pool.
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Tavik {

class VoStringBuilder {
public:
    // With `disposeImmediately` it takes the scratch buffer; throws InvalidOperationException when another
    // builder of this thread still has it.
    explicit VoStringBuilder(bool disposeImmediately);
    ~VoStringBuilder() { Dispose(); }
    VoStringBuilder(const VoStringBuilder&) = delete;
    VoStringBuilder& operator=(const VoStringBuilder&) = delete;

    void append(std::string_view text);
    void appendLine(std::string_view text = {});

    // For a formatter that writes by itself: room for at least `sizeHint` characters, and how many it used.
    std::span<char> GetSpan(std::size_t sizeHint = 0);
    void Advance(std::size_t count) { _index += count; }

    // Throws ArgumentOutOfRangeException when Advance went beyond the room there was.
    std::string toText() const;

    // Gives the buffer back; the builder is empty then and of no more use.
    void Dispose();

private:
    std::vector<char> _buffer;
    std::size_t _index = 0;
    bool _disposeImmediately;
};

}
