/*
 * Turns values into bytes and back, led by a runtime::Type description instead of code for each
 * table. RecordReader and RecordWriter go through a type in the same order: types with a Cell use
 * its functions, the others go by kind, and containers and records call value() again for their
 * parts. The bytes name neither types nor members, so a change to one side needs the same change
 * on the other. Each read reports whether the value was there, which an optional one level up
 * turns into empty or filled.
 */
#include "data/table/sources/binaryrecordserializer.h"

#include <algorithm>

#include "core/decimal.h"
#include "core/names.h"
#include "data/table/nullablestring.h"
#include "data/table/skilllevelpair.h"
#include "data/table/sources/bytestream.h"

namespace Tavik {

using runtime::Field;
using runtime::Kind;
using runtime::Type;
using runtime::typeOf;

namespace {

// The count shares its byte with the mark for an absent record, so the writer refuses a record of
// more than 249 members.
constexpr std::uint8_t ABSENT_RECORD = 255, LONGEST_RECORD = 249;

// How many members follow, or -1 for an absent record.
int readHeader(ByteReader& in, std::string_view name, std::size_t known) {
    auto members = in.number<std::uint8_t>();
    if (members == ABSENT_RECORD) return -1;
    // Fewer members are fine, the rest keep their defaults. Surplus ones cannot be skipped,
    // because the bytes do not tell how long a member is.
    if (members > known)
        throw SerializationException(
            formatText("{0} property count is {1} but binary's header maked as {2}, can't deserialize about "
                       "versioning.",
                       name, known, members));
    return members;
}

// Types with bytes of their own. Reading tells whether a value was there.
struct Cell {
    // Compared by address in cellOf, so it has to point to the very description that typeOf
    // returns.
    const Type* type;
    bool (*read)(ByteReader& in, void* at);
    void (*write)(ByteWriter& out, const void* at);
};

bool readNullableString(ByteReader& in, void* at) {
    int members = readHeader(in, "NullableString", 1);
    // An absent text inside a present record gives an empty cell, yet still counts as there; only
    // the header byte 255 makes the whole value absent.
    if (members > 0) *static_cast<NullableString*>(at) = in.text().value_or("");
    return members >= 0;
}
void writeNullableString(ByteWriter& out, const void* at) {
    auto& cell = *static_cast<const NullableString*>(at);
    out.number<std::uint8_t>(1);
    cell.isNullOrEmpty() ? out.absentText() : out.text(cell.value());
}

// Only the first member counts, the others are derived from it.
bool readSkillLevelPair(ByteReader& in, void* at) {
    int members = readHeader(in, "SkillLevelPair", 4);
    if (members > 0) *static_cast<SkillLevelPair*>(at) = SkillLevelPair(in.text().value_or(""));
    // Read only to get past their bytes, or the next value would start in the middle of this one.
    if (members > 1) in.text();
    if (members > 2) in.number<std::int32_t>();
    if (members > 3) in.number<std::uint8_t>();
    return members >= 0;
}
void writeSkillLevelPair(ByteWriter& out, const void* at) {
    auto& pair = *static_cast<const SkillLevelPair*>(at);
    out.number<std::uint8_t>(4);
    out.text(pair.rawData);
    pair.isNullOrEmpty() ? out.absentText() : out.text(pair.id);
    out.number(pair.level);
    out.number<std::uint8_t>(pair.isNullOrEmpty());
}

// Sign and scale, then the 96 bits of the digits: high, low and middle part.
bool readDecimal(ByteReader& in, void* at) {
    // The sign is bit 31 and the scale bits 16 to 23. For -1.5, digits 15 at scale 1, the four
    // numbers are 0x80010000, 0, 15 and 0.
    auto flags = in.number<std::uint32_t>();
    // Declarators are evaluated from left to right, which keeps the reads in the order of the
    // bytes; as arguments of a single call they would have no fixed order.
    Decimal::Magnitude high = in.number<std::uint32_t>(), low = in.number<std::uint32_t>(),
                       middle = in.number<std::uint32_t>();
    *static_cast<Decimal*>(at) = Decimal(flags >> 31, high << 64 | middle << 32 | low, flags >> 16 & 0xFF);
    return true;
}
void writeDecimal(ByteWriter& out, const void* at) {
    auto& value = *static_cast<const Decimal*>(at);
    out.number(std::uint32_t(value.isNegative()) << 31 | std::uint32_t(value.scale()) << 16);
    // Shifts by 64, 0 and 32 give the high, low and middle part, the order in which readDecimal
    // takes them.
    for (int shift : {64, 0, 32}) out.number(static_cast<std::uint32_t>(value.magnitude() >> shift));
}

// Whether there is one, then the ticks, whose two highest bits tell the kind of clock.
constexpr std::uint64_t UTC = std::uint64_t(1) << 62, TICKS = UTC - 1;
bool readDateTime(ByteReader& in, void* at) {
    // Only the lowest byte of the first eight counts. The ticks are read even when no value is
    // there, since an absent time takes up 16 bytes too.
    bool isThere = in.number<std::uint64_t>() & 0xFF;
    // The mask drops the two bits for the kind of clock, so the reader treats all kinds alike.
    auto ticks = in.number<std::uint64_t>() & TICKS;
    if (isThere) *static_cast<DateTime*>(at) = DateTime(static_cast<std::int64_t>(ticks));
    return isThere;
}
void writeDateTime(ByteWriter& out, const void* at) {
    out.number<std::uint64_t>(1);
    // Times are always marked as UTC, whatever clock they were taken from.
    out.number(UTC | static_cast<std::uint64_t>(static_cast<const DateTime*>(at)->ticks()));
}

// Has no header byte and so cannot be absent. The number takes one to nine bytes, see
// ByteReader::variableInt.
bool readStringIntPair(ByteReader& in, void* at) {
    auto& pair = *static_cast<StringIntPair*>(at);
    pair.key = in.text().value_or("");
    pair.value = in.variableInt();
    return true;
}
void writeStringIntPair(ByteWriter& out, const void* at) {
    auto& pair = *static_cast<const StringIntPair*>(at);
    out.text(pair.key);
    out.variableInt(pair.value);
}

const Cell* cellOf(const Type& type) {
    static const Cell cells[] = {
        {&typeOf<NullableString>(), readNullableString, writeNullableString},
        {&typeOf<SkillLevelPair>(), readSkillLevelPair, writeSkillLevelPair},
        {&typeOf<Decimal>(), readDecimal, writeDecimal},
        {&typeOf<DateTime>(), readDateTime, writeDateTime},
        {&typeOf<StringIntPair>(), readStringIntPair, writeStringIntPair},
    };
    for (auto& cell : cells)
        if (cell.type == &type) return &cell;
    // Null sends the caller on to the switch by kind.
    return nullptr;
}

// Being noreturn, it can end RecordReader::value() without a return value behind it.
[[noreturn]] void notStorable(const Type& type) {
    throw NotSupportedException("Tables cannot hold a " + std::string(type.name));
}

void* memberOf(void* record, const Field& f) { return static_cast<char*>(record) + f.offset; }
const void* memberOf(const void* record, const Field& f) {
    return static_cast<const char*>(record) + f.offset;
}

// Reads into values that are still at their defaults. All of it answers whether the value was there.
class RecordReader {
public:
    explicit RecordReader(std::span<const std::uint8_t> bytes) : _in(bytes) {}

