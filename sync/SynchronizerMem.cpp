/*
 * Turns the sync calls of a record into a compact stream of bits and bytes, and such a stream back
 * into fields. Most values go through transfer, where reading_ chooses between a `write` and a
 * `read` overload for the type. Objects, lists and maps of objects call back into the same
 * synchronizer for their own fields, so depth, memory budget and last team id are shared by the
 * whole tree. What may be absent mostly has a presence bit in front. Nothing marks where a field
 * starts, so any change to one direction needs its mirror in the other.
 */
#include "sync/SynchronizerMem.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/assets/AssetPath.h"
#include "core/assets/LiteralManager.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "sync/LongLists.h"

namespace game {

namespace {

using Reader = BitComposedBinaryReader;
using Writer = BitComposedBinaryWriter;

constexpr int32_t anyCount = std::numeric_limits<int32_t>::max();
// Belongs to the thread and not to a synchronizer, so a change holds for everything the thread
// reads meanwhile.
thread_local int32_t mostElements = 30000; // see LongLists

// Records mostly take up to 20 bytes of memory for each of their bytes. One bit can stand for a whole record
// that has nothing but absent fields, but never for all of them.
constexpr std::size_t mostOfEachByte = 100, alwaysFine = 1 << 20;

// Bounds ticks in both directions: write clamps to it, read refuses what lies beyond.
constexpr int64_t lastTick = 3'155'378'975'999'999'999; // of the year 9999

[[noreturn]] void throwInvalidCount() {
    throw FormatException("Invalid Count");
}

// The binary form of each type of value: `write` and `read` are each other's mirror.

template <class T>
requires std::is_arithmetic_v<T>
void write(Writer& writer, T value) {
    // T alone selects the form, so it must be the very type that read fills later.
    writer.Write(value);
}
void read(Reader& reader, bool& value) {
    value = reader.ReadBoolean();
}
void read(Reader& reader, int8_t& value) {
    value = reader.ReadSByte();
}
void read(Reader& reader, uint8_t& value) {
    value = reader.ReadByte();
}
void read(Reader& reader, uint16_t& value) {
    value = reader.ReadUInt16();
}
void read(Reader& reader, int32_t& value) {
    value = reader.ReadInt32();
}
void read(Reader& reader, uint32_t& value) {
    value = reader.ReadUInt32();
}
void read(Reader& reader, int64_t& value) {
    value = reader.ReadInt64();
}
void read(Reader& reader, uint64_t& value) {
    value = reader.ReadUInt64();
}
void read(Reader& reader, float& value) {
    value = reader.ReadSingle();
}
void read(Reader& reader, double& value) {
    value = reader.ReadDouble();
}

void write(Writer& writer, const std::string& value) {
    writer.Write(std::string_view(value));
}
void read(Reader& reader, std::string& value) {
    value = reader.ReadString();
}

// Serves both path classes. Reading needs a function for each, because it has to build the right
// one.
void write(Writer& writer, const AssetPath& value) {
    write(writer, value.path());
}
void read(Reader& reader, TexturePath& value) {
    value = TexturePath(std::string(reader.ReadString()));
}
void read(Reader& reader, ResourcePath& value) {
    value = ResourcePath(std::string(reader.ReadString()));
}

void write(Writer& writer, const RaceType& value) {
    write(writer, value.rtype());
}
void read(Reader& reader, RaceType& value) {
    value = RaceType(std::string(reader.ReadString()));
}

void write(Writer& writer, const Tuple2& value) {
    writer.Write(value.x);
    writer.Write(value.y);
}
void read(Reader& reader, Tuple2& value) {
    value.x = reader.ReadInt32();
    value.y = reader.ReadInt32();
}

void write(Writer& writer, const GridPos& value) {
    writer.Write(value.X);
    writer.Write(value.Y);
}
void read(Reader& reader, GridPos& value) {
    value.X = reader.ReadInt32();
    value.Y = reader.ReadInt32();
}

void write(Writer& writer, const Vec3& value) {
    writer.Write(value.x);
    writer.Write(value.y);
    writer.Write(value.z);
}
void read(Reader& reader, Vec3& value) {
    value.x = reader.ReadSingle();
    value.y = reader.ReadSingle();
    value.z = reader.ReadSingle();
}

void write(Writer& writer, const Vector3& value) {
    // A zero vector costs one bit; (0, 1, 0) costs that bit and three floats.
    const bool isZero = value == Vector3();
    writer.Write(isZero);
    if (!isZero) write(writer, Vec3{value.x, value.y, value.z});
}
void read(Reader& reader, Vector3& value) {
    // A set bit leaves parts as it was made, so the default Vec3 has to be zero.
    Vec3 parts;
    if (!reader.ReadBoolean()) read(reader, parts);
    value = {parts.x, parts.y, parts.z};
}

void write(Writer& writer, const DateTimeOffset& value) {
    // The last day of all ends later west of UTC, and the first begins earlier in the east.
    writer.Write(std::clamp<int64_t>(value.utcTicks(), 0, lastTick));
}
void read(Reader& reader, DateTimeOffset& value) {
    const int64_t ticks = reader.ReadInt64();
    if (ticks < 0 || ticks > lastTick) throw FormatException("Invalid Date");
    value = DateTimeOffset{ticks};
}

// Containers: their number of elements, then each element.

template <class T>
void write(Writer& writer, const std::vector<T>& values) {
    writer.Write(static_cast<int32_t>(values.size()));
    for (const T& value : values) write(writer, value);
}
template <class T>
void read(Reader& reader, std::vector<T>& values) {
    const std::size_t count = BinaryReaderUtil::ReadCount(reader, mostElements);
    // Checked before resize, so that a count alone cannot claim memory. With 9 bytes left, 80
    // elements are refused (80 / 8 = 10), while 79 pass and run into the end later if they are
    // larger.
    if (count / 8 > reader.remaining()) throw EndOfStreamException(); // each takes a bit at least
    values.resize(count);
    for (T& value : values) read(reader, value);
}

// Overload resolution prefers this to the template above, so bytes travel as one block instead of
// one by one. The read below must stay its mirror.
void write(Writer& writer, const std::vector<uint8_t>& values) {
    writer.Write(static_cast<int32_t>(values.size()));
    writer.Write(std::span(values));
}
void read(Reader& reader, std::vector<uint8_t>& values) {
    const auto bytes = reader.ReadBytes(BinaryReaderUtil::ReadCount(reader, mostElements));
    values.assign(bytes.begin(), bytes.end());
}

void write(Writer& writer, const HashSet<int32_t>& values) {
    writer.Write(static_cast<int32_t>(values.size()));
    for (const int32_t value : values) writer.Write(value);
}
void read(Reader& reader, HashSet<int32_t>& values) {
    const std::size_t count = BinaryReaderUtil::ReadCount(reader, mostElements);
    values.clear();
    // Four elements fit in a byte at best: with 10 bytes left, a count of 30,000 reserves room for
    // 40. The loop still asks for all 30,000.
    values.reserve(std::min(count, reader.remaining() * 4)); // each takes two bits at least
    for (std::size_t i = 0; i < count; ++i) values.add(reader.ReadInt32());
}

template <class K, class V>
void write(Writer& writer, const Dictionary<K, V>& values) {
    if constexpr (std::is_same_v<K, uint8_t>) {
        // The count has a single byte here, so 255 entries fit, but not a dictionary that uses all
        // 256 possible keys.
        if (values.size() > std::numeric_limits<uint8_t>::max()) throwInvalidCount();
        writer.Write(static_cast<uint8_t>(values.size()));
    } else {
        writer.Write(static_cast<int32_t>(values.size()));
    }
    for (const auto& [key, value] : values) {
        write(writer, key);
        write(writer, value);
    }
}
template <class K, class V>
void read(Reader& reader, Dictionary<K, V>& values) {
    int32_t count;
    if constexpr (std::is_same_v<K, uint8_t>) {
        count = reader.ReadByte();
    } else {
        // Byte values are exempt from the usual limit. Nothing is reserved from the count, so a
        // large one costs no memory before its entries are read.
        count = BinaryReaderUtil::ReadCount(reader, std::is_same_v<V, uint8_t> ? anyCount : mostElements);
    }
    values.clear();
    for (; count > 0; --count) {
        K key;
        V value;
        read(reader, key);
        read(reader, value);
        values.add(key, value);
    }
}

// What may be absent: a bit that says whether it is there, then the value.

template <class T>
void write(Writer& writer, const Maybe<T>& value) {
    writer.Write(value.present());
    if (value.present()) write(writer, value.get());
}
template <class T>
void read(Reader& reader, Maybe<T>& value) {
    // Absence clears the value here whatever clearsAbsent says, unlike in syncObject and
    // syncbytes.
    if (reader.ReadBoolean()) {
        read(reader, value.edit());
    } else if (value.present()) {
        value.reset();
    }
}

// The keys of objects: a text has its bit, but is always there.
void writeKey(Writer& writer, int32_t key) {
    writer.Write(key);
}
void readKey(Reader& reader, int32_t& key) {
    key = reader.ReadInt32();
}
void writeKey(Writer& writer, const std::string& key) {
    writer.Write(true);
    write(writer, key);
}
void readKey(Reader& reader, std::string& key) {
    if (!reader.ReadBoolean()) throw ArgumentException("Value cannot be null.");
    read(reader, key);
}

// The one list that is absent when it is empty.
void write(Writer& writer, const List<bool>& values) {
    // The count is a signed 16-bit number, so 32,767 is the most, and mostElements plays no part.
    // This overload is chosen before the one for Maybe, hence no presence bit.
    if (values.size() > std::numeric_limits<int16_t>::max()) throwInvalidCount();
    writer.Write(static_cast<int16_t>(values.size()));
    for (const bool value : values) writer.Write(value);
}
void read(Reader& reader, List<bool>& values) {
    const int16_t count = reader.ReadInt16();
    if (count < 0) throwInvalidCount();
    // Only adding an element makes the list present again, so a count of 0 leaves it absent.
    values.reset();
    for (int16_t i = 0; i < count; ++i) values.edit().push_back(reader.ReadBoolean());
}

// Reserves without changing the size, so the buffer starts with no bytes in it. A negative
// capacity counts as 0.
std::vector<uint8_t> emptyBuffer(int32_t capacity) {
    std::vector<uint8_t> buffer;
    buffer.reserve(std::max(capacity, 0));
    return buffer;
}

} // namespace

// Keeps the former limit, so that nested instances work: the inner one restores anyCount, the
// outer one 30,000. They must end in reverse order, on the thread that made them.
LongLists::LongLists() : before_(std::exchange(mostElements, anyCount)) {}
LongLists::~LongLists() {
    mostElements = before_;
}

int32_t BinaryReaderUtil::ReadCount(BitComposedBinaryReader& reader, int32_t maxCount) {
    const int32_t count = reader.ReadInt32();
    // Callers turn the count into std::size_t or multiply with it, where -1 would become an
    // enormous number, so negatives must stop here.
    if (count < 0 || count > maxCount) throwInvalidCount();
    return count;
}

// Holds one level of depth for as long as it lives, so the level is given back also when reading
// or writing throws. This bounds the recursion of objects within objects.
class SynchronizerMem::Nesting {
public:
    explicit Nesting(SynchronizerMem& s) : depth_(s.depth_) {
        // Throws before counting: the destructor of a half-made Nesting does not run, so the level
        // would never be given back.
        if (depth_ == maxDepth) throw FormatException("Objects are nested too deeply");
        ++depth_;
    }
    ~Nesting() { --depth_; }

private:
    int& depth_;
};

SynchronizerMem::SynchronizerMem(int32_t maxBufLength)
    : ownBuffer_(emptyBuffer(maxBufLength)),
      buffer_(ownBuffer_),
      writer_(buffer_),
      reader_({}),
      reading_(false) {}

// Segments read from this synchronizer are views into buf, so buf must outlive them.
SynchronizerMem::SynchronizerMem(std::span<const uint8_t> buf) : SynchronizerMem(buf, true) {}

SynchronizerMem::SynchronizerMem(std::vector<uint8_t>& ms, bool resetPosition)
    : buffer_(ms), writer_(buffer_), reader_({}), reading_(false) {
    if (resetPosition) writer_.Seek(0, SeekOrigin::Begin);
}

SynchronizerMem SynchronizerMem::CreateWrite(std::vector<uint8_t>& ms, bool resetPosition) {
    return SynchronizerMem(ms, resetPosition);
}

// Sets the memory budget from the input's size: 1,000 bytes of input allow 1,048,576 + 100,000 =
// 1,148,576 bytes of objects.
SynchronizerMem::SynchronizerMem(std::span<const uint8_t> buf, bool givesSegments)
    : buffer_(ownBuffer_),
      writer_(buffer_),
      reader_(buf),
      reading_(true),
      givesSegments_(givesSegments),
      room_(alwaysFine + buf.size() * mostOfEachByte) {}

SynchronizerMem::~SynchronizerMem() = default;

// The bool means givesSegments because ms is a span. With a non-const vector the other constructor
// would be chosen, which writes.
SynchronizerMem SynchronizerMem::CreateRead(std::span<const uint8_t> ms) {
    return SynchronizerMem(ms, false);
}

int32_t SynchronizerMem::position() const {
    return static_cast<int32_t>(reading_ ? reader_.position() : writer_.position());
}

std::vector<uint8_t> SynchronizerMem::getBuffer() {
    if (reading_) throw InvalidOperationException("Only memorystream can be used with getBuffer");
    // Closes the writer before copying the buffer, so call getBuffer after the last field.
    writer_.Close();
    return buffer_;
}

std::string SynchronizerMem::ReadString() {
    if (!reading_) throw InvalidOperationException("ReadString called while writing");
    return std::string(reader_.ReadString());
}

void SynchronizerMem::WriteString(std::string_view key) {
    if (reading_) throw InvalidOperationException("WriteString called while reading");
    writer_.Write(key);
}

template <class T>
void SynchronizerMem::transfer(const char* key, T& value) {
    noteKey(key);
    if (reading_) {
        read(reader_, value);
    } else {
        write(writer_, value);
    }
}

template <class Path>
void SynchronizerMem::transferPath(const char* key, Path& value) {
    noteKey(key);
    // LiteralManager has the first turn on this same stream, and the path goes as text only if it
    // declines. It must decide alike in both directions, or the fields that follow are misread.
    if (!LiteralManager::Sync(key, value, *this, LiteralManager::Instance)) transfer(key, value);
}
// The template's body is visible only here, so both path types are instantiated here for callers
// to link to.
template void SynchronizerMem::transferPath(const char*, TexturePath&);
template void SynchronizerMem::transferPath(const char*, ResourcePath&);

// When reading, the argument is overwritten by the bit from the input; callers must use the
// result, not what they passed.
bool SynchronizerMem::transferPresence(const char* key, bool present) {
    transfer(key, present);
    return present;
}

void SynchronizerMem::takeMemory(std::size_t bytes) {
    // Compares before subtracting, since room_ would otherwise wrap around to a huge budget. What
    // is taken is not given back, so the limit covers the whole input.
    if (bytes > room_) throw FormatException("There is more than the input can account for");
    room_ -= bytes;
}

void SynchronizerMem::checkVersion(int32_t version) {
    if (!reading_) {
        writer_.Write(version);
    } else if (reader_.ReadInt32() != version) {
        throw CheckVersionErrorException();
    }
}

// After an id of 5, the ids 5, 5, 7 travel as two cleared bits, then a set bit and 7. Both sides
// must visit the same ids in the same order, or lastTeamId_ differs between them.
void SynchronizerMem::syncteamid(const char* key, uint64_t& value) {
    if (transferPresence(key, value != lastTeamId_)) {
        transfer(key, value);
        lastTeamId_ = value;
    } else if (reading_) {
        value = lastTeamId_;
    }
}

void SynchronizerMem::syncbytes(const char* key, List<uint8_t>& value) {
    if (!transferPresence(key, value.present())) {
        if (clearsAbsent) value.reset();
        return;
    }
    if (reading_) {
        // Unlike everything else, an array that is cut off gives what there is of it.
        const std::size_t count = BinaryReaderUtil::ReadCount(reader_, anyCount);
        // A count of 10 with 4 bytes left gives an array of 4.
        const auto bytes = reader_.ReadBytes(std::min(count, reader_.remaining()));
        value.edit().assign(bytes.begin(), bytes.end());
    } else {
        write(writer_, value.get());
    }
}

void SynchronizerMem::sync(const char* key, ByteSegment& value, bool checkExist) {
    // An absent segment leaves the caller's value as it was, even when clearsAbsent is set.
    if (checkExist && !transferPresence(key, value.present())) return;
    noteKey(key);
    if (reading_) {
        if (!givesSegments_) throw InvalidOperationException("The bytes are not kept for a segment of them");
        value = reader_.ReadBytes(BinaryReaderUtil::ReadCount(reader_, anyCount));
    } else {
        // Without checkExist no bit could tell the reader of the absence, so it is refused before
        // anything is written.
        if (value.absent()) throw ArgumentException("The segment has no bytes");
        writer_.Write(static_cast<int32_t>(value.size()));
        writer_.Write(value.get());
    }
}

void SynchronizerMem::syncEnumValue(const char* key, int32_t& value, EnumNames) {
    transfer(key, value);
}

void SynchronizerMem::syncEnumValues(const char* key, List<int32_t>& value, EnumNames) {
    transfer(key, value);
}

// Always visits and never creates, so the object must already exist when reading. No memory is
// charged for it.
void SynchronizerMem::syncInPlace(const char* key, ObjectField& value) {
    noteKey(key);
    const Nesting nesting(*this);
    value.visit(*this);
}

void SynchronizerMem::syncObject(const char* key, ObjectField& value) {
    // When reading, the field's present state does not matter, so it is not asked.
    if (!transferPresence(key, reading_ || value.present())) {
        if (clearsAbsent) value.clear();
        return;
    }
    const Nesting nesting(*this);
    // A patch leaves alone what never travels, also in an object that is a part of its record.
    const bool isPatched = clearsAbsent && value.bytesBeside() == 0 && value.present();
    // With clearsAbsent, an object held in the field itself is visited as it stands, and one
    // behind a pointer is replaced by a new one. Without it, reading always starts from a new
    // object. The memory is charged before create allocates it.
    if (reading_ && !isPatched) {
        takeMemory(value.bytesBeside());
        value.create(*this);
    } else {
        value.visit(*this);
    }
}

// The flag says whether each element has its own presence bit. The list as a whole has one in all
// three cases.
void SynchronizerMem::syncObjects(const char* key, ObjectList& value) {
    transferObjects(key, value, true);
}

void SynchronizerMem::syncInPlace(const char* key, ObjectList& value) {
    transferObjects(key, value, false);
}

void SynchronizerMem::syncNullObjects(const char* key, ObjectList& value, int32_t) {
    transferObjects(key, value, false);
}

// A list costs one level of depth, however many elements it has. When reading, an absent list is
// cleared regardless of clearsAbsent.
void SynchronizerMem::transferObjects(const char* key, ObjectList& list, bool mayBeAbsent) {
    const Nesting nesting(*this);
    if (!transferPresence(key, reading_ || list.present())) {
        if (reading_) list.reset(false);
    } else if (reading_) {
        readObjects(list, mayBeAbsent);
    } else {
        writeObjects(list, mayBeAbsent);
    }
}

void SynchronizerMem::readObjects(ObjectList& list, bool mayBeAbsent) {
    const int32_t count = BinaryReaderUtil::ReadCount(reader_, mostElements);
    list.reset(true);
    // Charged before reserve allocates: 30,000 elements of 16 bytes take 480,000 from the budget,
    // even if all turn out absent. Present ones add their bytesBeside in the loop.
    takeMemory(count * list.elementBytes());
    list.reserve(count);
    for (int32_t i = 0; i < count; ++i) {
        // The bit is read only if writeObjects wrote one; without it, every element is present.
        if (mayBeAbsent && !reader_.ReadBoolean()) {
            list.addAbsent();
        } else {
            takeMemory(list.bytesBeside());
            list.addFrom(*this);
        }
    }
}

void SynchronizerMem::writeObjects(ObjectList& list, bool mayBeAbsent) {
    const std::size_t count = list.size();
    writer_.Write(static_cast<int32_t>(count));
    for (std::size_t i = 0; i < count; ++i) {
        const bool present = !mayBeAbsent || list.elementPresent(i);
        if (mayBeAbsent) writer_.Write(present);
        if (present) list.visit(i, *this);
    }
}

void SynchronizerMem::syncObjects(const char* key, ObjectMap<int32_t>& value) {
    transferObjects(key, value);
}

void SynchronizerMem::syncObjects(const char* key, ObjectMap<std::string>& value) {
    transferObjects(key, value);
}

// The map itself takes no level of depth, but each object does through syncObject, which also
// gives it a presence bit.
template <class Key>
void SynchronizerMem::transferObjects(const char* key, ObjectMap<Key>& map) {
    const bool present = transferPresence(key, map.present());
    // Comes before the return, so that an absent map also clears the old entries.
    if (reading_) map.reset(present);
    if (!present) return;
    if (!reading_) {
        writer_.Write(static_cast<int32_t>(map.size()));
        map.forEach([&](const Key& id, ObjectField& object) {
            writeKey(writer_, id);
            syncObject(key, object);
        });
        return;
    }
    for (int32_t left = BinaryReaderUtil::ReadCount(reader_, mostElements); left > 0; --left) {
        Key id;
        readKey(reader_, id);
        // Charged entry by entry, because nothing is reserved for the count in advance.
        takeMemory(map.elementBytes());
        // The object is read into a separate field first and added afterwards, so a duplicate key
        // throws only once its object has been read.
        map.add(id, [&](ObjectField& object) { syncObject(key, object); });
    }
}

} // namespace game
