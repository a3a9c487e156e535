// Takes the pictures of the loading screen and of the story, in the sample game itself.

#include <filesystem>
#include <iostream>

#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/screen/Window.h"

namespace game {
namespace {

constexpr auto usage = R"(ScenePictures SCENES FOLDER
    Writes a picture of each scene in templates/Scenes/SCENES into FOLDER. It needs a display:
    xvfb-run ScenePictures Pictures assets/ui/loading
    xvfb-run ScenePictures Story assets/story
)";

constexpr int32_t width = 1920, height = 1080;

// The larger the window, the finer the edges.
Picture take(const std::string& scene) {
    Scenes::load(scene);
    for (int frame = 0; frame < 20; ++frame) FrameLoop::step(1 / 30.0f);
    return Window::picture().scaled(width, height);
}

int run(const std::string& scenes, const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    Folders::useSystem("game-pictures");
    Screen::resize(2 * width, 2 * height);
    Window::open("pictures");
    fs::create_directories(folder);
    for (const auto& file : fs::directory_iterator(Folders::program / "templates/Scenes" / scenes)) {
        const std::string name = file.path().stem();
        const std::vector<uint8_t> bytes = take(scenes + "/" + name).toJpeg(85);
        const fs::path target = folder / (toLower(name) + ".jpg");
        FileUtil::writeText(target, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        std::cout << target.string() << '\n';
    }
    Window::close();
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << game::usage;
        return 2;
    }
    return game::run(arguments[1], arguments[2]);
}
