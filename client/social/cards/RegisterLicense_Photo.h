#pragma once

#include <functional>
#include <memory>

#include "client/social/cards/RegisterLicenseSteps.h"
#include "engine/loop/Task.h"

namespace game {

class PhotoWidget;

// Takes the player's photo with the camera or from his pictures, and sends it. It is a step of
// RegisterLicenseWindow, and a panel over the own card.
class RegisterLicense_Photo : public RegisterLicenseStep {
public:
    Ref<Button> Btn_Camera; // only where there is one
    Ref<Button> Btn_SelectPicture;
    Ref<Button> Btn_Close; // of the panel; absent in the step
    Ref<SceneObject> uploading;
    Ref<PhotoWidget> photo;

    uint64_t photoUid = 0;                          // of the last photo that was sent, 0 for none
    Texture* tex() const { return tex_.get(); }     // the same, or none
    std::function<void(uint64_t)> onChangePhotoUid; // hears of each that was sent; may be absent

    void Show(std::function<void(uint64_t)> onChangedPhoto); // the panel
    void showCurrent();                                      // his photo as others see it
    void onOpen() override;
    bool checkNext() override; // not while one is on its way
    void onCreate() override;
    COMPONENT

private:
    void OnCameraButton();
    void OnGalleryButton();
    Routine choose(Task<std::vector<uint8_t>> choice);
    void onUidChanged(uint64_t uid, const std::vector<uint8_t>& file);
    void onUploadFailed();
    void setBusy(bool isBusy);

    std::unique_ptr<Texture> tex_;
    bool isBusy_ = false;
};

} // namespace game
