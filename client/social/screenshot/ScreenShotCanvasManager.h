#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// A flash of light that fades, also while the game stands still.
class ScreenShotFlash : public Component {
public:
    float duration = 0.3f; // seconds

    void Show();

    void onFrame() override;
    COMPONENT

private:
    float currentAlpha_ = 1;
};

// What lies over everything while a picture is taken: the game's sign, and who took it where and when.
class ScreenShotCanvasManager : public Component {
public:
    Ref<ScreenShotFlash> flash;
    Ref<SceneObject> infoText; // the box of all that follows
    Ref<Image> textBackground, img_logo;
    Ref<Label> txt_PlayerInfo;

    void SetPlayerInfo(const std::string& text, const Color& color);
    COMPONENT
};

} // namespace game
