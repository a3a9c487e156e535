#pragma once

#include <filesystem>

#include "engine/scene/Camera.h"

namespace game {

// Photographs what a camera sees, for developers.
class CameraClick : public Component {
public:
    Ref<Camera> camera; // none for that of its object

    // Writes a PNG file as large as the screen, named after the time, into the folder "ScreenShot" of the
    // working folder. Without a screen there is none.
    void ClickScreenShot();
    const std::filesystem::path& SaveDirectory() const { return savePath_; } // of the last one

    void onCreate() override {
        if (!camera) camera = object()->get<Camera>();
    }
    COMPONENT

private:
    std::filesystem::path savePath_;
};

} // namespace game
