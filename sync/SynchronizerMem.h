#pragma once

#include <memory>

#include "sync/BitComposedBinaryReader.h"
#include "sync/BitComposedBinaryWriter.h"
#include "sync/ValueSynchronizer.h"

namespace game {

class SyncChecker;

struct BinaryReaderUtil {
    // Reads the number of elements that follow. Throws "Invalid Count" for a negative one or more than
    // maxCount.
    static int32_t ReadCount(BitComposedBinaryReader& reader, int32_t maxCount);
};

// The compact binary form of records: packet bodies, table packs, patches, field files, snapshots. It holds
// neither keys nor types. An instance writes or reads, from its making on.
//
// Whatever is read may come from outside: a short or malformed input throws, and never costs more memory than
// fits its length.
class SynchronizerMem final : public ValueSynchronizer<SynchronizerMem> {
public:
    // Writes into a buffer of its own, which grows beyond maxBufLength where needed.
    explicit SynchronizerMem(int32_t maxBufLength);
    // Reads the bytes, which must outlive the instance and the segments read from it.
    explicit SynchronizerMem(std::span<const uint8_t> buf);
    explicit SynchronizerMem(std::vector<uint8_t>&& buf) = delete;
    ~SynchronizerMem() override;

    // Appends to the caller's buffer, which is complete and the caller's again when the instance is gone.
    static SynchronizerMem CreateWrite(std::vector<uint8_t>& ms, bool resetPosition = false);
    // Reads bytes that the caller will reuse: no segments can be taken of them.
    static SynchronizerMem CreateRead(std::span<const uint8_t> ms);

    bool reading() const override { return reading_; }
    void takeMemory(std::size_t bytes) override;
    int32_t position() const;

    // Ends writing and gives everything that the buffer holds.
    std::vector<uint8_t> getBuffer();

    // A text by itself, without the bit that says whether it is there.
    std::string ReadString();
    void WriteString(std::string_view key);

    // The key of the first field visited since this was last cleared.
    const char* firstField = nullptr;
    // Reading an absent object or byte array takes it away from the field, which otherwise keeps what it has.
    bool clearsAbsent = false;
    // Whoever wants a report of the sizes attaches one; records call it between their fields.
    SyncChecker* syncChecker = nullptr;

    // The bytes of a record that stands alone.
    template <SyncObject T>
    static std::vector<uint8_t> Save(const T& table, int32_t bufSize = 40960);
    // Reads what a field of type T wrote; null when it was absent. Save does not write that form.
    template <SyncObject T>
    static std::shared_ptr<T> Load(std::span<const uint8_t> buf);
    // Fills the fields of dest with those of src. What is absent in src stays in dest.
    template <SyncObject From, SyncObject To>
    static void Copy(const From& src, To& dest);
    // A new record with equal fields, nested ones copied too; null for null.
    template <SyncObject T>
    static std::shared_ptr<T> Clone(const T& src);
    template <SyncObject T>
    static std::shared_ptr<T> Clone(const std::shared_ptr<T>& src);
    // The same as another type that visits the same kinds of fields.
    template <SyncObject To, SyncObject From>
    static std::shared_ptr<To> CloneTo(const From& src);
    // Reads a record whose bytes arrived in pieces.
    template <SyncObject T, class Buffers>
    static std::shared_ptr<T> ParseFromBufs(const Buffers& bufs);
    template <SyncObject T>
    static std::shared_ptr<T> CreateInstance();

    using ValueSynchronizer::sync;
    void checkVersion(int32_t version) override;
    void syncteamid(const char* key, uint64_t& value) override;
    void syncbytes(const char* key, List<uint8_t>& value) override;
    void sync(const char* key, ByteSegment& value, bool checkExist) override;
    // Equal paths that are read share what is kept with them, once there is a LiteralManager.
    void sync(const char* key, TexturePath& value) override { transferPath(key, value); }
    void sync(const char* key, ResourcePath& value) override { transferPath(key, value); }

private:
    // Objects nested more deeply than any record are, by hostile bytes or an object that holds itself.
    static constexpr int maxDepth = 100;
    class Nesting;
    friend ValueSynchronizer<SynchronizerMem>;

