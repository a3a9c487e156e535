#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <iosfwd>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/json/JsonMembers.h"
#include "engine/loop/Task.h"

// Many files in one: the packs in which groups of bundles travel. Texts begin with their length in UTF-8, 7
// bits a byte, the lowest first; numbers are little-endian. Positions count from the pack's first byte.
//
//     header   text "__HEADERBEGIN__", or "__HEADER_LZMA__" when each entry is compressed
//              text hash of the pack, i32 count of entries
//              for each entry text name, text hash, i64 position, i64 length of its data as they lie there
//              text "__HEADEREND__"
//     entry    its bytes, or 5 bytes of LZMA properties, i64 size of the file, i64 length, plain LZMA data
//     end      text "__END__"
//
// What does not say otherwise runs on any thread, and throws for what it cannot read or write.
namespace game::CompressHelper {

struct PackedFileInfo {
    std::string Name;
    std::string Hash; // may be empty
    int64_t Position = 0;
    int64_t Length = 0;
    JSON_MEMBERS(Name, Hash, Position, Length)
};

class PackFileHeader {
public:
    std::string Hash;
    Dictionary<std::string, PackedFileInfo> PackedFiles; // by name
    bool IsCompressed = false;
    JSON_MEMBERS(Hash, PackedFiles, IsCompressed)

    // Null for none.
    const PackedFileInfo* GetPackedFile(std::string_view name) const { return PackedFiles.find(name); }
};

struct PackFileEntry {
    std::filesystem::path Path;
    std::string Hash;
    std::string Name = {}; // in the pack, with "/" below folders; empty for that of the file
};

// --- Packs ---

// With useGroupfest the header also becomes a JSON file, whose name ends with ".groupfest", and a pack that
// has the same hash already stays as it is.
PackFileHeader PackFiles(const std::filesystem::path& outPathName, const std::vector<PackFileEntry>& entries,
                         bool compressed, bool useGroupfest);
// Packs all files that lie directly in the folder.
PackFileHeader PackFolder(const std::filesystem::path& outPathName, const std::filesystem::path& srcFolder,
                          bool compress);

// None for what is no pack, with a line in the log.
std::unique_ptr<PackFileHeader> ReadPackFileHeader(const std::filesystem::path& path);
// Reads from where the stream stands. The description names it in the log.
std::unique_ptr<PackFileHeader> ReadPackFileHeader(std::istream& stream, const std::string& description);

// Writes the file that an entry holds, in place of an older one. The stream's first byte is that of the pack.
// FormatException and EndOfStreamException tell of a damaged pack.
void UnpackFile(std::istream& pack, const PackFileHeader& header, const PackedFileInfo& entry,
                const std::filesystem::path& file, std::size_t bufSize);
void UnpackFolder(const std::filesystem::path& srcPathName, const std::filesystem::path& destFolder,
                  std::size_t bufSize);
void UnpackFolder(std::istream& pack, const std::filesystem::path& destFolder, std::size_t bufSize);

// --- A plainer form: i32 count, then for each file two texts, i32 size, its bytes ---

// Takes a part of each frame. Files without a path are passed over. When the pack ends too early, that is the
// last file.
Routine UnpackFolder(std::filesystem::path srcPathName, std::function<void(int32_t count)> onBeginCallback,
                     std::function<std::filesystem::path(const std::string&, const std::string&)> getDestPath,
                     std::function<void(const std::string& first)> onEndCallback,
                     std::function<void(const std::string& error)> onErrorCallback, std::size_t bufSize);

// --- ZIP archives ---

// Makes an archive of everything below the folder.
void CreateZip(const std::filesystem::path& outPathname, const std::filesystem::path& folderName,
               int32_t zipLevel);
// Each path is also the name in the archive; one that ends with "/" becomes an empty folder. False after a
// failure, with a line in the log: then there is no archive. Without a password anybody reads it.
bool CreateZipWithFiles(const std::filesystem::path& zipFilePath, const std::string& password,
                        const std::vector<std::string>& files);
// A piece for each frame.
Routine ExtractZipFileInSteps(std::filesystem::path zipPath, std::filesystem::path targetDirectory,
                              std::size_t bufferSize);

} // namespace game::CompressHelper
