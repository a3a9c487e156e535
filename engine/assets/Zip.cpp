/*
 * Builds an archive of one entry in memory with libzip. The library writes into a buffer that
 * grows, closing the archive completes it, and pack() then reads the buffer back into a string.
 * Failures on the way become exceptions.
 */
#include "engine/assets/Zip.h"

#include <zip.h>

#include <memory>

#include "core/generic/Exception.h"

namespace game::Zip {

namespace {

[[noreturn]] void fail(zip_t* archive) {
    throw Exception(std::string("No archive: ") + (archive ? zip_strerror(archive) : "no memory"));
}

void add(zip_t* archive, const std::string& name, std::string_view content, const std::string& password) {
    // The last 0 leaves the content with the caller. libzip does not copy it but reads it in
    // zip_close(), so it must live until then.
    zip_source_t* file = zip_source_buffer(archive, content.data(), content.size(), 0);
    const zip_int64_t index = file ? zip_file_add(archive, name.c_str(), file, ZIP_FL_ENC_UTF_8) : -1;
    if (index < 0) {
        // The archive owns the source only once adding has worked; until then it has to be freed
        // here.
        zip_source_free(file);
        fail(archive);
    }
    const auto place = static_cast<zip_uint64_t>(index);
    zip_set_file_compression(archive, place, ZIP_CM_DEFLATE, 9);
    if (!password.empty() && zip_file_set_encryption(archive, place, ZIP_EM_AES_256, password.c_str()) != 0) {
        fail(archive);
    }
}

} // namespace

std::string pack(const std::string& name, std::string_view content, const std::string& password) {
    const std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> whole(
        zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    if (!whole) fail(nullptr);
    zip_source_keep(whole.get()); // the archive lets go of it when it is closed
    std::unique_ptr<zip_t, void (*)(zip_t*)> archive(
        zip_open_from_source(whole.get(), ZIP_CREATE | ZIP_TRUNCATE, nullptr), zip_discard);
    if (!archive) {
        // The archive never took its reference, so it is dropped here; the other one goes with
        // whole when fail() throws.
        zip_source_free(whole.get());
        fail(nullptr);
    }
    add(archive.get(), name, content, password);
    if (zip_close(archive.get()) != 0) fail(archive.get());
    // A close that worked has freed the handle already, and zip_discard would free it again. After
    // a failed close the handle is still there, and the deleter discards it.
    archive.release();

    zip_stat_t facts;
    std::string bytes;
    if (zip_source_stat(whole.get(), &facts) == 0 && zip_source_open(whole.get()) == 0) {
        bytes.resize(facts.size);
        const zip_int64_t read = zip_source_read(whole.get(), bytes.data(), bytes.size());
        zip_source_close(whole.get());
        if (read == static_cast<zip_int64_t>(bytes.size())) return bytes;
    }
    throw Exception("The archive cannot be read back");
}

} // namespace game::Zip