    bool value(const Type& type, void* at) {
        // Comes before the switch, so that a type with a Cell never gets the general form of its
        // kind. RecordWriter::value() does the same.
        if (auto* cell = cellOf(type)) return cell->read(_in, at);
        switch (type.kind) {
            case Kind::Bool:
                *static_cast<bool*>(at) = _in.number<std::uint8_t>() != 0;
                return true;
            case Kind::Int:
            case Kind::Float:
            case Kind::Enum:
                // Taken over as they lie in memory, type.size bytes without a check; an enum can
                // thus receive a number that none of its names has.
                _in.raw(at, type.size);
                return true;
            case Kind::Text: {
                auto text = _in.text();
                *static_cast<std::string*>(at) = text.value_or("");
                return text.has_value();
            }
            case Kind::Word: {
                auto text = _in.text();
                // An absent text leaves the default in place, whereas a text that the type cannot
                // parse fails the whole read.
                if (text && !type.parse(at, *text))
                    throw FormatException(formatText("\"{0}\" is no {1}", *text, type.name));
                return text.has_value();
            }
            case Kind::Optional: {
                // The element has to exist before it can be read into, so it is made first and
                // taken away again when the bytes say that it is absent.
                type.resize(at, 1);
                bool isThere = value(*type.element, type.item(at, 0));
                if (!isThere) type.resize(at, 0);
                return isThere;
            }
            case Kind::List:
                return list(type, at);
            case Kind::Map:
                return map(type, at);
            case Kind::Record:
                return record(type, at);
            case Kind::Ref:
                break;
        }
        notStorable(type);
    }

private:
    // The fewest bytes that one value of the type can take. ByteReader::count uses it to refuse a
    // count that the remaining bytes cannot hold: 1000 texts need at least 4000 bytes. The result
    // may be too low, but one that is too high would refuse good data.
    static std::size_t smallestSize(const Type& type) {
        switch (type.kind) {
            case Kind::Bool:
            case Kind::Int:
            case Kind::Float:
            case Kind::Enum:
                return type.size;
            case Kind::Text:
            case Kind::List:
            case Kind::Map:
                // The 32-bit length or count in front, which is there even for an empty or absent
                // one.
                return 4;
            default:
                // A plain struct lies in a list as its full memory; for the rest a single byte,
                // such as a record's header, is the least.
                return type.asBytes ? type.size : 1;
        }
    }

