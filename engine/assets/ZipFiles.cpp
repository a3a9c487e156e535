/*
 * Wraps libzip for archives with many entries. ZipWriter gathers files and folders, and finish()
 * writes them all; a writer that goes away before that discards its changes. ZipReader works on a
 * file or on bytes in memory: open() chooses an entry, and read() then gives it piece by piece.
 */
#include "engine/assets/ZipFiles.h"

#include <zip.h>

#include <sys/stat.h>

#include "core/generic/Exception.h"

namespace game {

namespace fs = std::filesystem;

namespace {

std::unique_ptr<zip, void (*)(zip*)> openArchive(const fs::path& file, int flags) {
    int error = 0;
    std::unique_ptr<zip, void (*)(zip*)> archive(zip_open(file.c_str(), flags, &error), zip_discard);
    if (!archive) throw Exception("Cannot open the archive " + file.string());
    return archive;
}

[[noreturn]] void fail(zip* archive) {
    throw Exception(std::string("The archive is damaged or cannot be written: ") + zip_strerror(archive));
}

} // namespace

// --- Writing ---

ZipWriter::ZipWriter(const fs::path& file) : archive_(openArchive(file, ZIP_CREATE | ZIP_TRUNCATE)) {}

void ZipWriter::addFile(const std::string& name, const fs::path& file, int32_t level,
                        const std::string& password) {
    struct stat facts {};
    // Throws for a missing file right here rather than in finish(), and gives the time of change
    // that the entry takes over.
    if (stat(file.c_str(), &facts) != 0) throw Exception("Cannot read the file " + file.string());
    // From byte 0 on, with -1 for everything up to the end of the file.
    zip_source_t* const source = zip_source_file(archive_.get(), file.c_str(), 0, -1);
    const zip_int64_t index =
        source ? zip_file_add(archive_.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    if (index < 0) {
        zip_source_free(source);
        fail(archive_.get());
    }
    const auto place = static_cast<zip_uint64_t>(index);
    // Level 0 needs the stored method, because libzip takes a 0 for deflate as its default level,
    // not as no compression.
    zip_set_file_compression(archive_.get(), place, level == 0 ? ZIP_CM_STORE : ZIP_CM_DEFLATE,
                             static_cast<zip_uint32_t>(level));
    zip_file_set_mtime(archive_.get(), place, facts.st_mtime, 0);
    if (!password.empty() &&
        zip_file_set_encryption(archive_.get(), place, ZIP_EM_AES_256, password.c_str()) != 0) {
        fail(archive_.get());
    }
}

void ZipWriter::addFolder(const std::string& name) {
    if (zip_dir_add(archive_.get(), name.c_str(), ZIP_FL_ENC_UTF_8) < 0) fail(archive_.get());
}

void ZipWriter::finish() {
    if (zip_close(archive_.get()) != 0) fail(archive_.get());
    // Closing has freed the handle, so the deleter must not see it again. The writer is of no use
    // after this.
    archive_.release();
}

// --- Reading ---

ZipReader::ZipReader(Archive archive) : archive_(std::move(archive)), entry_(nullptr, zip_fclose) {}

ZipReader::ZipReader(const fs::path& file, const std::string& password)
    : ZipReader(openArchive(file, ZIP_RDONLY)) {
    // Kept in the handle for the entries that open() opens later; a wrong password does not show
    // yet.
    if (!password.empty()) zip_set_default_password(archive_.get(), password.c_str());
}

ZipReader ZipReader::of(std::string archive) {
    // On the heap, because libzip keeps a pointer to the characters. Moving the reader then moves
    // only the unique_ptr, whereas a short string held directly would take its characters to
    // another address.
    auto bytes = std::make_unique<std::string>(std::move(archive));
    zip_source_t* const source = zip_source_buffer_create(bytes->data(), bytes->size(), 0, nullptr);
    Archive opened(source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr, zip_discard);
    if (!opened) {
        zip_source_free(source);
        throw FormatException("It is no archive");
    }
    ZipReader reader(std::move(opened));
    // The class declares bytes_ before archive_ and entry_, so it is destroyed after them, when
    // nothing reads from it any more.
    reader.bytes_ = std::move(bytes);
    return reader;
}

std::size_t ZipReader::count() const {
    return static_cast<std::size_t>(zip_get_num_entries(archive_.get(), 0));
}

std::string ZipReader::name(std::size_t entry) const {
    const char* const name = zip_get_name(archive_.get(), entry, ZIP_FL_ENC_GUESS);
    if (!name) fail(archive_.get());
    return name;
}

void ZipReader::open(std::size_t entry) {
    // Closes the entry that was open before. After a failure entry_ is null, so read() needs an
    // open() that worked.
    entry_.reset(zip_fopen_index(archive_.get(), entry, 0));
    if (!entry_) fail(archive_.get());
}

std::size_t ZipReader::read(std::span<char> piece) {
    // May give fewer bytes than the piece holds, so callers go on until 0. An empty piece gives 0
    // as well, which looks like the end.
    const zip_int64_t count = zip_fread(entry_.get(), piece.data(), piece.size());
    if (count < 0) throw FormatException("The archive is damaged");
    return static_cast<std::size_t>(count);
}

} // namespace game
