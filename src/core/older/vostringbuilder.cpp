/*
 * Writes text into a borrowed buffer and moves to a larger one when room runs out. The constructor
 * takes the thread's scratch buffer or rents from the shared pool, GetSpan makes room, and Dispose
 * gives the buffer back. A buffer's size alone tells giveBack where it belongs, so buffers must
 * never be resized while they are lent.
 */
#include "core/older/vostringbuilder.h"

#include <algorithm>
#include <mutex>

#include "basics/names.h"

namespace Tavik {

namespace {

using Buffer = std::vector<char>;
constexpr std::size_t SCRATCH_SIZE = 31111;  // no buffer of the pool has this size
constexpr std::size_t POOLED_SIZE = 32768;

thread_local Buffer scratchBuffer;
thread_local bool scratchBufferInUse = false;

struct Pool {
    std::mutex lock;
    std::vector<Buffer> free;
};
Pool& pool() {
    static auto* all = new Pool;
    return *all;
}

Buffer rent(std::size_t size) {
    std::lock_guard hold(pool().lock);
    auto& free = pool().free;
    // Takes the first that fits, not the smallest, so a small request may get a very large buffer.
    auto fits = std::find_if(free.begin(), free.end(), [&](auto& buffer) { return buffer.size() >= size; });
    if (fits == free.end()) return Buffer(std::max(size, POOLED_SIZE));
    Buffer found = std::move(*fits);
    free.erase(fits);
    return found;
}

void giveBack(Buffer buffer) {
    if (buffer.size() == SCRATCH_SIZE) {
        scratchBuffer = std::move(buffer);
    } else if (!buffer.empty()) {
        std::lock_guard hold(pool().lock);
        pool().free.push_back(std::move(buffer));
    }
}

}

VoStringBuilder::VoStringBuilder(bool disposeImmediately) : _disposeImmediately(disposeImmediately) {
    if (!disposeImmediately) {
        _buffer = rent(POOLED_SIZE);
        return;
    }
    if (scratchBufferInUse) throw InvalidOperationException("NestedStringBuilderCreation: VoStringBuilder");
    // The move below leaves the thread's buffer without memory, and it stays so if the builder
    // outgrew it and another thread disposed of it; this restores the full size.
    scratchBuffer.resize(SCRATCH_SIZE);
    _buffer = std::move(scratchBuffer);
    scratchBufferInUse = true;
}

std::span<char> VoStringBuilder::GetSpan(std::size_t sizeHint) {
    if (_buffer.size() < _index + sizeHint) {
        // At least doubles: a full scratch buffer of 31111 asks for 62222. The old one goes back
        // at once, but the scratch buffer counts as in use until Dispose.
        Buffer larger = rent(std::max(2 * _buffer.size(), _index + sizeHint));
        std::copy(_buffer.begin(), _buffer.end(), larger.begin());
        giveBack(std::exchange(_buffer, std::move(larger)));
    }
    return std::span(_buffer).subspan(_index);
}

void VoStringBuilder::append(std::string_view text) {
    std::copy(text.begin(), text.end(), GetSpan(text.size()).begin());
    _index += text.size();
}

void VoStringBuilder::appendLine(std::string_view text) {
    append(text);
    append("\n");
}

std::string VoStringBuilder::toText() const {
    if (_index > _buffer.size()) throw ArgumentOutOfRangeException("count");
    return {_buffer.data(), _index};
}

void VoStringBuilder::Dispose() {
    giveBack(std::exchange(_buffer, {}));
    _index = 0;
    // The exchange lets only the first Dispose clear the flag; the destructor's later call must
    // not clear it for a builder that has taken the buffer since.
    if (std::exchange(_disposeImmediately, false)) scratchBufferInUse = false;
}

}
