#pragma once

#include <memory>

#include "client/social/screenshot/ScreenShotCanvasManager.h"
#include "client/ui/windows/Parts.h"
#include "core/settings/BuildStage.h"
#include "engine/assets/Picture.h"
#include "engine/assets/Texture.h"

namespace game {

// Takes pictures of the game into the player's album, and shares the last one.
class ScreenShotWidget : public Component {
public:
    struct StageLogo {
        BuildStage buildstage = BuildStage::WORKSHOP;
        Ref<Texture> logo;
        void authored(Authored& fields);
    };

    Ref<Button> btn_openCaptureUI, btn_close; // both open and close the panel
    Ref<SceneObject> bg_Img;                  // the panel, with all that follows
    Ref<Button> btn_capture;
    Ref<Button> btn_captureWorld; // without the interface
    Ref<Button> btn_shareLatestScreenShot;
    Ref<SceneObject> imageFrame; // the last picture
    Ref<Image> imageToShow;
    Ref<SceneObject> shutter; // while one is taken
    bool captureWithUI = true;
    bool withLogo = true; // and who took it
    Color fontColor{1, 1, 1, 1}, backgroundColor{0, 0, 0, 0};
    std::string folderName = "Vexa", fileName = "Vexa_ScreenShot", extName = "png";
    float scalePercentage = 0.2f; // of a stamped logo's width: the share of the picture's
    std::vector<StageLogo> logoByStage;

    void SetLock(bool isLocked); // by the operators
    void Reactive();             // opens or closes the panel
    bool isOpen() const { return widgetOpen_; }

    void TakeScreenShot() { Take(captureWithUI, withLogo); }
    void TakeScreenShotFull() { Take(true, false); }
    void TakeScreenShotFullEdit() { Take(true, true); } // and who took it
    void TakeScreenShotWithoutUI() { Take(false, false); }
    void TakeScreenShotWithoutUIEdit() { Take(false, true); }
    void ShareLatestScreenShot();

    // --- The file of the last one, which the player may have changed or deleted since ---
    void ShareLatestScreenShotFile();
    void ReadScreenShotAndShow() { ReadScreenShotFileAndShow(*imageToShow); }
    void ReadScreenShotFileAndShow(Image& image); // it becomes the last picture

    // A copy with a logo in one of its corners, as wide as scalePercentage says, or else as the picture.
    // Pixels of the logo replace others unless they are transparent.
    Picture AddSpriteToTexture(Picture base, const Picture& sprite, bool isRight, bool isTop,
                               bool scaleSet = true) const;
    // Each new pixel is the one that lies there, without a mean of several.
    static Picture ResizeTexture(const Picture& picture, int32_t width, int32_t height);

    const std::string& lastSavedPath() const { return lastSavedPath_; }

    void onCreate() override;
    COMPONENT

private:
    struct Capture; // what is otherwise while a picture is taken

    void Take(bool withUI, bool edit);
    Routine TakeScreenShotRoutine(bool withUI, bool edit);
    Routine share();
    void showPanel(bool open);
    void prepareCanvas();
    void SetPlayerInfo();
    void ShowScreenShot(Image& image);
    bool isFileThere(std::string_view purpose) const; // if not, the log says so
    Routine read(Ref<Image> image);

    bool widgetOpen_ = false;
    bool captureable_ = true; // none is being taken
    Ref<ScreenShotCanvasManager> screenShotCanvas_;
    std::unique_ptr<Texture> screenTex_; // the last one, or null
    std::string fileTime_;               // "20240131_235959"
    std::string lastSavedPath_;
};

} // namespace game