    bool list(const Type& type, void* at) {
        // -1 for an absent list: the loop does not run and the answer is false. An empty list has
        // 0 and counts as there.
        auto count = _in.count(smallestSize(*type.element));
        // Grows with what is really read: a damaged count must not cost memory.
        for (std::int32_t i = 0, room = 0; i < count; ++i) {
            // For 100 elements the room goes 16, 48, 100. As it is capped at `count`, the finished
            // list has exactly that size.
            if (i == room) type.resize(at, room = std::min(count, 2 * i + 16));
            void* element = type.item(at, i);
            type.element->asBytes ? image(*type.element, element) : void(value(*type.element, element));
        }
        return count >= 0;
    }

    // The memory of a plain struct. Its members are read one by one, since not every byte makes a bool.
    void image(const Type& type, void* at) {
        std::vector<std::uint8_t> bytes(type.size);
        // Takes the gaps between members along, so that _in ends up behind the struct. Each member
        // then gets a reader of its own, which starts at the member's offset.
        _in.raw(bytes.data(), bytes.size());
        for (auto& f : type.fields)
            RecordReader(std::span(bytes).subspan(f.offset)).value(*f.type, memberOf(at, f));
    }

    bool map(const Type& type, void* at) {
        // An entry is at least its smallest key and its smallest value together.
        auto count = _in.count(smallestSize(*type.key) + smallestSize(*type.element));
        for (std::int32_t i = 0; i < count; ++i) {
            bool isNew = type.add(at, [&](void* key, void* entry) {
                value(*type.key, key);
                value(*type.element, entry);
            });
            // A key that comes twice fails the read instead of replacing the earlier entry.
            if (!isNew) throw ArgumentException("An item with the same key has already been added.");
        }
        return count >= 0;
    }

