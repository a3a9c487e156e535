/*
 * Gives a desktop's answers: taking, picking and sharing finish with empty results, while saving
 * really writes a file. For that, `save` cuts the names down to their last parts, and a background
 * job looks for a free path and writes there. A failure is logged and comes back as an empty path.
 */
#include "engine/device/PhotoKits.h"

#include <filesystem>
#include <utility>

#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/loop/Background.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// Like "shot (2).png" when there is a shot of that name.
fs::path freePath(const fs::path& wanted) {
    fs::path path = wanted;
    for (int32_t i = 2; fs::exists(path); ++i) {
        // Built from the wanted name each time, so "shot (2).png" is followed by "shot (3).png"
        // and not by "shot (2) (3).png".
        const std::string name = wanted.stem().string() + " (" + std::to_string(i) + ")";
        path.replace_filename(name + wanted.extension().string());
    }
    return path;
}

std::string write(const std::vector<uint8_t>& file, const fs::path& folder, const std::string& name) {
    try {
        const fs::path path = freePath(FileUtil::within(folder, name));
        // The album's folder may not exist before its first picture.
        fs::create_directories(path.parent_path());
        FileUtil::writeText(path, {reinterpret_cast<const char*>(file.data()), file.size()});
        return path.string();
    } catch (const std::exception& e) {
        Logger::Error(e.what());
        return {};
    }
}

} // namespace

Task<PickedFile> PhotoCamera::takePicture() {
    co_return {};
}

Task<PickedFile> Gallery::pick(std::string, std::string) {
    co_return {};
}

Task<std::string> Gallery::save(std::vector<uint8_t> file, std::string album, std::string fileName) {
    // Only the last parts count: "trips/summer" and "tmp/a.png" give "summer/a.png". With an empty
    // album the file lies directly among the pictures.
    std::string name = fs::path(album).filename() / fs::path(fileName).filename();
    // Copied before the job starts, so that the background work does not read the shared folder
    // variable.
    fs::path pictures = Folders::pictures;
    std::string saved = co_await inBackground(&write, std::move(file), std::move(pictures), std::move(name));
    co_return saved;
}

Task<ShareDialog::Result> ShareDialog::share(Content) {
    Logger::Info("This system has no share dialog");
    co_return {};
}

} // namespace game
