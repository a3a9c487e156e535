#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>

struct zip;
struct zip_file;

namespace game {

// An archive of files on disk. What cannot be read or written throws.
class ZipWriter {
public:
    // Replaces a file that is there, once it is finished.
    explicit ZipWriter(const std::filesystem::path& file);

    // Levels go from 0, stored as it is, to 9. Without a password anybody reads it. The file is read at the
    // end.
    void addFile(const std::string& name, const std::filesystem::path& file, int32_t level,
                 const std::string& password = {});
    void addFolder(const std::string& name);
    // Without it nothing is written.
    void finish();

private:
    std::unique_ptr<zip, void (*)(zip*)> archive_;
};

// Reads one entry after the other, a piece at a time. What is damaged throws.
class ZipReader {
public:
    explicit ZipReader(const std::filesystem::path& file, const std::string& password = {});
    static ZipReader of(std::string archive); // one that is not on disk

    std::size_t count() const;
    std::string name(std::size_t entry) const; // that of a folder ends with "/"

    void open(std::size_t entry);
    // Gives the number of bytes: 0 at the end of the entry.
    std::size_t read(std::span<char> piece);

private:
    using Archive = std::unique_ptr<zip, void (*)(zip*)>;
    explicit ZipReader(Archive archive);

    std::unique_ptr<std::string> bytes_; // of one that is not on disk
    Archive archive_;
    std::unique_ptr<zip_file, int (*)(zip_file*)> entry_;
};

} // namespace game
