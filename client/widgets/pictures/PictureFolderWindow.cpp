/*
 * Lets the player pick a picture, in the device's gallery where there is one, otherwise in a
 * window listing the newest pictures of a folder. pick gives the window an Answer and waits for
 * it; a click answers with a path, and disabling the window with an empty one. The search and the
 * shrinking run in the background, and textures and cells are made from the result.
 */
#include "client/widgets/pictures/PictureFolderWindow.h"

#include <algorithm>
#include <filesystem>

#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/loop/Background.h"

namespace game {

namespace fs = std::filesystem;

AUTHORED(PictureFolderWindow, ModalWindow, Btn_Close, tmp_folder, rows<PictureFolderItem>(grid))
AUTHORED(PictureFolderItem, Component, picture)

namespace {

struct Found {
    std::string path;
    Picture small;
};

bool isPicture(const fs::directory_entry& entry) {
    // In lower case, so that ".JPG" counts too.
    const std::string type = toLower(entry.path().extension().string());
    std::error_code error;
    return entry.is_regular_file(error) && (type == ".png" || type == ".jpg" || type == ".jpeg");
}

// The newest ones, those of its folders too. What cannot be read is left out.
std::vector<Found> findPictures(std::string folder) {
    constexpr std::size_t most = 60;
    constexpr int32_t side = 128, deepest = 2;
    std::vector<std::pair<fs::file_time_type, fs::path>> files;
    std::error_code error;
    const auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator at(folder, options, error), end; !error && at != end;
         at.increment(error)) {
        // Entries directly in the folder have depth 0, so files up to two folders further down are
        // found and deeper ones are not.
        if (at.depth() >= deepest) at.disable_recursion_pending();
        // If the time cannot be read, it is the smallest possible one and the file sorts last. The
        // walk goes on, since increment sets error anew.
        if (isPicture(*at)) files.emplace_back(fs::last_write_time(at->path(), error), at->path());
    }
    std::ranges::sort(files, std::greater());
    std::vector<Found> found;
    for (const auto& [time, path] : files) {
        // Counts pictures that were read, so a damaged file takes no place. Sorting first means
        // that older files need not be opened once 60 are found.
        if (found.size() == most) break;
        try {
            found.push_back({path.string(), Picture::read(FileUtil::readBytes(path)).fitted(side)});
        } catch (const std::exception&) {
        }
    }
    return found;
}

} // namespace

Task<PickedFile> PictureFolderWindow::pick() {
    if (Gallery::get().isThere()) co_return co_await Gallery::get().pick("Select a image", "image/*");
    const Answer<PickedFile> answer;
    if (auto* const window = WindowManager::open<PictureFolderWindow>()) {
        window->ask(answer);
    } else {
        // Without a window nobody else would answer, and the wait below would not end. A granted
        // permission with an empty path means that nothing was chosen.
        answer({Permission::Granted, ""});
    }
    co_return co_await answer;
}

void PictureFolderWindow::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
}
void PictureFolderWindow::onDisable() {
    // Ends the wait when the window goes without a choice. A click gives its path before Close(),
    // so the first answer has to be the one that counts.
    answer_({Permission::Granted, ""});
    ModalWindow::onDisable();
}

void PictureFolderWindow::ask(const Answer<PickedFile>& answer) {
    answer_ = answer;
    tmp_folder->setText(Folders::pictures.string());
    start(showPictures());
}

Routine PictureFolderWindow::showPictures() {
    const std::vector<Found> found = co_await inBackground(findPictures, Folders::pictures.string());
    shown_.clear();
    // shown_ owns the textures and the cells get plain pointers, so it must last as long as they
    // are shown.
    for (const Found& each : found) shown_.push_back(std::make_unique<Texture>(each.small));
    // The grid's data are mere indices: place i finds its texture in shown_ and its file in paths,
    // both in the order of found.
    std::vector<std::size_t> places(found.size());
    for (std::size_t i = 0; i < places.size(); ++i) places[i] = i;
    std::vector<std::string> paths;
    for (const Found& each : found) paths.push_back(each.path);
    grid->SetData<PictureFolderItem>(places, [this, paths](std::size_t i, PictureFolderItem& item) {
        GUIHelper::setTexture(item.picture, shown_[i].get());
        onClick(item.object(), [this, path = paths[i]] {
            answer_({Permission::Granted, path});
            Close();
        });
    });
}

} // namespace game
