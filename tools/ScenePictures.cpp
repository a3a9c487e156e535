// Takes pictures of the sample game, in itself: for the loading screen, for the story and as portraits.

#include <filesystem>
#include <iostream>

#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/screen/Window.h"
#include "tools/RunTool.h"

namespace game {
namespace {

// Turns scenes into image files by running the engine itself. One window stays open for the whole
// run: for each album, fill sizes it and goes through the scene files, and take loads a scene,
// lets it play and hands back the scaled picture, which fill encodes and writes.
constexpr auto usage = R"(ScenePictures FOLDER
    Takes a picture of each scene in templates/Scenes/Pictures, Story and Faces. FOLDER is the program's "assets".
    It needs a display: xvfb-run ScenePictures assets
)";

// The member scenes serves twice, as the folder below templates/Scenes and as the first part of
// the name that is loaded; folder lies below the assets.
struct Album {
    const char* scenes;
    const char* folder;
    int32_t width, height;
    const char* extension;
};
constexpr Album albums[] = {{"Pictures", "ui/loading", 1920, 1080, ".jpg"},
                            {"Story", "story", 1920, 1080, ".jpg"},
                            {"Faces", "icons/races", 256, 256, ".png"}}; // tables name icons so

Picture take(const std::string& scene, const Album& album) {
    Scenes::load(std::string(album.scenes) + "/" + scene);
    // Twenty steps of 1/30 second let the scene play for about 0.67 seconds before it is taken.
    for (int frame = 0; frame < 20; ++frame) FrameLoop::step(1 / 30.0f);
    return Window::picture().scaled(album.width, album.height);
}

void fill(const Album& album, const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    // Faces are drawn at 512 by 512, for example, and take halves them to 256 by 256.
    Screen::resize(2 * album.width, 2 * album.height); // the larger the window, the finer the edges
    fs::create_directories(folder);
    for (const auto& file : fs::directory_iterator(Folders::program / "templates/Scenes" / album.scenes)) {
        // Scenes are loaded without their extension and in their own spelling; only the picture's
        // name becomes lower case.
        const std::string name = file.path().stem();
        const Picture picture = take(name, album);
        const fs::path target = folder / (toLower(name) + album.extension);
        const auto bytes = target.extension() == ".jpg" ? picture.toJpeg(85) : picture.toPng();
        // The length is given, so zero bytes within the image do not end it early.
        FileUtil::writeText(target, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        std::cout << target.string() << '\n';
    }
}

int run(const std::vector<std::string>& arguments) {
    if (arguments.size() != 1) {
        std::cerr << usage;
        return 2;
    }
    const std::filesystem::path assets = arguments[0];
    Folders::useSystem("game-pictures");
    Window::open("pictures");
    for (const Album& album : albums) fill(album, assets / album.folder);
    Window::close();
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
