/*
 * Reads and writes the bundle format. The constructor of BundleFiles reads the header and the
 * directory and keeps each file's position and size; blocks are read, checked and unpacked when
 * readFile asks for them. BundleWriter leaves room for the header, `add` appends blocks and notes
 * the file in the directory, and `finish` writes the directory behind the blocks and then goes
 * back to fill in the header. Every block is compressed by itself, so one file can be read without
 * the others.
 */
#include "engine/assets/BundleFiles.h"

#include <fcntl.h>
#include <lz4.h>
#include <lzma.h>
#include <unistd.h>

#include <algorithm>
#include <utility>

#include "core/generic/Exception.h"
#include "sync/BinaryReader.h"
#include "sync/BinaryWriter.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr uint32_t magic = 0x314E4247; // "GBN1"
// Magic, compression, position, size and checksum: 4 + 4 + 8 + 4 + 4 bytes.
constexpr std::size_t headerSize = 24;
constexpr std::size_t blockSize = 128 * 1024;
constexpr uint64_t maxSize = 1 << 30; // of a file

uint32_t checksum(std::span<const uint8_t> bytes) {
    return lzma_crc32(bytes.data(), bytes.size(), 0);
}

// Empty when that saves nothing.
std::vector<uint8_t> compress(BundleCompression compression, std::span<const uint8_t> bytes) {
    // One byte shorter than the input, so a result that saves nothing does not fit. The input must
    // not be empty, or the size would wrap around.
    std::vector<uint8_t> packed(bytes.size() - 1);
    std::size_t size = 0;
    if (compression == BundleCompression::Lz4) {
        const int count = LZ4_compress_default(
            reinterpret_cast<const char*>(bytes.data()), reinterpret_cast<char*>(packed.data()),
            static_cast<int>(bytes.size()), static_cast<int>(packed.size()));
        // LZ4 gives 0 when the result does not fit. The LZMA call leaves `size` at 0 then, and
        // without compression it stays 0 too.
        size = static_cast<std::size_t>(count);
    } else if (compression == BundleCompression::Lzma) {
        lzma_easy_buffer_encode(LZMA_PRESET_DEFAULT, LZMA_CHECK_NONE, nullptr, bytes.data(), bytes.size(),
                                packed.data(), &size, packed.size());
    }
    packed.resize(size);
    return packed;
}

// Fills the bytes, or tells that they are others.
bool decompress(BundleCompression compression, std::span<const uint8_t> packed, std::span<uint8_t> bytes) {
    // Equal sizes mark a block stored as it was, since a compressed one is at least a byte
    // shorter: 100 bytes pack into 99 at most.
    if (packed.size() == bytes.size()) {
        std::ranges::copy(packed, bytes.begin());
        return true;
    }
    if (compression == BundleCompression::Lz4) {
        const int count = LZ4_decompress_safe(
            reinterpret_cast<const char*>(packed.data()), reinterpret_cast<char*>(bytes.data()),
            static_cast<int>(packed.size()), static_cast<int>(bytes.size()));
        // The count is negative for malformed data; too few bytes are a failure as well.
        return count == static_cast<int>(bytes.size());
    }
    // The decoder fails for a stream that needs more than 64 MiB, in place of taking them.
    uint64_t memory = 64 << 20;
    std::size_t from = 0;
    std::size_t to = 0;
    const lzma_ret result = lzma_stream_buffer_decode(&memory, 0, nullptr, packed.data(), &from,
                                                      packed.size(), bytes.data(), &to, bytes.size());
    return result == LZMA_OK && to == bytes.size();
}

} // namespace

// --- Reading ---

BundleFiles::BundleFiles(const fs::path& file) : file_(open(file.c_str(), O_RDONLY | O_CLOEXEC)) {
    if (file_.get() < 0) throw Exception("Cannot read the file " + file.string());
    const std::vector<uint8_t> header = readAt(0, headerSize);
    BinaryReader reader(header);
    if (reader.Read<uint32_t>() != magic) throw FormatException("This is no bundle");
    compression_ = static_cast<BundleCompression>(reader.Read<uint32_t>());
    const auto position = reader.Read<uint64_t>();
    const auto size = reader.Read<uint32_t>();
    const auto expected = reader.Read<uint32_t>();

    const std::vector<uint8_t> directory = readAt(position, size);
    // Checked before parsing, so the loop below reads positions and lengths as they were written.
    if (checksum(directory) != expected) throw FormatException("The directory is damaged");
    std::vector<std::string> names;
    for (BinaryReader left(directory); left.remaining() > 0;) {
        // Braces evaluate from left to right, so the position is read before the size.
        Entry entry{left.Read<uint64_t>(), left.Read<uint64_t>()};
        const std::span<const uint8_t> name = left.ReadBytes(left.Read<uint16_t>());
        if (entry.size > maxSize) throw FormatException("A file is too long");
        // Entries and names grow in step: readFile finds its entry by the same number.
        entries_.push_back(entry);
        names.emplace_back(name.begin(), name.end());
    }
    setNames(names);
}

