#pragma once
// The binary form of game tables: a 32-bit count, then the records. A record is a byte that tells how many
// members follow, then these in the order of its `fields`, without names or gaps. A record with fewer members
// than the reader knows leaves the rest at 0 or empty; one with more fails the whole file.
#include <cstdint>
#include <span>
#include <vector>

#include "basics/fields.h"

namespace Tavik {

using Bytes = std::vector<std::uint8_t>;

class IBinarySerializer {
public:
    virtual ~IBinarySerializer() = default;

    // Damaged bytes throw, before anything large is allocated. Ptr and std::optional tell what is absent.
    template <class T> T deserialize(std::span<const std::uint8_t> bytes) const {
        T value{};
        read(runtime::typeOf<T>(), &value, bytes);
        return value;
    }
    template <class T> Bytes serialize(const T& value) const { return write(runtime::typeOf<T>(), &value); }

    // The same for a value that only its description tells about. False when the bytes say that it is absent.
    virtual bool read(const runtime::Type& type, void* at, std::span<const std::uint8_t> bytes) const = 0;
    virtual Bytes write(const runtime::Type& type, const void* at) const = 0;
};

class BinaryRecordSerializer : public IBinarySerializer {
public:
    bool read(const runtime::Type& type, void* at, std::span<const std::uint8_t> bytes) const override;
    Bytes write(const runtime::Type& type, const void* at) const override;
};

}
