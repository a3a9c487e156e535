/*
 * Replaces several files so that an interrupted save can be completed. They are first joined into
 * one journal, then written one by one, and the journal is removed last. finishWriting repeats the
 * writing from a journal that was left, so it has to run before anybody reads the files. joinParts
 * and splitParts are the two directions of one layout and must change together.
 */
#include "server/accounts/Parts.h"

#include <algorithm>
#include <cstring>

#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "sync/codec/Hash.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr const char* unfinished = "unfinished.save"; // holds the files that are being written

void writeFile(const fs::path& path, const Bytes& bytes) {
    FileUtil::writeText(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void writeEach(const fs::path& folder, const Parts& files) {
    for (const Part& file : files) writeFile(FileUtil::within(folder, file.name), file.bytes);
}

} // namespace

// For each its size, then the digest of what follows: the name, a zero, the bytes.
Bytes joinParts(const Parts& parts) {
    Bytes all;
    for (const Part& part : parts) {
        Bytes content(part.name.begin(), part.name.end());
        // Reading ends the name at the first zero, so a name cannot contain one, while the bytes
        // may.
        content.push_back(0);
        content.insert(content.end(), part.bytes.begin(), part.bytes.end());
        // Counts name, zero and bytes, but not the head: "a" with 2 bytes gives 4, and 4 + 16 + 4
        // = 24 bytes in all.
        const auto size = static_cast<uint32_t>(content.size());
        const Hash::Digest digest = Hash::MD5().Calc(content, 0, static_cast<int32_t>(size));
        const std::span<const uint8_t> head = digest;
        const auto* const number = reinterpret_cast<const uint8_t*>(&size);
        all.insert(all.end(), number, number + sizeof(size));
        all.insert(all.end(), head.begin(), head.end());
        all.insert(all.end(), content.begin(), content.end());
    }
    return all;
}

// Sets isDamaged but does not clear it, so the caller begins with false. A wrong digest loses one
// part, a wrong size also all behind it.
Parts splitParts(std::span<const uint8_t> bytes, bool& isDamaged) {
    Hash::MD5 md5;
    const std::size_t headSize = sizeof(uint32_t) + md5.Size();
    Parts parts;
    while (!bytes.empty()) {
        uint32_t size = 0;
        if (bytes.size() >= headSize) std::memcpy(&size, bytes.data(), sizeof(size));
        if (size == 0 || size > bytes.size() - headSize) {
            isDamaged = true;
            return parts;
        }
        const auto digest = bytes.subspan(sizeof(size), md5.Size()), content = bytes.subspan(headSize, size);
        bytes = bytes.subspan(headSize + size);
        const auto end = std::ranges::find(content, 0);
        if (end == content.end() || !md5.Verify(content, 0, static_cast<int32_t>(size), digest)) {
            isDamaged = true;
            continue;
        }
        parts.push_back({std::string(content.begin(), end), Bytes(end + 1, content.end())});
    }
    return parts;
}

void writeTogether(const fs::path& folder, const Parts& files) {
    const fs::path journal = folder / unfinished;
    // One file is replaced at once. But what has failed before must not come back over it.
    if (files.size() > 1 || fs::exists(journal)) writeFile(journal, joinParts(files));
    writeEach(folder, files);
    // Only now are all files in place. When a single file needed no journal, this does nothing.
    fs::remove(journal);
}

void finishWriting(const fs::path& folder) {
    const fs::path journal = folder / unfinished;
    if (!fs::exists(journal)) return;
    bool isDamaged = false;
    writeEach(folder, splitParts(FileUtil::readBytes(journal), isDamaged));
    if (isDamaged) Logger::Error("A part of the last save is damaged: " + journal.string());
    fs::remove(journal);
}

} // namespace game