std::vector<uint8_t> BundleFiles::readAt(uint64_t position, std::size_t size) const {
    const off_t end = lseek(file_.get(), 0, SEEK_END);
    // The position is compared first so that the subtraction cannot wrap. With an end of 1000,
    // position 990 and size 20, 20 > 10 throws before a buffer of that size is allocated.
    if (end < 0 || position > static_cast<uint64_t>(end) || size > static_cast<uint64_t>(end) - position) {
        throw EndOfStreamException();
    }
    std::vector<uint8_t> bytes(size);
    for (std::size_t all = 0; all < size;) {
        // pread may give fewer bytes than asked for, hence the loop. It takes its own position, so
        // the offset that lseek moved does not matter.
        const ssize_t count = pread(file_.get(), &bytes[all], size - all, static_cast<off_t>(position + all));
        if (count <= 0) throw EndOfStreamException();
        all += static_cast<std::size_t>(count);
    }
    return bytes;
}

std::vector<uint8_t> BundleFiles::readBlock(uint64_t& position) const {
    const std::vector<uint8_t> head = readAt(position, 8);
    BinaryReader reader(head);
    std::vector<uint8_t> packed = readAt(position + 8, reader.Read<uint32_t>());
    position += 8 + packed.size();
    // The head holds the size, read above, and then this checksum. It covers the packed bytes, so
    // check() can test a block without unpacking it.
    if (checksum(packed) != reader.Read<uint32_t>()) throw FormatException("The bundle is damaged");
    return packed;
}

std::vector<uint8_t> BundleFiles::readFile(std::size_t number) const {
    // A copy, because readBlock moves its position.
    Entry entry = entries_[number];
    std::vector<uint8_t> bytes;
    while (bytes.size() < entry.size) {
        const std::vector<uint8_t> packed = readBlock(entry.position);
        const std::size_t begin = bytes.size();
        // Every block but the last unpacks to blockSize bytes. A file of 300000 bytes grows to
        // 131072, 262144 and 300000, the last block giving 37856.
        bytes.resize(std::min<std::size_t>(begin + blockSize, entry.size));
        if (!decompress(compression_, packed, std::span(bytes).subspan(begin))) {
            throw FormatException("The bundle is damaged");
        }
    }
    return bytes;
}

void BundleFiles::check() const {
    for (const Entry& entry : entries_) {
        uint64_t position = entry.position;
        // Rounds up to whole blocks: 300000 bytes make 3, an empty file none.
        for (uint64_t left = (entry.size + blockSize - 1) / blockSize; left > 0; --left) readBlock(position);
    }
}

// --- Writing ---

BundleWriter::BundleWriter(fs::path file, BundleCompression compression)
    : path_(std::move(file)),
      written_(path_.string() + ".new"),
      compression_(compression),
      file_(written_, std::ios::binary) {
    // Zeros hold the place of the header. They count in position_, so the positions noted in the
    // directory are those in the whole file.
    write(std::vector<uint8_t>(headerSize));
}

BundleWriter::~BundleWriter() {
    std::error_code ignored; // also that it is finished
    fs::remove(written_, ignored);
}

void BundleWriter::write(std::span<const uint8_t> bytes) {
    file_.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    position_ += bytes.size();
}

void BundleWriter::add(const std::string& name, std::span<const uint8_t> bytes) {
    // Taken before the blocks are written, so it is where the first of them will begin.
    directory_.Write(position_);
    directory_.Write<uint64_t>(bytes.size());
    directory_.Write(static_cast<uint16_t>(name.size()));
    for (const char each : name) directory_.Write(each);

    while (!bytes.empty()) {
        const std::span<const uint8_t> block = bytes.first(std::min(bytes.size(), blockSize));
        const std::vector<uint8_t> packed = compress(compression_, block);
        const std::span<const uint8_t> stored = packed.empty() ? block : packed;
        BinaryWriter head;
        head.Write(static_cast<uint32_t>(stored.size()));
        head.Write(checksum(stored));
        write(head.release());
        write(stored);
        bytes = bytes.subspan(block.size());
    }
}

void BundleWriter::finish() {
    // position_ is still the end of the last block, which is where the directory will begin. The
    // header has to be composed before writing the directory moves it.
    const std::vector<uint8_t> directory = directory_.release();
    BinaryWriter header;
    header.Write(magic);
    header.Write(static_cast<uint32_t>(compression_));
    header.Write(position_);
    header.Write(static_cast<uint32_t>(directory.size()));
    header.Write(checksum(directory));
    write(directory);
    file_.seekp(0);
    write(header.release());
    file_.close();
    // close() writes out what is still buffered, so a full disk may show only now. The rename must
    // come after this test, or a broken file would replace a good one.
    if (!file_) throw Exception("Cannot write the file " + path_.string());
    fs::rename(written_, path_);
}

} // namespace game