    bool record(const Type& type, void* at) {
        // Members that the type no longer has are still accepted behind the present ones. With 5
        // fields and 1 outdated member, a header of 6 hands the last one to outdated[0], while a
        // header of 3 leaves two fields at their defaults.
        int known = int(type.fields.size()),
            members = readHeader(_in, type.name, known + type.outdated.size());
        for (int i = 0; i < members; ++i) {
            if (i < known)
                value(*type.fields[i].type, memberOf(at, type.fields[i]));
            else
                type.outdated[i - known]([&](const Type& old, void* place) { value(old, place); });
        }
        return members >= 0;
    }

    ByteReader _in;
};

// The counterpart of RecordReader; each case has to write just what the same case there reads.
class RecordWriter {
public:
    void value(const Type& type, const void* at) {
        if (auto* cell = cellOf(type)) return cell->write(out, at);
        switch (type.kind) {
            case Kind::Bool:
            case Kind::Int:
            case Kind::Float:
            case Kind::Enum:
                return out.raw(at, type.size);
            case Kind::Text:
                return out.text(*static_cast<const std::string*>(at));
            case Kind::Word:
                return out.text(type.text(at));
            case Kind::Optional:
                // A present value gets no mark in front. Its absence is told by bytes that the
                // element's own reader understands, which is why absent() needs the element's
                // type.
                return type.count(at) ? value(*type.element, type.item(at, 0)) : absent(*type.element);
            case Kind::List:
                out.number(static_cast<std::int32_t>(type.count(at)));
                for (std::size_t i = 0, count = type.count(at); i < count; ++i)
                    type.element->asBytes ? image(*type.element, type.item(at, i))
                                          : value(*type.element, type.item(at, i));
                return;
            case Kind::Map:
                out.number(static_cast<std::int32_t>(type.count(at)));
                return type.each(at, [&](const void* key, const void* entry) {
                    value(*type.key, key);
                    value(*type.element, entry);
                });
            case Kind::Record:
                // Checked before the header is written, because the cast to a byte below would cut
                // off a larger count.
                if (type.fields.size() > LONGEST_RECORD)
                    throw SerializationException(std::string(type.name) +
                                                 " has too many members to be stored");
                out.number(static_cast<std::uint8_t>(type.fields.size()));
                // Only the present fields are written; outdated members are known to the reader
                // alone.
                for (auto& f : type.fields) value(*f.type, memberOf(at, f));
                return;
            case Kind::Ref:
                break;
        }
        notStorable(type);
    }

    ByteWriter out;

private:
    // Writes what makes the element's reader answer false. A plain number has no bytes to spare
    // for that, so an empty optional of one throws.
    void absent(const Type& type) {
        // Sixteen zeros: no value, and ticks that readDateTime reads and drops.
        if (&type == &typeOf<DateTime>()) return out.bytes.resize(out.bytes.size() + 16);
        if (type.kind == Kind::Text || type.kind == Kind::List || type.kind == Kind::Map)
            return out.number<std::int32_t>(-1);
        if (type.kind != Kind::Record) notStorable(type);
        out.number(ABSENT_RECORD);
    }

    void image(const Type& type, const void* at) {
        auto start = out.bytes.size();
        out.bytes.resize(start + type.size);  // gaps stay 0
        // Copied member by member, since the gaps of a struct in memory may hold anything and
        // equal values would then differ in their bytes.
        for (auto& f : type.fields) std::memcpy(&out.bytes[start + f.offset], memberOf(at, f), f.type->size);
    }
};

}

bool BinaryRecordSerializer::read(const Type& type, void* at, std::span<const std::uint8_t> bytes) const {
    // Bytes left over behind the value are not looked at.
    return RecordReader(bytes).value(type, at);
}

Bytes BinaryRecordSerializer::write(const Type& type, const void* at) const {
    RecordWriter writer;
    writer.value(type, at);
    // The bytes are a member of the writer, not a local variable, so they would be copied without
    // the move.
    return std::move(writer.out.bytes);
}

}