    SynchronizerMem(std::vector<uint8_t>& ms, bool resetPosition);
    SynchronizerMem(std::span<const uint8_t> buf, bool givesSegments);

    void syncEnumValue(const char* key, int32_t& value, EnumNames names) override;
    void syncEnumValues(const char* key, List<int32_t>& value, EnumNames names) override;
    void syncObject(const char* key, ObjectField& value) override;
    void syncObjects(const char* key, ObjectList& value) override;
    void syncObjects(const char* key, ObjectMap<int32_t>& value) override;
    void syncObjects(const char* key, ObjectMap<std::string>& value) override;
    void syncInPlace(const char* key, ObjectField& value) override;
    void syncInPlace(const char* key, ObjectList& value) override;
    void syncNullObjects(const char* key, ObjectList& value, int32_t maxCount) override;

    // Notes the key, then reads or writes the value. Kept out of line too: records call it from their own
    // sources.
    template <class T>
    [[gnu::used]] void transfer(const char* key, T& value);
    template <class Path>
    void transferPath(const char* key, Path& value);
    bool transferPresence(const char* key, bool present);
    void transferObjects(const char* key, ObjectList& list, bool mayBeAbsent);
    void readObjects(ObjectList& list, bool mayBeAbsent);
    void writeObjects(ObjectList& list, bool mayBeAbsent);
    template <class Key>
    void transferObjects(const char* key, ObjectMap<Key>& map);
    void noteKey(const char* key) {
        if (!firstField) firstField = key;
    }

    std::vector<uint8_t> ownBuffer_;
    std::vector<uint8_t>& buffer_; // its own or the caller's
    BitComposedBinaryWriter writer_;
    BitComposedBinaryReader reader_;
    const bool reading_;
    const bool givesSegments_ = false;
    std::size_t room_ = 0; // bytes that may still be made of what is read
    int depth_ = 0;
    uint64_t lastTeamId_ = 0;
};

template <SyncObject T>
std::vector<uint8_t> SynchronizerMem::Save(const T& table, int32_t bufSize) {
    SynchronizerMem s(bufSize);
    const_cast<T&>(table).sync(s);
    return s.getBuffer();
}

template <SyncObject T>
std::shared_ptr<T> SynchronizerMem::Load(std::span<const uint8_t> buf) {
    SynchronizerMem s(buf);
    std::shared_ptr<T> object;
    s.sync("Load", object);
    return object;
}

template <SyncObject From, SyncObject To>
void SynchronizerMem::Copy(const From& src, To& dest) {
    const std::vector<uint8_t> bytes = Save(src);
    SynchronizerMem s(bytes);
    dest.sync(s);
}

template <SyncObject T>
std::shared_ptr<T> SynchronizerMem::Clone(const T& src) {
    return CloneTo<T>(src);
}

template <SyncObject T>
std::shared_ptr<T> SynchronizerMem::Clone(const std::shared_ptr<T>& src) {
    return src ? CloneTo<T>(*src) : nullptr;
}

template <SyncObject To, SyncObject From>
std::shared_ptr<To> SynchronizerMem::CloneTo(const From& src) {
    const auto clone = CreateInstance<To>();
    Copy(src, *clone);
    return clone;
}

template <SyncObject T, class Buffers>
std::shared_ptr<T> SynchronizerMem::ParseFromBufs(const Buffers& bufs) {
    std::vector<uint8_t> joined;
    for (const auto& buf : bufs) joined.insert(joined.end(), buf.begin(), buf.end());
    SynchronizerMem s(joined);
    const auto object = CreateInstance<T>();
    object->sync(s);
    return object;
}

template <SyncObject T>
std::shared_ptr<T> SynchronizerMem::CreateInstance() {
    return std::make_shared<T>();
}

} // namespace game
