/*
 * Takes one picture of the camera at screen size and writes it as a PNG file. Without a camera or
 * a picture it stops before any folder is made, and the remembered path stays that of the last
 * success.
 */
#include "client/ui/camera/CameraClick.h"

#include "core/log/Logger.h"
#include "core/time/DateTimeOffset.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CameraClick, Component, optional(camera))

void CameraClick::ClickScreenShot() {
    if (!camera) return;
    const Picture picture = camera->photograph(Screen::width(), Screen::height());
    if (picture.empty()) return;

    savePath_ = Folders::working / "ScreenShot";
    std::filesystem::create_directories(savePath_);
    // Goes down to the second, so two pictures within one second share a file name.
    const std::string time = DateTimeOffset::deviceNow().toLocal().text("yyyy-MM-dd_HH-mm-ss");
    const std::vector<uint8_t> png = picture.toPng();
    FileUtil::writeText(savePath_ / (time + ".png"), {reinterpret_cast<const char*>(png.data()), png.size()});
}

} // namespace game
