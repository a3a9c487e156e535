#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <span>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "core/tools/FileDescriptor.h"
#include "engine/assets/AssetFiles.h"
#include "sync/BinaryWriter.h"

namespace game {

// Lz4 is quick to read, Lzma small to download.
GAME_ENUM(BundleCompression, None, Lz4, Lzma)

// The files in a bundle: one file on disk, read a piece at a time. Numbers are little-endian. It begins with
// the header, then come the files' blocks, then the directory:
//
//     header      u32 "GBN1", u32 compression, u64 position and u32 size and u32 checksum of the directory
//     directory   for each file u64 position, u64 size, u16 length of its name, name
//     block       u32 size, u32 checksum, bytes: 128 KiB of a file, compressed if that makes them fewer
//
// Checksums are CRC-32, of the bytes as they lie there.
class BundleFiles : public AssetFiles {
public:
    // Throws for a file that is no bundle, or a damaged one.
    explicit BundleFiles(const std::filesystem::path& file);

    // Reads all of it, without unpacking anything. Throws when a part is damaged.
    void check() const;

private:
    struct Entry {
        uint64_t position, size;
    };
    std::vector<uint8_t> readAt(uint64_t position, std::size_t size) const;
    // As it lies there. The position moves behind it.
    std::vector<uint8_t> readBlock(uint64_t& position) const;
    std::vector<uint8_t> readFile(std::size_t number) const override;

    FileDescriptor file_;
    BundleCompression compression_ = BundleCompression::None;
    std::vector<Entry> entries_;
};

// Writes a bundle. The file is there, in place of an older one, only when all of it is written.
class BundleWriter {
public:
    BundleWriter(std::filesystem::path file, BundleCompression compression);
    ~BundleWriter();
    // Names must differ in more than letter case.
    void add(const std::string& name, std::span<const uint8_t> bytes);
    // Throws when the disk is full.
    void finish();

private:
    void write(std::span<const uint8_t> bytes);

    const std::filesystem::path path_;
    const std::filesystem::path written_;
    const BundleCompression compression_;
    std::ofstream file_;
    uint64_t position_ = 0;
    BinaryWriter directory_;
};

} // namespace game
