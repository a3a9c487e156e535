/*
 * Writes and reads packs, and unpacks a plainer form that has no table of entries. An entry's
 * position is known once the data before it is written, so PackFiles writes the header twice:
 * first to take up its space, then over it with the real numbers. Readers load the header first,
 * and its absolute positions let UnpackFile seek to an entry, so the stream must be seekable and
 * begin with the pack's first byte. The plainer form is read strictly forward, by a routine that
 * spreads its files over frames.
 */
#include "client/assets/packs/CompressHelper.h"

#include <algorithm>
#include <chrono>
#include <fstream>

#include "client/assets/packs/Hash128.h"
#include "client/assets/packs/StreamNumbers.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/Lzma.h"

namespace game::CompressHelper {

namespace fs = std::filesystem;
using namespace StreamNumbers;

namespace {

// The choice between the two begin tags is what tells a reader whether the entries are compressed;
// the header has no other field for it.
constexpr const char* beginTag = "__HEADERBEGIN__";
constexpr const char* lzmaTag = "__HEADER_LZMA__";
constexpr const char* endTag = "__HEADEREND__";
constexpr const char* trailer = "__END__";

std::ifstream openToRead(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw Exception("Cannot read the file " + path.string());
    return file;
}

std::ofstream openToWrite(const fs::path& path) {
    std::ofstream file(path, std::ios::binary);
    if (!file) throw Exception("Cannot write the file " + path.string());
    return file;
}

// Closing flushes the last buffered bytes, and that can fail. The destructor would swallow such a
// failure, so writers call this once their data is complete.
void close(std::ofstream& file, const fs::path& path) {
    file.close();
    if (!file) throw Exception("Cannot write the file " + path.string());
}

// Through a buffer of that size.
void copy(std::istream& from, int64_t size, std::ostream& to, std::size_t bufSize) {
    // At least one byte even for size 0, and no more than the data needs. With bufSize 1 MiB, 2.5
    // MiB go in three passes of 1, 1 and 0.5 MiB. bufSize must be above 0, or the loop would never
    // advance.
    std::vector<char> buffer(std::min<uint64_t>(bufSize, std::max<int64_t>(size, 1)));
    while (size > 0) {
        const auto count = std::min<int64_t>(size, static_cast<int64_t>(buffer.size()));
        // A short read sets the fail bit, so data that ends before size bytes is an error and not
        // a shorter copy.
        if (!from.read(buffer.data(), count)) throw EndOfStreamException();
        if (!to.write(buffer.data(), count)) throw Exception("The file cannot be written");
        size -= count;
    }
}

// --- Writing ---

std::string nameOf(const PackFileEntry& entry) {
    // makeHeader stores entries under this name and PackFiles finds them again by it, so both must
    // go through here.
    return entry.Name.empty() ? entry.Path.filename().string() : entry.Name;
}

// The size of the result depends on the tag, the names and the hashes, but not on the values of
// Position and Length. PackFiles relies on that when it writes the header a second time.
void writeHeader(std::ostream& pack, const PackFileHeader& header) {
    write(pack, std::string(header.IsCompressed ? lzmaTag : beginTag));
    write(pack, header.Hash);
    write(pack, static_cast<int32_t>(header.PackedFiles.size()));
    for (const auto& [name, entry] : header.PackedFiles) {
        write(pack, entry.Name);
        write(pack, entry.Hash);
        write(pack, entry.Position);
        write(pack, entry.Length);
    }
    write(pack, std::string(endTag));
}

PackFileHeader makeHeader(const std::vector<PackFileEntry>& entries, bool compressed) {
    PackFileHeader header;
    header.IsCompressed = compressed;
    Hash128 hash;
    for (const PackFileEntry& entry : entries) {
        // The pack's hash comes from the hashes that the caller gives, in their order; the files
        // are not read for it. A changed file must therefore come with a changed hash, or the
        // groupfest check takes the old pack for current.
        hash.Append(Hash128::Parse(entry.Hash));
        header.PackedFiles.add(nameOf(entry), {nameOf(entry), entry.Hash});
    }
    header.Hash = hash.ToString();
    return header;
}

// Gives the length for the header.
int64_t writeCompressed(std::ostream& pack, std::istream& file, int64_t size) {
    pack.write(reinterpret_cast<const char*>(Lzma::properties.data()), Lzma::properties.size());
    write(pack, size);
    // Remembers where the length belongs, since it is known only after compressing. For an entry
    // at 200, the 5 bytes of properties and the size put this place at 213, and the data starts at
    // 221.
    const std::streampos place = pack.tellp();
    write(pack, int64_t(0));
    const auto length = static_cast<int64_t>(Lzma::compress(file, static_cast<uint64_t>(size), pack));
    const std::streampos end = pack.tellp();
    pack.seekp(place);
    write(pack, length);
    // Back behind the data, else the next entry would overwrite it.
    pack.seekp(end);
    // Counts the LZMA data alone, without the 21 bytes that precede it.
    return length;
}

std::unique_ptr<PackFileHeader> readManifest(const fs::path& path) {
    return fs::exists(path) ? JsonSerialize::deserializeFromJson<PackFileHeader>(FileUtil::readText(path))
                            : nullptr;
}

// --- Reading ---

std::unique_ptr<PackFileHeader> ReadPackedFileHeader(std::istream& reader) {
    // A wrong tag gives null, while a duplicate name throws. ReadPackFileHeader turns the
    // exceptions into null too, so its callers have one case to handle.
    auto header = std::make_unique<PackFileHeader>();
    const std::string begin = readText(reader);
    if (begin != beginTag && begin != lzmaTag) {
        Logger::Error("BeginTag is invalid " + begin);
        return nullptr;
    }
    header->IsCompressed = begin == lzmaTag;
    header->Hash = readText(reader);
    // A count of zero or less reads no entries and goes straight to the end tag.
    for (int32_t count = readInt32(reader); count > 0; --count) {
        PackedFileInfo entry;
        entry.Name = readText(reader);
        entry.Hash = readText(reader);
        entry.Position = readInt64(reader);
        entry.Length = readInt64(reader);
        if (header->PackedFiles.contains(entry.Name))
            throw FormatException("fileNameDuplicated " + entry.Name);
        header->PackedFiles.add(entry.Name, entry);
    }
    // A count that does not fit the entries shows here, because the text read then is not the tag.
    const std::string end = readText(reader);
    if (end != endTag) {
        Logger::Error("EndTag is invalid " + end);
        return nullptr;
    }
    return header;
}

} // namespace

PackFileHeader PackFiles(const fs::path& outPathName, const std::vector<PackFileEntry>& entries,
                         bool compressed, bool useGroupfest) {
    if (outPathName.has_parent_path()) fs::create_directories(outPathName.parent_path());
    PackFileHeader header = makeHeader(entries, compressed);
    const fs::path manifest = outPathName.string() + ".groupfest";
    if (useGroupfest && fs::exists(outPathName)) {
        const auto present = readManifest(manifest);
        // Gives back the header from the manifest, because the new one has no positions or lengths
        // yet.
        if (present && present->Hash == header.Hash && present->IsCompressed == compressed) return *present;
    }
    if (useGroupfest) fs::remove(manifest); // else it would vouch for a pack that is never finished
    std::ofstream pack = openToWrite(outPathName);
    // Positions and lengths are still 0 here. This copy reserves the exact space, so that the data
    // starts behind it.
    writeHeader(pack, header);
    for (const PackFileEntry& entry : entries) {
        PackedFileInfo& packed = *header.PackedFiles.find(nameOf(entry));
        std::ifstream file = openToRead(entry.Path);
        const auto size = static_cast<int64_t>(fs::file_size(entry.Path));
        // The place counts from the start of the output file, which is also the pack's first byte.
        packed.Position = pack.tellp();
        packed.Length = size;
        if (compressed) {
            packed.Length = writeCompressed(pack, file, size);
        } else {
            copy(file, size, pack, 1 << 20);
        }
    }
    write(pack, std::string(trailer));
    // Only fixed-width numbers have changed since the first header, so this one covers it exactly
    // and does not touch the first entry.
    pack.seekp(0);
    writeHeader(pack, header);
    close(pack, outPathName);
    // Comes after the pack is closed without error, so a manifest stands for a finished pack.
    if (useGroupfest) FileUtil::writeText(manifest, JsonSerialize::serializeToJson(header, true));
    return header;
}

PackFileHeader PackFolder(const fs::path& outPathName, const fs::path& srcFolder, bool compress) {
    std::vector<PackFileEntry> entries;
    for (const fs::directory_entry& file : fs::directory_iterator(srcFolder)) {
        // Folders are passed over, and the entries carry no hash.
        if (file.is_regular_file()) entries.push_back({file.path(), ""});
    }
    // A directory iterator gives files in no specified order; sorting makes the order in the pack
    // depend on the paths alone.
    std::ranges::sort(entries, {}, &PackFileEntry::Path);
    return PackFiles(outPathName, entries, compress, false);
}

std::unique_ptr<PackFileHeader> ReadPackFileHeader(const fs::path& path) {
    // openToRead would throw here. This way a file that cannot be opened ends as null, like one
    // that is no pack.
    std::ifstream file(path, std::ios::binary);
    return ReadPackFileHeader(file, path.string());
}

std::unique_ptr<PackFileHeader> ReadPackFileHeader(std::istream& stream, const std::string& description) {
    try {
        return ReadPackedFileHeader(stream);
    } catch (const std::exception& e) {
        Logger::Exception(e, format("ReadPackFileHeader {0}", description));
        return nullptr;
    }
}

void UnpackFile(std::istream& pack, const PackFileHeader& header, const PackedFileInfo& entry,
                const fs::path& path, std::size_t bufSize) {
    // Checked before the target is opened, because opening empties it: a position that cannot be
    // reached leaves an older file as it was.
    if (entry.Position < 0 || !pack.seekg(entry.Position)) throw EndOfStreamException();
    std::ofstream file = openToWrite(path);
    if (header.IsCompressed) {
        Lzma::Properties properties;
        if (!pack.read(reinterpret_cast<char*>(properties.data()), properties.size())) {
            throw EndOfStreamException();
        }
        // The order is that of writeCompressed: file size, then packed length. Both come from the
        // entry's own data, so entry.Length plays no part for compressed packs.
        const auto size = static_cast<uint64_t>(readInt64(pack));
        const auto packedSize = static_cast<uint64_t>(readInt64(pack));
        Lzma::decompress(properties, pack, packedSize, file, size);
    } else {
        copy(pack, entry.Length, file, bufSize);
    }
    close(file, path);
}

void UnpackFolder(const fs::path& srcPathName, const fs::path& destFolder, std::size_t bufSize) {
    std::ifstream pack = openToRead(srcPathName);
    UnpackFolder(pack, destFolder, bufSize);
}

void UnpackFolder(std::istream& pack, const fs::path& destFolder, std::size_t bufSize) {
    fs::create_directories(destFolder);
    // Leaves the stream behind the header, which does not matter, as UnpackFile seeks to an
    // absolute position for each entry.
    const auto header = ReadPackFileHeader(pack, destFolder.string());
    if (!header) throw FormatException("This is no pack");
    for (const auto& [name, entry] : header->PackedFiles) {
        const fs::path file = FileUtil::within(destFolder, name);
        // A name may contain "/", so the folder for this entry may not exist yet.
        fs::create_directories(file.parent_path());
        UnpackFile(pack, *header, entry, file, bufSize);
    }
}

// --- The plainer form ---

namespace {

// False when the pack ends before.
bool unpackNext(std::istream& pack, int32_t size, const fs::path& path, std::size_t bufSize) {
    if (path.has_parent_path()) fs::create_directories(path.parent_path());
    std::ofstream file = openToWrite(path);
    // Only the early end of the pack becomes false; a target that cannot be written still throws.
    try {
        copy(pack, size, file, bufSize);
    } catch (const EndOfStreamException&) {
        return false;
    }
    close(file, path);
    return true;
}

} // namespace

// The parameters are taken by value because the routine goes on after its caller's arguments are
// gone.
Routine UnpackFolder(fs::path srcPathName, std::function<void(int32_t count)> onBeginCallback,
                     std::function<fs::path(const std::string&, const std::string&)> getDestPath,
                     std::function<void(const std::string& first)> onEndCallback,
                     std::function<void(const std::string& error)> onErrorCallback, std::size_t bufSize) {
    using Clock = std::chrono::steady_clock;
    std::ifstream pack = openToRead(srcPathName);
    auto begin = Clock::now();
    int32_t left = readInt32(pack);
    onBeginCallback(left);
    while (left-- > 0) {
        const std::string first = readText(pack), second = readText(pack);
        const int32_t size = readInt32(pack);
        const fs::path path = getDestPath(first, second);
        if (path.empty()) {
            // Moves over the bytes of an unwanted file, else the next texts would be read from its
            // contents.
            if (size > 0) pack.seekg(size, std::ios::cur);
        } else if (!unpackNext(pack, size, path, bufSize)) {
            onErrorCallback("Decompact failed");
            // Ends the loop, since the start of a next file cannot be found any more.
            // onEndCallback still runs once for this file, after the error.
            left = 0;
        }
        onEndCallback(first);
        // The time is checked between files, so one large file can take longer than 100 ms.
        if (Clock::now() - begin > std::chrono::milliseconds(100)) {
            co_await nextFrame();
            // Starts after the wait, so that the time between frames does not use up the next
            // share.
            begin = Clock::now();
        }
    }
}

} // namespace game::CompressHelper
